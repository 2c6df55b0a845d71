using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.States;
using Farmstead.Tasks;
using Farmstead.Ui;
using PurchaseType = Farmstead.Outside.AnalyticsKeys.PurchaseType;

namespace Farmstead.Competitions;

// The states that a race event can be in. Which one is the current one is not saved: at each start the machine finds its way
// by asking which state can be entered.

/// <summary>One state of a race event.</summary>
public sealed class RegularStateData : StateData
{
    /// <summary>The class that says what happens in this state.</summary>
    [Authored] private Type _state = null!;

    /// <summary>How long the state lasts, if it is a wait.</summary>
    [Authored] public TimeInfo Duration { get; private set; }

    public override State CreateState() => (State)Activator.CreateInstance(_state, this)!;
}

public abstract class RegularState(RegularStateData data) : State(data)
{
    public RegularEntity Entity { get; private set; } = null!;

    public override bool CanEntry => true;

    protected Competition? Race => Entity.Competition.Value;

    protected TimeSpan Duration => ((RegularStateData)StateData).Duration.Time;

    public void Setup(RegularEntity entity) => Entity = entity;

    /// <summary>Shows the window of this state; none when there is nothing to see.</summary>
    public virtual PopupBase? ShowPopup() => null;

    protected PopupBase? Show(ResourceAssetLink popup, bool isAnimated = true) =>
        ScreensManager.Instance.ShowPopup<PopupBase>(popup, new PopupShowInfo { ShouldShowWithAnimation = isAnimated });

    /// <summary>
    /// Answers whether a window was open, which is closed now. One that was never shown is not even made.
    /// </summary>
    protected bool Hide(ResourceAssetLink popup)
    {
        if (ScreensManager.Instance.GetExistedScreen(popup.Name) is not PopupBase { IsActive: true } window) return false;
        window.ClosePopup();
        return true;
    }
}

/// <summary>
/// Shows its window by itself as soon as the player is back on the farm. What has happened while they were away is among their
/// greetings, since a short visit may end before any news. Whoever opens the window before that needs no news of it, and
/// whoever has watched the race to its end sees at once how it went. On the market all of it waits for the return: there, coins of
/// a prize would be the market's.
/// </summary>
public abstract class ShownState(RegularStateData data) : RegularState(data)
{
    private PopupSequentialExec? _step;
    private Routine? _adding;

    private static GameSequential Steps => LocalGameManager.Instance.GameSequential;

    public sealed override PopupBase? ShowPopup()
    {
        CancelStep();
        return ShowWindow();
    }

    protected abstract PopupBase? ShowWindow();

    protected override void InitializeImpl()
    {
        if (Steps.IsGameStarted.Value && (!Competition.IsOnFarm || (Race is { HasWinner.Value: true } && !Entity.IsWatched)))
        {
            ShowInCalm();
            return;
        }
        _step = new PopupSequentialExec(ShowPopup);
        // Whoever comes back is greeted in this frame, and the greeting may hand over the prize.
        _adding = DelayManager.Instance.ExecuteInOneFrame(() => Steps.Add(_step));
    }

    protected override void DisposeImpl() => CancelStep();

    /// <summary>Neither a festival nor other news keeps the end of a race waiting.</summary>
    private void ShowInCalm()
    {
        _step = new PopupSequentialExec(ShowOnFarm);
        _adding = Steps.AddInCalm(_step, static () => Competition.IsOnFarm);
    }

    /// <summary>The player may have gone to the market before it was the window's turn.</summary>
    private PopupBase? ShowOnFarm()
    {
        if (Competition.IsOnFarm) return ShowPopup();
        ShowInCalm();
        return null;
    }

    private void CancelStep()
    {
        _adding?.Stop();
        if (_step is not null) Steps.Cancel(_step);
    }
}

/// <summary>A state that waits: its time runs from when it first begins, also while the game is closed.</summary>
public abstract class WaitState(RegularStateData data) : RegularState(data)
{
    /// <summary>The time until the wait is over.</summary>
    public ChangeableValue<TimeSpan> Timer { get; } = new();

    /// <summary>The end of the wait as it is saved; the beginning of time before the first one.</summary>
    protected abstract DateTime End { get; set; }

    protected override void InitializeImpl()
    {
        if (End == DateTime.MinValue) End = CommonDateManager.Instance.Now + Duration;
        UpdateStateImpl(0);
    }

    protected override void UpdateStateImpl(float deltaTime)
    {
        End = CommonDateManager.Instance.LimitWait(End, Duration);
        Timer.Value = End - CommonDateManager.Instance.Now;
        CanExit.Value = Timer.Value <= TimeSpan.Zero;
    }
}

