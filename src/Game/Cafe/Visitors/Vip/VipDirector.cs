using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Ui;
using Keys = Farmstead.Outside.AnalyticsKeys.LevelCustom;

namespace Farmstead.Cafe;

/// <summary>
/// Brings the critic, who offers something for being served before all others. Whoever agrees has it at once, and she goes to the
/// counter like any guest.
/// </summary>
public sealed class VipDirector : SpecialIdleCharacterDirector<DefaultCustomerImpl>
{
    /// <summary>Counts the offers in the save of the level.</summary>
    public const string OfferKey = "vip";

    /// <summary>Seconds that only a player lets pass who has left the game with a window open.</summary>
    private const float LongWait = 600;

    /// <summary>The conditions for the critic's visits; asked once, when the level begins.</summary>
    [Authored] private List<CommonConditionBase> _availableConditions = [];

    [Authored] private VipCustomerConfig _config = null!;

    /// <summary>Where the critic may wait for the player.</summary>
    [Authored] private List<Transform> _movePoints = [];

    /// <summary>Plays when the critic has begun to wait.</summary>
    [Authored] private GameImpactInfo _showImpact = new();

    /// <summary>Plays when the critic is tapped.</summary>
    [Authored] private GameImpactInfo _clickImpact = new();

    /// <summary>The guests at whose counter the critic is served.</summary>
    [Authored] private DefaultCustomerContainer _mainContainer = null!;

    private readonly FollowPhase _beforeStation = new();
    private VipRewardsSequence _rewards = null!;
    private VipCustomerExt? _vipCharacter;

    /// <summary>Seconds since the critic came.</summary>
    private float _waited;

    /// <summary>What the critic offers. Not made before it is needed: levels are read before the economy starts.</summary>
    public CommonRewardsList CurrentRewards => field ??= LocalUtils.CreateLocalRewards();

    public CustomerCounter Counter => _mainContainer.Counter;

    /// <summary>Where the critic can wait, chosen by chance each time that it is asked for.</summary>
    public Transform? MovePoint => _movePoints.GetRandomElement();

    protected override IdleCharacterSaveData SaveDataImpl => SaveData;

    protected override float LongestAbsence =>
        Math.Max(_config.StartSpawnDelay, Math.Max(_config.DefaultSpawnDelay, _config.AdSpawnDelay));

    protected override bool HasOffered => _vipCharacter is { HasOffered: true };

    private static VipCharacterSaveData SaveData => StovanicSave.Instance.GetData<VipCharacterSaveData>()!;

    public override void UiClick() => ShowPopup();

    /// <summary>She gets the next place at the counter, also if somebody else is already on the way to it.</summary>
    public void FindPlace(CustomerImpl vip)
    {
        Counter.RequestFreePoint(vip.ApplyCounterPoint, 0);
        if (vip.Point is null) _mainContainer.GiveWay();
    }

    /// <summary>The critic has arrived and begins to wait, unless the player was faster.</summary>
    public void StartIdle()
    {
        if (_vipCharacter is not { State: IdleCharacterState.None } vip || TrySit()) return;
        vip.ShowOffer(Timer, CurrentRewards);
        StartTimer(IdleCharTimerType.Active, _config.IdleDuration);
        _showImpact.Impact();
        Level.ShowLimitedOffer(OfferKey);
    }

    /// <summary>The player has looked at the critic's offer and not decided.</summary>
    public void WaitOn()
    {
        if (_vipCharacter is not { State: IdleCharacterState.Clicked } vip) return;
        vip.WaitOn();
        if (vip.HasOffered) ResumeTimer(IdleCharTimerType.Active);
        // The critic has reached her place while the player was looking at her offer.
        else if (HasArrived(vip)) StartIdle();
    }

    public void Skip() => ProcessVipResult(isAccepted: false);

    /// <summary>Ends the critic's offer when the player has decided, or she has lost her patience. It counts once.</summary>
    public void ProcessVipResult(bool isAccepted)
    {
        if (_vipCharacter is not { State: IdleCharacterState.None or IdleCharacterState.Clicked } vip) return;
        ProcessTimerFinish(isCompleted: false);
        if (isAccepted) Accept(vip);
        else vip.Skip(_config.ExitSpeed);
        var character = vip.Customer.Character;
        character.ForceStopTimer();
        character.SwitchCollider(false);
        IsActive.Value = false;
    }

