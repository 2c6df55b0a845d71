using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// The button that opens what there is to see of the race event. It says how the player stands and for how long the race still
/// goes on, or when the next event comes.
/// </summary>
public sealed class RaceUiButton : IndicatorUiButton
{
    /// <summary>Shows which event goes on.</summary>
    [Authored] private Image _illustration = null!;

    /// <summary>Shown while a race goes on or the next event is waited for.</summary>
    [Authored] private SceneObject _time = null!;

    /// <summary>Shows the player's place while a race goes on.</summary>
    [Authored] private Image _medal = null!;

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

    protected override void Click() => RegularCompetitionManager.Instance.Entity.Value?.TryShowCurrentPopup();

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
        var race = entity.IsActive ? entity.Competition.Value : null;
        var timer = race is not null ? entity.StageTimer : (entity.State as WaitWelcomeState)?.Timer;
        _illustration.Sprite =
            entity.State is WaitWelcomeState ? entity.Config.ButtonIllustrationLocked : entity.Config.ButtonIllustration;
        _medal.Object.Active = race is not null;
        _time.Active = timer is not null;
        // A prize that is won keeps its mark until it is taken, and a race to join until the player has looked at it.
        Get<IndicatorComponent>()?.IsLasting = race is null;
        if (race is not null) _state.Follow(race.Player.CurrentPlace, place => _medal.Sprite = place!.ViewInfo.SpriteOnFarm);
        if (timer is not null)
            _state.Follow(timer, left => _timerText.SetTime(left, _timerInfo));
    }
}

/// <summary>
/// The button that tells on the farm when the player has another place in a race or has won it, and opens the race. Towards the
/// end of a race it stays, and says how far the first rival is. Fish fly to it.
/// </summary>
public sealed class RaceStandingButton : ButtonBase
{
    /// <summary>Seen while a race goes on, and until the player has seen how they won.</summary>
    [Authored] private SceneObject _pill = null!;

    /// <summary>Tells when the player has more fish or another place.</summary>
    [Authored(Own = true)] private NewsPlate _news = null!;

    [Authored] private Image _medal = null!;
    [Authored] private TextUniversal _countText = null!;

    /// <summary>The text of the race's button: {0} is how much the player has done, {1} the target.</summary>
    [Authored(Text = true)] private string _countFormat = "{0} / {1}";

    /// <summary>Seen towards the end of a race.</summary>
    [Authored] private SceneObject _rival = null!;

    [Authored] private TextUniversal _rivalText = null!;

    /// <summary>Says on the farm how far the race's first rival is: {0} is the name, {1} how much they have.</summary>
    [Authored(Text = true)] private string _rivalFormat = "race_rival";

    private readonly FollowPhase _event = new();
    private readonly FollowPhase _race = new();

    public override void Show()
    {
        base.Show();
        this.Follow(RegularCompetitionManager.Instance.Entity, ShowEvent);
        this.AtEnd(_event.StopFollowing);
        this.AtEnd(_race.StopFollowing);
    }

    protected override void Click() => RegularCompetitionManager.Instance.Entity.Value?.TryShowCurrentPopup();

    private void ShowEvent(RegularEntity? entity)
    {
        _event.StopFollowing();
        _pill.Active = false;
        if (entity is not null) _event.Follow(entity.StatesController.CurrentState, () => ShowState(entity));
    }

    private void ShowState(RegularEntity entity)
    {
        _race.StopFollowing();
        // The film of a victory waits while the player is busy: until then the button stays.
        var isWon = entity.State is WinTimelineState;
        _pill.Active = entity.IsActive || isWon;
        _rival.Active = false;
        _news.IsStaying = isWon;
        if (!_pill.Active || entity.Competition.Value is not { } race) return;
        _race.Follow(race.Player.MemberData.CurrentProgress, () =>
            _countText.SetText(_countFormat, race.Player.ValueProgress, race.Info.TargetValue));
        _race.Follow(race.Player.CurrentPlace, place => _medal.Sprite = place!.ViewInfo.SpriteOnFarm);
        _race.Hear(race.Player.MemberData.CurrentProgress, _news.Tell);
        _race.Hear(race.Player.CurrentPlace, _news.Tell);
        if (isWon) return;
        foreach (var member in race.Members)
        {
            _race.Follow(member.MemberData.CurrentProgress, () => ShowRival(race));
            // Who is first shows only when all of them have moved.
            _race.Hear(member.CurrentPlace, () => ShowRival(race));
        }
    }

    private void ShowRival(Competition race)
    {
        _rival.Active = _news.IsStaying = race.IsNearEnd;
        _rivalText.SetText(_rivalFormat, race.FirstRival.Name, race.FirstRival.ValueProgress);
    }
}
