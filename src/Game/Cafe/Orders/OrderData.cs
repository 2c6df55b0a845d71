using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Tasks;

namespace Farmstead.Cafe;

/// <summary>How far a guest's order is on its way: from waiting to be taken until it is paid.</summary>
public enum OrderState
{
    /// <summary>The guest who orders is not at the counter yet. Each new order begins so.</summary>
    None = 0,

    /// <summary>The guest has come to the counter: set by the state that leads there, for people and for cars.</summary>
    AwaitToTake = 1,

    /// <summary>A waiter is on the way to the guest or writes: set by <see cref="ServeCharacterExtension"/>.</summary>
    TakingOrder = 2,

    /// <summary>The order is written down: set by the guest. For most, cooks may begin at once.</summary>
    FinishTake = 3,

    /// <summary>
    /// At least one item of the guest's order still waits for somebody to make it. Set by the guest when the order is written down,
    /// by a car when it has lined up for its goods, by the critic at the counter; then by the order, with each item that is begun or
    /// given to somebody else.
    /// </summary>
    AwaitTakeCook = 4,

    /// <summary>
    /// Every item of the guest's order is being made or on its way to the guest: set by the order when the last one is begun.
    /// </summary>
    AwaitCook = 5,

    /// <summary>A car drives on to where its passengers get everything: set by the car when their orders are written down.</summary>
    CarAwaitMoveToPickUp = 7,

    /// <summary>The whole order is paid: set by the order with its last item.</summary>
    Finish = 99,
}

/// <summary>What is saved of an order.</summary>
public record struct OrderSave(OrderState State, string StationId, int Count)
{
    public OrderSave(OrderData order) : this(order.State, order.OrderStationConfig?.Id ?? "", order.Count.Value) { }
}

/// <summary>What one guest wants: some items of one kind, each of which is paid when it arrives.</summary>
public sealed class OrderData
{
    /// <summary>The name in the statistics for what guests pay for their orders.</summary>
    public const string PurposeKey = "order";

    private OrderState _state;

    public OrderData(CustomerImpl owner)
    {
        Owner = owner;
        Count.OnValueChangedEvent += OnCountChanged;
    }

    public event Action<OrderData, OrderState>? OnStateChanged;

    public event Action<OrderData>? OnOrderCompleted;

    public CustomerImpl Owner { get; }

    /// <summary>Counts the orders of a level: a lower one has waited longer.</summary>
    public int Number { get; init; }

    /// <summary>Whether it is work that waits. What the critic wants is none once she has waited too long for an answer.</summary>
    public bool IsWork { get; set; } = true;

    /// <summary>The station whose goods are ordered.</summary>
    public StationConfig? OrderStationConfig { get; private set; }

    /// <summary>Items of the order that are still to be paid.</summary>
    public ChangeableValue<int> Count { get; } = new();

    /// <summary>Items of the order that nobody makes yet.</summary>
    public double AwaitCount { get; private set; }

    /// <summary>What a guest pays for one item of the order; below 0 until the first one is made.</summary>
    public CommonRewardEntity CurrentReward { get; private set; } = null!;

    /// <summary>How many times the usual price the order's cook brings on average, whatever luck decided this time.</summary>
    public double CookLuck { get; set; } = 1;

    /// <summary>How many times the usual price such orders bring on average.</summary>
    public double UsualLuck
    {
        get
        {
            var profits = ProfitService.Instance;
            var chance = Owner.CanMultiplyOrderReward ? Math.Clamp(profits.DoubleIncomeChance.LastingValue, 0, 1) : 0;
            return CookLuck * (1 + chance * (profits.Config.OrderCompleteMultiplier - 1));
        }
    }

    /// <summary>Which picture of the reward is shown with the order.</summary>
    public string RewardTag { get; private set; } = "";

    public OrderState State
    {
        get => _state;
        set
        {
            if (_state == value) return;
            _state = value;
            OnStateChanged?.Invoke(this, value);
        }
    }

