using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Opens what there is to see of the event, and says when the next one comes.</summary>
public sealed class RaceUiButton : IndicatorUiButton
{
    /// <summary>Is there while the next event is waited for.</summary>
    [Authored] private SceneObject _wait = null!;

    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    private readonly FollowPhase _event = new();
    private readonly FollowPhase _state = new();

    public override void Show()
    {
        base.Show();
        this.Follow(RegularCompetitionManager.Instance.Entity, ShowEvent);
        this.AtEnd(_event.StopFollowing);
        this.AtEnd(_state.StopFollowing);
    }

    protected override void Click()
    {
        base.Click();
        RegularCompetitionManager.Instance.Entity.Value?.TryShowCurrentPopup();
    }

    private void ShowEvent(RegularEntity? entity)
    {
        _event.StopFollowing();
        if (entity is null) return;
        _event.Follow(entity.StatesController.CurrentState, () => ShowState(entity));
        _event.Follow(entity.IsNotification, SetIndicatorValue);
    }

    private void ShowState(RegularEntity entity)
    {
        _state.StopFollowing();
        var wait = entity.State as WaitWelcomeState;
        _wait.Active = wait is not null;
        if (wait is not null)
            _state.Follow(wait.Timer, left => _timerText.SetText(TimeSpanUtils.TimeToString(left, _timerInfo), false));
    }
}

/// <summary>Tells on the farm how the player stands while a race goes on, and opens it. Fish fly here.</summary>
public sealed class RaceStandingButton : ButtonBase
{
    /// <summary>Is there while a race goes on.</summary>
    [Authored] private SceneObject _pill = null!;

    [Authored] private Image _medal = null!;
    [Authored] private TextUniversal _countText = null!;

    /// <summary>With {0} for what the player has and {1} for what is needed.</summary>
    [Authored(Text = true)] private string _countFormat = "{0} / {1}";

    private readonly FollowPhase _race = new();

    public override void Show()
    {
        base.Show();
        this.Follow(RegularCompetitionManager.Instance.IsEntityActive, ShowRace);
        this.AtEnd(_race.StopFollowing);
    }

    protected override void Click()
    {
        base.Click();
        RegularCompetitionManager.Instance.Entity.Value?.TryShowCurrentPopup();
    }

    private void ShowRace(bool isActive)
    {
        _race.StopFollowing();
        _pill.Active = isActive;
        if (!isActive || RegularCompetitionManager.Instance.Entity.Value?.Competition.Value is not { } race) return;
        _race.Follow(race.Player.MemberData.CurrentProgress, () =>
            _countText.SetText(_countFormat, race.Player.ValueProgress, race.Info.TargetValue));
        _race.Follow(race.Player.CurrentPlace, place => _medal.Sprite = place!.ViewInfo.Sprite);
    }
}
