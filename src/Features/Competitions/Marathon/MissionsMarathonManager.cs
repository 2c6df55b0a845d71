using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Where the player is with the marathon: reading about it, or in its level.</summary>
public enum MarathonState
{
    None = 0,

    /// <summary>The player looks at its window.</summary>
    Popup = 1,

    /// <summary>The player is in its level, or on the way there.</summary>
    Level = 2,
}

/// <summary>Lets one missions marathon follow another, and leads to its level and back.</summary>
public sealed class MissionsMarathonManager : Singleton<MissionsMarathonManager>
{
    private static readonly ResourceChangeInfo Payout = ResourceChangeInfo.Free("", "missions_marathon_rewards");
    private static readonly ResourceChangeInfo NewLevel = new("level", "level_start", AnalyticsKeys.PurchaseType.Reset);

    /// <summary>Whether the player has been at the marathon since the game started.</summary>
    private bool _isMarathonPlayed;

    /// <summary>Hands over what was won at the marathon when its turn comes.</summary>
    private readonly QueuedPopup _payoutStep = new();

    /// <summary>Says that one can go to the marathon when its turn comes.</summary>
    private readonly QueuedPopup _newsStep = new();

    private PopupBase? _payoutPopup;
    private FarmMeanwhile _farm = null!;

    public MarathonManagerConfig Config { get; private set; } = null!;

    public MissionsMarathonSaveData SaveData { get; private set; } = null!;

    /// <summary>The marathon that is announced or goes on now; none until the player has come far enough.</summary>
    public ChangeableValueObject<MarathonEntity> Entity { get; } = new();

    public ChangeableValue<MarathonState> State { get; } = new();

    /// <summary>Whether there is something to do that the player may have forgotten.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>The tasks of one that is over, whose rewards the player does not have yet; none when there are none.</summary>
    public TasksController? Winnings => State.Value == MarathonState.None && _payoutPopup is null && Entity.Value is
        { State.Value: MarathonEntityState.ReadyToCollect, TasksController: { HasUncollectedMission: true } tasks } ? tasks : null;

    /// <summary>Whether the player can go to the marathon, and neither was told so nor has found out.</summary>
    private bool IsNews => State.Value == MarathonState.None && Entity.Value is
        { State.Value: MarathonEntityState.Active, SaveData: { WasAnnounced: false, WasShowedTasks: false } }
        && CommonConditionsUtils.IsConditionsSuccess(Config.BeginWordsConditions);

    private static bool IsLaunched => Level.Current?.LaunchController.IsComplete == true;

    public override void Initialize()
    {
        Config = GameConfigsProvider.Instance.GetConfig<MarathonManagerConfig>() ?? new MarathonManagerConfig();
        SaveData = StovanicSave.Instance.GetData<MissionsMarathonSaveData>()!;
        _farm = new FarmMeanwhile(SaveData);
        if (Config.Entities.Count == 0) return;
        LocalGameManager.Instance.OnReturnedOnMainLevel += OnReturned;
        this.Once(Config.Conditions, Begin);
    }

    /// <summary>Opens the window about it, or hands over what was won when it is over.</summary>
    public void ShowPopup()
    {
        if (Entity.Value is not { } marathon || State.Value != MarathonState.None) return;
        if (marathon.State.Value == MarathonEntityState.ReadyToCollect)
        {
            TryShowCollect();
            return;
        }
        if (ScreensManager.Instance.ShowPopup<EntityPopup>(marathon.Config.WelcomePopup) is not { } popup) return;
        State.Value = MarathonState.Popup;
        popup.OnHide += PopupHide;
    }

    public void ShowTasksPopup()
    {
        if (Entity.Value is { } marathon) ScreensManager.Instance.ShowPopup<TasksPopup>(marathon.Config.MissionsPopup);
    }

    public void GoToLevel()
    {
        if (Entity.Value is not { } marathon || State.Value == MarathonState.Level) return;
        State.Value = MarathonState.Level;
        _farm.Begin();
        LocalGameManager.Instance.ShowTransitionTask(() => CreateLevel(marathon), TransitionType.Black);
    }

    /// <summary>
    /// Opens the window with the rewards of one that is over, if some were not collected and its conditions hold.
    /// </summary>
    public PopupBase? TryShowCollect()
    {
        if (Winnings is not { } tasks || !CommonConditionsUtils.IsConditionsSuccess(Config.ShowCollectConditions)) return null;
        tasks.ChooseRewards();
        _payoutPopup = ScreensManager.Instance.ShowPopup<ListTovraRewardPopup>(new ListTovraRewardPopupShowInfo
        {
            Rewards = tasks.UncollectedRewards,
            Words = Config.CollectWords,
            RewardChangeInfo = Payout,
            // The marathon is closed together with its rewards: a game that ends in between must not pay twice.
            StartCollectCallback = tasks.CollectFinished,
        });
        _payoutPopup?.OnHide += () => _payoutPopup = null;
        return _payoutPopup;
    }