/// <summary>The next race event is announced.</summary>
public sealed class WaitWelcomeState(RegularStateData data) : WaitState(data)
{
    public override bool CanEntry => Race is null;

    protected override DateTime End
    {
        get => Entity.SaveData.WelcomeDate;
        set => Entity.SaveData.WelcomeDate = value;
    }

    public override PopupBase? ShowPopup() => Show(Entity.Config.Popups.Preparing);
}

/// <summary>The player is invited to the race, and has all the time in the world.</summary>
public sealed class WelcomeState(RegularStateData data) : RegularState(data)
{
    private static RegularCompetitionManager Races => RegularCompetitionManager.Instance;

    public override PopupBase? ShowPopup() => Invite(isAnimated: true);

    protected override void InitializeImpl()
    {
        Entity.HasJoinNotification.Value = true;
        // Whoever watches the wait run out is invited in the same place, where only the words change.
        if (Hide(Entity.Config.Popups.Preparing)) Invite(isAnimated: false);
        // The very first race event opens its window by itself.
        else if (!Entity.SaveData.WasAnnounced && Races.SaveData.EventsLaunchCount > 1)
            LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(Announce, isNews: true));
        CompleteState();
    }

    protected override void DisposeImpl()
    {
        Entity.HasJoinNotification.Value = false;
        Hide(Entity.Config.Popups.Welcome);
    }

    /// <summary>Says once where the race is, unless the player has found it by then.</summary>
    private PopupBase? Announce()
    {
        if (!Entity.HasJoinNotification.Value || !CommonConditionsUtils.IsConditionsSuccess(Races.Config.Conditions)) return null;
        Entity.SaveData.WasAnnounced = true;
        return TaskInfoPopup.Tell(Races.Config.InvitationWords);
    }

    private PopupBase? Invite(bool isAnimated)
    {
        Entity.HasJoinNotification.Value = false;
        return Show(Entity.Config.Popups.Welcome, isAnimated);
    }
}

/// <summary>The first race begins. Who has never seen a race is told how it is played.</summary>
public sealed class PostWelcomeState(RegularStateData data) : RegularState(data)
{
    public override bool CanEntry => Race is not null;

    protected override void InitializeImpl()
    {
        var known = RegularCompetitionManager.Instance.SaveData;
        var lesson = known.CanShowTutorial ? Show(Entity.Config.Popups.ProgressInfo) : null;
        known.CanShowTutorial = false;
        Entity.LaunchCompetition();
        if (lesson is null)
        {
            CompleteState();
            return;
        }
        lesson.OnHide += () =>
        {
            CompleteState();
            Entity.TryShowCurrentPopup();
        };
    }
}

/// <summary>The state of the race in which it goes on.</summary>
public sealed class ProgressState(RegularStateData data) : RegularState(data)
{
    public override bool CanEntry => Race is { IsStarted: true };

    public override PopupBase? ShowPopup() => Show(Entity.Config.Popups.Progress);

    protected override void InitializeImpl() => CompleteState();

    protected override void DisposeImpl() => Entity.IsWatched = Hide(Entity.Config.Popups.Progress);
}

/// <summary>Somebody has won the race. Whoever cannot go on to the next stage is done.</summary>
public sealed class AfterProgressState(RegularStateData data) : RegularState(data)
{
    public override bool CanEntry => Entity.IsAfterProgressState;

    protected override void InitializeImpl()
    {
        if (Race!.IsPlayerWinner && !Entity.IsLastStage) CompleteState();
        else Entity.FinishNow();
    }
}

/// <summary>Shows how the player has won a stage.</summary>
public sealed class WinTimelineState(RegularStateData data) : ShownState(data)
{
    protected override PopupBase? ShowWindow()
    {
        var popup = Show(Entity.Config.Popups.WinTimeline);
        popup?.OnHide += CompleteState;
        return popup;
    }
}

/// <summary>The chest of a stage waits to be opened.</summary>
public sealed class CollectState(RegularStateData data) : RegularState(data)
{
    public override bool CanEntry => Entity.IsAfterProgressState;

    public override PopupBase? ShowPopup()
    {
        var place = Race!.Player.CurrentPlace.Value!;
        var popup = ScreensManager.Instance.ShowPopup<ChestTovraRewardPopup>(new ChestTovraRewardPopupShowInfo
        {
            Rewards = place.Prizes,
            ChestPrefab = place.ViewInfo.Chest.GetLoadedAssetAs<RewardChestUiController>()!,
            // The stage is completed together with its prize: a game that ends in between must not pay twice.
            StartCollectCallback = CompleteState,
            RewardChangeInfo = RegularReports.Prize(Entity),
            FinishCallback = () =>
            {
                ChestsHandler.Instance.AllShow.ShowAmong(place.Prizes);
                Entity.TryShowCurrentPopupDelayed();
            },
        });
        if (popup?.List is { } prize) Entity.HoldPrize(prize, popup);
        return popup;
    }

