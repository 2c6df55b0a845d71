using System.Collections;
using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Shows the race as it goes on.</summary>
public sealed class RegularLevelViewExt : RegularViewExt
{
    [Authored] private CompetitionLevel _level = null!;

    /// <summary>What is heard when the player looks at a race again whose start they have seen.</summary>
    [Authored] private GameImpactInfo _openImpact = new();

    public override void Show(RegularView view, RegularEntity entity)
    {
        var race = entity.Competition.Value!;
        _level.Initialize(race);
        if (!race.SaveData.VisualSetups.HasFlag(CompetitionVisualSetups.Start)) _openImpact.Impact();
        _level.PlayStart();
        view.AtEnd(_level.Clear);
    }
}

/// <summary>Shows who is there for the next stage of the race, and begins it when the player wants that.</summary>
public sealed class AwaitNextMembersLocation : RegularViewExt
{
    private const string Key = "await_next";

    [Authored] private CompetitionLevel _level = null!;
    [Authored] private Button _joinButton = null!;

    /// <summary>What is shown until the player has pressed the button to join the race.</summary>
    [Authored] private SwitchableUiElementBase _joinSwitcher = null!;

    public override void Show(RegularView view, RegularEntity entity) => Show(view, entity, hasJoined: false);

    /// <summary>Whoever has joined in the meantime sees the rivals come once more.</summary>
    public override void ShowAgain(RegularView view, RegularEntity entity) =>
        Show(view, entity, !entity.Competition.Value!.SaveData.VisualSetups.HasFlag(CompetitionVisualSetups.Searching));

    private void Show(RegularView view, RegularEntity entity, bool hasJoined)
    {
        var race = entity.Competition.Value!;
        _level.Initialize(race, new DummyMember(race.Info, entity.Config.DummyMemberConfig));
        race.SaveData.VisualSetups |= CompetitionVisualSetups.Searching;
        _joinSwitcher.SwitchActivity(true);
        view.AtEnd(() =>
        {
            ScreensManager.Instance.UnBlockUi(Key);
            _level.Clear();
        });
        view.Hear(_joinButton, () => Join(view, entity));
        if (hasJoined) Join(view, entity);
    }

    private void Join(RegularView view, RegularEntity entity)
    {
        _joinSwitcher.SwitchActivity(false);
        // If the race's window closed before all boats have cast off, the race event would be left without a race.
        ScreensManager.Instance.BlockUi(Key);
        _level.PlayStart(() =>
        {
            // The event could end as soon as the window no longer keeps it from that.
            entity.LaunchCompetition();
            view.Close();
            entity.TryShowCurrentPopup();
        });
    }
}

/// <summary>Lets the player see the last stretch of a won race once more, and then the winner.</summary>
public sealed class WinTimelineViewExt : RegularViewExt
{
    [Authored] private CompetitionLevel _level = null!;

    /// <summary>The share of the race's way that is left when the last stretch is shown once more.</summary>
    [Authored(Signed = true)] private float _startProgressOffset = 0.25f;

    /// <summary>Seconds for which the winner's boat celebrates at the target.</summary>
    [Authored] private float _celebrateDuration = 1.2f;

    /// <summary>Seconds for which the window with the race's winner is seen, unless the player closes it.</summary>
    [Authored] private float _winPlayerPopupDuration = 4;

    public override void Show(RegularView view, RegularEntity entity)
    {
        _level.Initialize(entity.Competition.Value!);
        var end = view.StartRoutine(Play(view, entity));
        view.AtEnd(() =>
        {
            end.Stop();
            _level.Clear();
        });
    }

    private IEnumerator Play(RegularView view, RegularEntity entity)
    {
        // A window that changes its shape begins anew, but nobody sees twice how they won.
        if (ScreensManager.Instance.GetExistedScreen(entity.Config.Popups.WinMember.Name) is not { NestingIndex: >= 0 })
            yield return PlayLastStretch(_level.PlayerRoad);
        var winner = ScreensManager.Instance.ShowPopup<PopupBase>(entity.Config.Popups.WinMember);
        var left = _winPlayerPopupDuration;
        while (winner is { IsActive: true } && (left -= Clock.Delta) > 0) yield return null;
        winner?.ClosePopup();
        view.Close();
    }

    private IEnumerator PlayLastStretch(Road road)
    {
        road.GoBack(1 - _startProgressOffset);
        while (!road.HasArrived) yield return null;
        road.PlayCheer();
        yield return Wait.Seconds(_celebrateDuration);
    }
}

/// <summary>Shows the best members of the race on the podium.</summary>
public sealed class PodiumViewExt : RegularViewExt
{
    [Authored] private MembersLocationView _podium = new();

    public override void Show(RegularView view, RegularEntity entity) =>
        _podium.CreateMembers(entity.Competition.Value!.SortedMembers);
}