    private void PopupHide()
    {
        // The popup may have led the player to the marathon's level.
        if (State.Value == MarathonState.Popup) State.Value = MarathonState.None;
        // The popup closes by itself when the marathon is over: then there may be something to hand over.
        TryShowCollect();
    }

    private void Begin()
    {
        var saved = SaveData.EntitySave;
        if (saved is not null && Config.GetConfig(saved.EntityId) is { } known) SetEntity(known, saved);
        else
        {
            BeginNext();
            if (saved is null) Entity.Value!.Begin(MarathonEntityState.Locked, Config.FirstLockedDuration.Time);
        }
        Refresh();
        this.EverySecond(Refresh);
    }

    private void Refresh()
    {
        if (State.Value == MarathonState.Level) _farm.Look();
        Entity.Value!.Refresh();
        if (Entity.Value.State.Value == MarathonEntityState.Finished && State.Value != MarathonState.Level)
        {
            BeginNext();
            Entity.Value.Refresh();
        }
        OfferPayout();
        if (IsLaunched) Announce();
        IsNotification.Value = !_isMarathonPlayed
            && Entity.Value is { State.Value: not MarathonEntityState.Locked, TasksController: var tasks }
            && tasks.CompleteCount.Value < tasks.CurrentMissions.Count;
    }

    /// <summary>Whoever arrives is greeted with what was won; whoever plays gets it when nothing else goes on.</summary>
    private void OfferPayout()
    {
        if (Winnings is not null) _payoutStep.Add(new PopupSequentialExec(TryShowCollect, isNews: IsLaunched));
    }

    /// <summary>Says once that one can go to the marathon, as soon as there is a calm moment.</summary>
    private void Announce()
    {
        if (IsNews && Config.BeginWords.Length > 0) _newsStep.Add(new PopupSequentialExec(TellNews, isNews: true));
    }

    private PopupBase? TellNews()
    {
        // The player may have found the marathon before there is a calm moment, or it may be over.
        if (!IsNews) return null;
        Entity.Value!.SaveData.WasAnnounced = true;
        return TaskInfoPopup.Tell(Config.BeginWords);
    }

    /// <summary>Begins the next marathon. Its level is new, and so is the player's purse for it.</summary>
    private void BeginNext()
    {
        var config = Config.GetNextConfig(SaveData.EntitySave?.EntityId ?? "");
        SaveData.EntitySave = new MarathonEntitySaveData { EntityId = config.Id };
        config.CurrencyHandler.SetResource(config.CurrencyHandler.CurrencyData.DefaultValue, NewLevel);
        // The marathon's new level pays nothing for time in which the player was away.
        if (config.Location.LevelInfoByNumber(0).Level?.GetInfoImpl<LocalLevelInfoImpl>()?.OfflineConfig is { } offline)
            offline.GetSaveData().GoOfflineTime = DateTime.MaxValue;
        SetEntity(config, SaveData.EntitySave);
    }

    private void SetEntity(MarathonEntityConfig config, MarathonEntitySaveData saved)
    {
        var old = Entity.Value;
        _isMarathonPlayed = false;
        Entity.Value = new MarathonEntity(config, saved, Config.UiFillDuration);
        old?.TasksController.Dispose();
    }

    private async Task CreateLevel(MarathonEntity marathon)
    {
        var game = LocalGameManager.Instance;
        try
        {
            var (level, location) = marathon.Config.Location.LevelInfoByNumber(0);
            await game.CreateCustomLevel(new LocalCreateLevelInfo
            {
                Screen = ScreensManager.Instance.GetScreen<LevelScreen>(Config.LevelScreen)
                    ?? throw new InvalidOperationException("The marathon's level has no screen."),
                LocationInfo = location,
                LevelInfo = level,
                SaveData = marathon.SaveData.LevelSaveData,
                CurrencyHandler = marathon.Config.CurrencyHandler,
                ProviderConfig = marathon.Config.Location,
                StartLevelType = StartLevelType.Marathon,
            });
        }
        catch
        {
            await game.CreateMainLevel(StartLevelType.ReturnInCommon);
            throw;
        }
        _isMarathonPlayed = true;
        // Whoever has been there needs no news of it.
        marathon.SaveData.WasAnnounced = true;
        TasksManager.Instance.TryAdd(marathon.TasksController);
    }

    private void OnReturned()
    {
        State.Value = MarathonState.None;
        _farm.Pay();
        if (Entity.Value is not { } marathon) return;
        TasksManager.Instance.TryRemove(marathon.TasksController);
        Refresh();
    }
}