    protected override void StartTurn()
    {
        if (_vipCharacter is not { State: IdleCharacterState.None } vip) return;
        if (HasArrived(vip)) StartIdle();
        else vip.Greet();
    }

    protected override void RefreshImpl(float deltaTime)
    {
        base.RefreshImpl(deltaTime);
        if (_vipCharacter is not { State: IdleCharacterState.None or IdleCharacterState.Clicked } vip) return;
        // A window that stays open keeps her with it. Guests shall not leave the stall free for hours whose goods she wants.
        if ((_waited += deltaTime) > LongWait) vip.Customer.OrderExt!.OrderData.Value?.IsWork = false;
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        CurrentRewards.Initialize();
        _rewards = new VipRewardsSequence(_config, SaveData);
        if (!CommonConditionsUtils.IsConditionsSuccess(_availableConditions)) return;
        _beforeStation.Follow(Level.HasAnyStation, OnHasStation);
    }

    protected override void DisposeImpl()
    {
        _beforeStation.StopFollowing();
        base.DisposeImpl();
        CurrentRewards.Dispose();
    }

    protected override void InitializeCharacterImpl(Character character)
    {
        if (CharacterImpl is not { } customer || !customer.TryGetExt(out _vipCharacter)) return;
        character.CharacterComponent?.OnClicked += OnCharacterClicked;
        character.SwitchCollider(true);
        CurrentRewards.SetReward(_rewards.GetNextRewardConfig().RewardEntity);
        // What the critic has offered never shrinks, not even when a festival or a helper goes while she waits.
        CurrentRewards.Entities[0].NeverShrinks = true;
        var order = Level.OrdersController.CreateOrder(customer);
        order.SetCount(1);
        order.State = OrderState.None;
        _waited = 0;
        IsActive.Value = true;
    }

    protected override void DisposeCharacterImpl(Character character)
    {
        base.DisposeCharacterImpl(character);
        character.CharacterComponent?.OnClicked -= OnCharacterClicked;
        var wasServed = _vipCharacter is { State: IdleCharacterState.ClickedConfirm };
        _vipCharacter = null;
        IsActive.Value = false;
        StartTimer(IdleCharTimerType.Activate, wasServed ? _config.AdSpawnDelay : _config.DefaultSpawnDelay);
    }

    protected override void ProcessTimerFinishImpl(IdleCharTimerType type)
    {
        if (type == IdleCharTimerType.Active) Skip();
        if (type != IdleCharTimerType.Activate) return;
        Timer.SetTimerValue(1);
        // The critic's speed is set last: when she was made, she got the speed of all guests.
        Container.CreateCharacter()?.MovingController.SetSpeed(_config.EntrySpeed);
    }

    private static bool HasArrived(VipCustomerExt vip) =>
        vip.Customer.Character.StateController.CurrentState is VipCustomerIdleState;

    private void OnHasStation(bool hasStation)
    {
        if (!hasStation) return;
        _beforeStation.StopFollowing();
        StartFirstTimer(_config.StartSpawnDelay);
    }

    private void OnCharacterClicked()
    {
        _clickImpact.Impact();
        ShowPopup();
    }

    private void ShowPopup()
    {
        if (_vipCharacter is not { State: IdleCharacterState.None, Customer.OrderExt.HasOrder: true } vip) return;
        vip.Click();
        ProcessTimerFinish(isCompleted: false);
        ScreensManager.Instance.ShowPopup<VipCustomerPopup>(
            new VipCustomerPopupShowInfo { Config = _config, Vip = vip, Director = this, Callback = ProcessVipResult });
    }

    private void Accept(VipCustomerExt vip)
    {
        Level.CollectLimitedOffer(OfferKey);
        vip.Confirm(_config.ServeSpeed);
        AnalyticsManager.Instance.SendEvent(
            Keys.VipRewardEvent,
            new Dictionary<string, object> { [Keys.VipRewardParam] = ResourceUtils.AnalyticsText(CurrentRewards.Rewards, "/") });
    }
}

/// <summary>Holds the critic, who is never saved: the date of the next visit brings another one.</summary>
public sealed class VipContainer : CustomerContainer;