    protected override void InitializeImpl()
    {
        // A player who has just come back to the game is greeted first.
        if (LocalGameManager.Instance.GameSequential.IsGameStarted.Value) ShowPopup();
        else Entity.TryShowCurrentPopupDelayed();
    }
}

/// <summary>Leads to the next stage.</summary>
public sealed class FinishProgressState(RegularStateData data) : RegularState(data)
{
    protected override void InitializeImpl()
    {
        Entity.GoNextStage();
        CompleteState();
    }
}

/// <summary>The player may begin the next stage, and has as much time as the race event lasts.</summary>
public sealed class NextStageAwaitState(RegularStateData data) : RegularState(data)
{
    public override bool CanEntry => Race is { IsStarted: false };

    public override PopupBase? ShowPopup()
    {
        Entity.HasJoinNotification.Value = false;
        return Show(Entity.Config.Popups.AwaitNextStage);
    }

    protected override void InitializeImpl()
    {
        Entity.HasJoinNotification.Value = true;
        CompleteState();
    }

    protected override void DisposeImpl() => Entity.HasJoinNotification.Value = false;
}

/// <summary>The race event has ended.</summary>
public sealed class ResultState(RegularStateData data) : RegularState(data)
{
    public override bool CanEntry => Entity.IsResultState;

    protected override void InitializeImpl() => CompleteState();
}

/// <summary>The player stands somewhere on the podium and has a prize to collect.</summary>
public sealed class ShowResultState(RegularStateData data) : ShownState(data)
{
    public override bool CanEntry => Race is { IsStarted: true };

    /// <summary>The prize as it is shown and paid.</summary>
    public CommonRewardsList Prize { get; private set; } = new();

    /// <summary>Gives the player the prize, which ends the event.</summary>
    public void Collect(ResourceChangeInfo change)
    {
        Prize.CollectAll(change);
        CompleteState();
    }

    /// <summary>Gives the race's prize to a player who sees it fly, and opens the chests in it.</summary>
    /// <param name="placement">Where the player takes the prize, for the statistics.</param>
    /// <param name="from">The point from which the prize flies.</param>
    public void Collect(string placement, Vector3 from)
    {
        var change = RegularReports.Prize(Entity) with { Placement = placement, PurchaseType = PurchaseType.Untracked };
        var how = new RewardAnimationInfo(RewardCollectType.Immediate, change);
        ChestsHandler.Instance.AllShow.ShowGifts(() =>
        {
            Prize.TryPlayAnimation(how, new CurrencyAnimationSpawnInfo(from, null));
            CompleteState();
        });
    }

    protected override PopupBase? ShowWindow()
    {
        var popup = Show(Entity.Config.Popups.Result);
        if (popup is not null) Entity.HoldPrize(Prize, popup);
        return popup;
    }

    protected override void InitializeImpl()
    {
        Prize = LocalUtils.CreateLocalRewardsWith(Race!.Player.CurrentPlace.Value!.Prizes);
        Prize.Initialize();
        base.InitializeImpl();
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        Prize.Dispose();
    }
}

/// <summary>The player has won the last stage, which ends the race event.</summary>
public sealed class ResultWinState(RegularStateData data) : RegularState(data)
{
    public override bool CanEntry => Race is { IsStarted: true, IsPlayerWinner: true };

    protected override void InitializeImpl() => CompleteState();
}

/// <summary>A rival was before the player.</summary>
public sealed class ResultLoseState(RegularStateData data) : RegularState(data)
{
    public override bool CanEntry => Race is { IsStarted: true, IsPlayerWinner: false };

    protected override void InitializeImpl() => CompleteState();
}

/// <summary>The race event was over before its next race began.</summary>
public sealed class ResultEmptyState(RegularStateData data) : RegularState(data)
{
    public override bool CanEntry => Race is { IsStarted: false };

    protected override void InitializeImpl() => CompleteState();
}

/// <summary>The pause between two race events.</summary>
public sealed class CooldownState(RegularStateData data) : WaitState(data)
{
    protected override DateTime End
    {
        get => Entity.SaveData.CooldownSaves.GetValueOrDefault(StateData.StateId);
        set => Entity.SaveData.CooldownSaves[StateData.StateId] = value;
    }
}

/// <summary>Makes way for the next race event.</summary>
public sealed class ResetState(RegularStateData data) : RegularState(data)
{
    protected override void InitializeImpl() => RegularCompetitionManager.Instance.GenerateNewEntity(isAnnounced: true);
}