    /// <summary>The order is written down and the guest waits for the goods.</summary>
    public bool IsAwaitState =>
        State is OrderState.FinishTake or OrderState.AwaitTakeCook or OrderState.AwaitCook or OrderState.CarAwaitMoveToPickUp;

    public void SetOrderData(StationConfig station, int count)
    {
        SetStation(station);
        SetCount(count);
    }

    public void SetStation(StationConfig station) => OrderStationConfig = station;

    public void SetCount(int count)
    {
        AwaitCount = count;
        Count.Value = count;
    }

    public void SetReward(RewardSO reward)
    {
        RewardTag = "Small";
        SetReward(new CommonRewardEntity(reward, -1));
    }

    public void SetReward(CommonRewardEntity reward) => CurrentReward = reward;

    /// <summary>A cook begins to make one item.</summary>
    public void StartCook()
    {
        AwaitCount--;
        State = AwaitCount <= 0 ? OrderState.AwaitCook : OrderState.AwaitTakeCook;
    }

    /// <summary>Gives an item that was meant for this guest to another one, so that another item is to be made.</summary>
    public void CancelCook()
    {
        AwaitCount++;
        State = OrderState.AwaitTakeCook;
    }

    /// <summary>One item has arrived and is paid.</summary>
    public void Collect()
    {
        var level = Owner.Character.Level!;
        var paid = Multiply(CurrentReward, out var multiplier);
        Owner.PlayCollect(paid, multiplier, paid.UiInfo(RewardTag)?.Sprite);
        var change = new ResourceChangeInfo(LocalGameManager.Instance.Placement, PurposeKey, Owner.OrderCollectType);
        paid.TryPlayAnimation(new RewardAnimationInfo(RewardCollectType.Immediate, change), Flight);
        level.Earnings.Count(this, paid.Value);
        Count.Value--;
        level.QuestsController.AddProgress<SellOrderQuestImpl>(1, OrderStationConfig!.Id);
        TasksManager.Instance.AddProgress<SellOrderTaskImpl>(1);
    }

    /// <summary>How a guest's payment flies to the player: from the counter, if the guest has a place there.</summary>
    private CurrencyAnimationSpawnInfo Flight =>
        new(Owner.Point?.ServePoint.Position ?? Owner.Character.CenterPoint.Position, null)
        {
            IsGamePosition = true,
            ControllerKey = PurposeKey,
        };

    /// <summary>Multiplies what an ordered item brings, now and then. The others keep their price.</summary>
    private CommonRewardEntity Multiply(CommonRewardEntity reward, out double multiplier)
    {
        multiplier = 1;
        if (!Owner.CanMultiplyOrderReward) return reward;
        var profits = ProfitService.Instance;
        multiplier = profits.IncomeBooster.Value;
        if (!profits.DoubleIncomeChance.ChanceCheck) return reward;
        var factor = profits.Config.OrderCompleteMultiplier;
        multiplier *= factor;
        Owner.Character.Exts.GetExt<DoubleRewardCharacterExt>()?.PlayDouble();
        return new CommonRewardEntity(reward) { Value = reward.Value * factor };
    }

    /// <summary>A car wants nothing itself: whoever sits in it is a guest.</summary>
    private void CountGuest()
    {
        TasksManager.Instance.AddProgress<ServeCustomerTaskImpl>(1);
        var goals = Owner.Character.Level!.QuestsController;
        goals.AddProgress<ServeCustomersQuestImpl>(1);
        if (Owner.Character.Container is ISpecificContainer { AnalyticsId: { Length: > 0 } kind })
            goals.AddProgress<ServeKindOfCustomersQuestImpl>(1, kind);
    }

    private void OnCountChanged(int count)
    {
        if (count != 0) return;
        if (OrderStationConfig is not null) CountGuest();
        Owner.PreFinishOrder();
        State = OrderState.Finish;
        Owner.SetPoint(null);
        Owner.FinishOrder();
        OnOrderCompleted?.Invoke(this);
    }
}
