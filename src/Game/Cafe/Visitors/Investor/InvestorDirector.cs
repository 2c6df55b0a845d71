using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Tasks;
using Farmstead.Ui;
using Keys = Farmstead.Outside.AnalyticsKeys.Investor;

namespace Farmstead.Cafe;

/// <summary>Brings the investor, who offers some of what the level earns, and more to those who accept again and again.</summary>
public sealed class InvestorDirector : SpecialIdleCharacterDirector<InvestorImpl>
{
    /// <summary>The name under which the save of the level counts the investor's offers.</summary>
    public const string OfferKey = "investor";

    private const string FlightKey = "Bonus";

    /// <summary>The share of a night's pay that the first deal after it brings at least: the purse is full then.</summary>
    private const double ShareOfNight = 0.1;

    /// <summary>The investor comes as soon as these conditions have held once.</summary>
    [Authored] private List<CommonConditionBase> _availableConditions = [];

    /// <summary>The point where the investor waits for the player.</summary>
    [Authored] private Transform _idlePoint = null!;

    /// <summary>The point where the investor leaves the level.</summary>
    [Authored] private Transform _despawnPoint = null!;

    /// <summary>Marks the investor while he waits, so that he is found wherever the player looks.</summary>
    [Authored] private TransformWocConnector? _woc;

    /// <summary>Plays when the investor is tapped.</summary>
    [Authored] private ScriptableImpactInfo? _clickImpact;

    private InvestorOffer _offer = null!;
    private int _streakAtClick;
    private bool _isFree;
    private string _clickType = "";

    public InvestorConfig InvestorConfig { get; private set; } = null!;

    public InvestorOffer Offer => _offer;

    public Vector3 IdlePoint => _idlePoint.Position;

    public Vector3 DespawnPoint => _despawnPoint.Position;

    protected override IdleCharacterSaveData SaveDataImpl => SaveData;

    protected override float LongestAbsence =>
        Math.Max(InvestorConfig.StartSpawnDelay, Math.Max(InvestorConfig.DefaultSpawnDelay, InvestorConfig.AdSpawnDelay));

    protected override bool HasOffered => CharacterImpl is { HasOffered: true };

    private LimitedOfferSaveData OfferSave => Level.SaveData.LimitedOffers.GetLimitedOfferSave(OfferKey);

    private static InvestorSaveData SaveData => StovanicSave.Instance.GetData<InvestorSaveData>()!;

    public override void UiClick() => ShowPopup(Keys.UiType);

    /// <summary>The investor has arrived and begins to wait, unless the player was faster.</summary>
    public void StartIdle()
    {
        if (CharacterImpl is not { State: IdleCharacterState.None } investor || TrySit()) return;
        investor.HasOffered = true;
        Level.ShowLimitedOffer(OfferKey);
        StartTimer(IdleCharTimerType.Active, InvestorConfig.IdleDuration);
    }

    public void CreateWoc()
    {
        if (_woc is not null && Character.Value?.WocTarget is { } target) Level.WocController.TryAddTarget(target, _woc);
    }

    /// <summary>Removes the mark on the screen that leads to the investor.</summary>
    /// <param name="character">The investor's figure, which may have left already.</param>
    public void RemoveWoc(Character character)
    {
        if (_woc is not null && character.WocTarget is { } target) Level.WocController.TryRemoveTarget(target, _woc);
    }

    protected override void StartTurn()
    {
        if (CharacterImpl is not { } investor) return;
        investor.ShowOffer();
        if (HasArrived(investor)) StartIdle();
    }

    protected override void InitializeImpl()
    {
        InvestorConfig = ProfitService.Instance.Config.InvestorConfig;
        var firstUpgrade = Level.StationsController.Stations.Min(static station => station.GetPriceForLevel(0));
        _offer = new InvestorOffer(InvestorConfig, firstUpgrade);
        base.InitializeImpl();
        this.Once(_availableConditions, () => StartFirstTimer(InvestorConfig.StartSpawnDelay));
        if (Level.OfflineRewardEntity is not { } timeAway) return;
        timeAway.OnShowed += BeginDay;
        this.AtEnd(() => timeAway.OnShowed -= BeginDay);
    }

    protected override void PreInitializeCharacterImpl(Character character)
    {
        base.PreInitializeCharacterImpl(character);
        Level.StationsController.RefreshIncome();
        character.CharacterComponent?.OnClicked += OnCharacterClicked;
        CharacterImpl?.OnDisableInput += OnInputDisabled;
        _offer.Prepare(SaveData.WatchedAdCount, OfferSave.LeastAmount);
    }

    protected override void InitializeCharacterImpl(Character character) => IsActive.Value = true;

