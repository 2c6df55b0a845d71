using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// A race event as it goes on. What happens when is a machine of states in the content files; after a restart the event finds
/// its way from what is saved of the current stage.
/// </summary>
public sealed class RegularEntity(
    RegularCompetitionEntityConfig config, RegularEntitySaveData saved, RegularCompetitionConfig common) : IFollower
{
    private static readonly TimeSpan LastDay = TimeSpan.FromDays(1);

    private readonly CommonDateManager _dates = CommonDateManager.Instance;
    private readonly FollowPhase _race = new();
    private bool _isDisposed;

    public RegularCompetitionEntityConfig Config => config;

    public RegularEntitySaveData SaveData => saved;

    /// <summary>Name and picture of what is caught.</summary>
    public RewardUiInfo CatchInfo => config.StationReward.UiInfo(null);

    public StatesController StatesController { get; } = new();

    /// <summary>The race of the current stage; none before the player has joined.</summary>
    public ChangeableValueObject<Competition> Competition { get; } = new();

    /// <summary>Until all stages are over; endless before the player has joined.</summary>
    public ChangeableValue<TimeSpan> MainTimer { get; } = new(TimeSpan.MaxValue);

    /// <summary>
    /// Until the present race ends: of play until a rival wins it, or on the last day by the clock until all stages are over.
    /// </summary>
    public ChangeableValue<TimeSpan> StageTimer { get; } = new(TimeSpan.MaxValue);

    /// <summary>Whether there is a race to join that the player has not looked at.</summary>
    public ChangeableValue<bool> HasJoinNotification { get; } = new();

    /// <summary>Whether the player was looking at the last race when it ended.</summary>
    public bool IsWatched { get; set; }

    /// <summary>Whether anything waits for the player.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    public RegularState? State => StatesController.CurrentState.Value as RegularState;

    /// <summary>The number of the present stage, from 0; -1 before the player has joined.</summary>
    public int CurrentStage => saved.CurrentStage;

    public bool IsLastStage => saved.CurrentStage == config.StageInfos.Count - 1;

    /// <summary>Whether a race goes on, in which the farm's stations bring the race's currency.</summary>
    public bool IsActive => State is ProgressState;

    /// <summary>Whether somebody has won before the time was over.</summary>
    public bool IsAfterProgressState => MainTimer.Value > TimeSpan.Zero && Competition.Value is { HasWinner.Value: true };

    public bool IsResultState => MainTimer.Value == TimeSpan.Zero && IsResultAvailable;

    /// <summary>Whether the event may end; not while the player reads a window from which they can still go on.</summary>
    public bool IsResultAvailable { get; private set; } = true;

    public void Initialize()
    {
        StatesController.OnStateCreateEvent += state => (state as RegularState)?.Setup(this);
        StatesController.Create(config.StateContainer);
        this.Hear(StatesController.CurrentState, RefreshNotification);
        this.Hear(HasJoinNotification, RefreshNotification);
        if (saved is { CurrentStage: >= 0, LastCompetition: { } race })
        {
            var info = config.StageInfos[saved.CurrentStage].Competition;
            SetRace(race.Id == info.Id && race.OpponentsSave.Opponents.Count == info.OpponentsCount ? race : null);
        }
        RefreshMainTimer();
        StatesController.Initialize();
        // A race event that ended while the game was closed has made way for the next one.
        if (_isDisposed) return;
        this.Hear(saved.FinishDate, Refresh);
        this.EverySecond(Refresh);
        Refresh();
    }

    public void Dispose()
    {
        _isDisposed = true;
        this.StopFollowing();
        _race.StopFollowing();
        StatesController.Dispose();
        Competition.Value?.Dispose();
    }

    /// <summary>Brings the player to the next stage, or to the first one. Its race does not begin yet.</summary>
    public void GoNextStage()
    {
        saved.CurrentStage++;
        saved.PrizeFactor = 0;
        if (saved.CurrentStage == 0)
        {
            saved.FinishDate.Value = _dates.Now + config.FullDuration.Time;
            RegularCompetitionManager.Instance.LeagueController.Load();
        }
        SetRace(null);
    }

    /// <summary>Begins the race of the current stage. There is enough time for the race, however late it is.</summary>
    public void LaunchCompetition()
    {
        if (Competition.Value is not { } race) return;
        var duration = race.Info.Duration.Time;
        if (MainTimer.Value < duration) saved.FinishDate.Value = _dates.Now + duration;
        race.Launch();
        Refresh();
        RegularCompetitionManager.Instance.Reports.SendStart(this);
    }

    /// <summary>
    /// Keeps what the player has won in the present race as it is while somebody reads it, whatever the farm earns. Read again or
    /// taken, it is never less, also after a restart. But taken in another place, it pays the coins of that place.
    /// </summary>
    public void HoldPrize(CommonRewardsList prize, IFollower reader)
    {
        var place = LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value;
        if (prize.Entities.FirstOrDefault(static won => won.Reward.Reward is LevelCurrencyReward) is { } coins)
        {
            if (saved.PrizePlace == place && saved.PrizeFactor > coins.Factor) coins.SetFactor(saved.PrizeFactor);
            (saved.PrizePlace, saved.PrizeFactor) = (place, coins.Factor);
        }
        prize.HoldFor(reader);
    }

    /// <summary>Ends all stages now.</summary>
    public void FinishNow() => saved.FinishDate.Value = _dates.Now;

    /// <summary>Opens the window of the present state; none where that has no window.</summary>
    public PopupBase? TryShowCurrentPopup() => State?.ShowPopup();

    /// <summary>Opens the window of the present state as soon as the player is back on the farm.</summary>
    public void TryShowCurrentPopupDelayed() =>
        LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(TryShowCurrentPopup) { Delay = common.PopupShowDelay });

    /// <summary>Keeps the event from ending, however late it is, until it is unlocked.</summary>
    public void LockResult() => IsResultAvailable = false;

    public void UnLockResult()
    {
        IsResultAvailable = true;
        Refresh();
    }

    public void Refresh()
    {
        if (_isDisposed) return;
        RefreshMainTimer();
        Competition.Value?.RefreshCompetition();
        if (_isDisposed) return;
        RefreshStageTimer();
        StatesController.Update(0);
    }

    private void SetRace(CompetitionSave? race)
    {
        var info = config.StageInfos[saved.CurrentStage].Competition;
        saved.LastCompetition = race ?? new CompetitionSave { Id = info.Id };
        _race.StopFollowing();
        Competition.Value?.Dispose();
        Competition.Value = new Competition(info, saved.LastCompetition, saved.FinishDate, common.Opponents);
        _race.Hear(Competition.Value.HasWinner, StatesController.TryChangeStateVoid);
        StatesController.TryChangeState();
    }

    private void RefreshNotification() =>
        IsNotification.Value = HasJoinNotification.Value || State is WinTimelineState or CollectState or ShowResultState;

    private void RefreshMainTimer()
    {
        if (saved.CurrentStage < 0 || saved.FinishDate.Value == DateTime.MinValue) return;
        var longest = new[] { config.FullDuration.Time, config.StageInfos[saved.CurrentStage].Competition.Duration.Time }.Max();
        saved.FinishDate.Value = _dates.LimitWait(saved.FinishDate.Value, longest);
        var left = saved.FinishDate.Value - _dates.Now;
        MainTimer.Value = left > TimeSpan.Zero ? left : TimeSpan.Zero;
    }

    private void RefreshStageTimer()
    {
        // The clock of a race that is won stands still until the next one.
        if (Competition.Value is { HasWinner.Value: true } && StageTimer.Value < TimeSpan.MaxValue) return;
        var toWin = Competition.Value?.TimeToWin ?? TimeSpan.MaxValue;
        // Rivals rest while the player is away, and the clock does not: whoever looks in again tomorrow would find the race over.
        StageTimer.Value = toWin < MainTimer.Value && MainTimer.Value > LastDay ? toWin : MainTimer.Value;
    }
}