    protected override void DisposeCharacterImpl(Character character)
    {
        base.DisposeCharacterImpl(character);
        character.CharacterComponent?.OnClicked -= OnCharacterClicked;
        CharacterImpl?.OnDisableInput -= OnInputDisabled;
        IsActive.Value = false;
        _offer.Clear();
        var hasCollected = CharacterImpl is { State: IdleCharacterState.ClickedConfirm };
        StartTimer(IdleCharTimerType.Activate, hasCollected ? InvestorConfig.AdSpawnDelay : InvestorConfig.DefaultSpawnDelay);
    }

    protected override void ProcessTimerFinishImpl(IdleCharTimerType type)
    {
        if (type == IdleCharTimerType.Active) CharacterImpl?.Skip();
        if (type != IdleCharTimerType.Activate) return;
        Timer.SetTimerValue(1);
        Container.CreateCharacter();
    }

    private void OnInputDisabled() => IsActive.Value = false;

    /// <summary>
    /// Yesterday's offer is next to nothing beside a night's money. The investor comes again with one that fits the new day.
    /// </summary>
    private void BeginDay()
    {
        // A short time away later in the morning does not make the offer smaller again.
        OfferSave.LeastAmount = Math.Max(OfferSave.LeastAmount, Level.OfflineRewardEntity!.LastPay * ShareOfNight);
        if (IsActive.Value && CharacterImpl is { State: IdleCharacterState.None } investor) Container.KillCharacter(investor.Character);
    }

    private void OnCharacterClicked()
    {
        _clickImpact?.Impact();
        ShowPopup(Keys.GameType);
    }

    private void ShowPopup(string type)
    {
        if (CharacterImpl is not { State: IdleCharacterState.None } investor) return;
        (_streakAtClick, _clickType) = (SaveData.WatchedAdCount, type);
        Report(_streakAtClick, Keys.ClickAction);
        investor.Click();
        ProcessTimerFinish(isCompleted: false);
        _isFree = !SaveData.IsKnown || !CommonDateManager.Instance.IsWaitOver(
            SaveData.PayDate, InvestorConfig.AdDuration, static start => SaveData.PayDate = start);
        ScreensManager.Instance.ShowPopup<InvestorPopup>(
            new InvestorPopupShowInfo
            {
                AdCompleteCount = _streakAtClick,
                IsFree = _isFree,
                Config = InvestorConfig,
                Director = this,
                Callback = PopupOnOnHide,
            });
    }

    /// <summary>The player has taken the offer, or has closed the popup, which means later.</summary>
    private void PopupOnOnHide(bool isCollected, Vector3 spawnPosition, ResourceChangeInfo changeInfo)
    {
        if (CharacterImpl is not { State: IdleCharacterState.Clicked } investor) return;
        if (!isCollected)
        {
            Report(SaveData.WatchedAdCount, Keys.CloseAction);
            WaitOn(investor);
            return;
        }
        Collect(spawnPosition, changeInfo);
        var streak = SaveData.WatchedAdCount;
        var isComplete = streak >= InvestorConfig.AdSequenceLength;
        if (isComplete)
        {
            SaveData.WatchedAdCount = 0;
            TasksManager.Instance.AddProgress<InvestorFullCompleteTaskImpl>(1);
        }
        Report(streak, isComplete ? Keys.CompleteAction : Keys.WatchAction);
        investor.Confirm();
    }

    private void WaitOn(InvestorImpl investor)
    {
        investor.WaitOn();
        if (investor.HasOffered) ResumeTimer(IdleCharTimerType.Active);
        // The investor has reached his place while the player was looking at his offer.
        else if (HasArrived(investor)) StartIdle();
    }

    private static bool HasArrived(InvestorImpl investor) =>
        investor.Character.StateController.CurrentState is IdleInvestorState;

    private void Collect(Vector3 spawnPosition, ResourceChangeInfo changeInfo)
    {
        foreach (var reward in _offer.SuccessRewards.Values)
            reward.TryPlayAnimation(
                new RewardAnimationInfo(RewardCollectType.Immediate, changeInfo),
                CurrencyAnimationSpawnInfo.Default with { SpawnPosition = spawnPosition, ControllerKey = FlightKey });
        Level.CollectLimitedOffer(OfferKey);
        TasksManager.Instance.AddProgress<InvestorCollectTaskImpl>(1);
        OfferSave.LeastAmount = 0;
        SaveData.WatchedAdCount++;
        SaveData.IsKnown = true;
        if (!_isFree) SaveData.PayDate = CommonDateManager.Instance.Now;
    }

    private void Report(int streak, string action) => AnalyticsManager.Instance.SendEvent(
        Keys.EventName,
        new() { [Keys.StreakParam] = streak, [Keys.TypeParam] = _clickType, [Keys.ActionParam] = action });
}
