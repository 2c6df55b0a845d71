using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Rewards;

namespace Farmstead.Cafe;

/// <summary>Knows what all guests of the level want, and decides what the next one will want.</summary>
public sealed class LevelOrdersController : LevelController
{
    /// <summary>How the next order is chosen.</summary>
    [Authored] private GenerateOrderImpl _generateImpl = new DifferentGenerateOrderImpl();

    /// <summary>The kind of money that guests pay with.</summary>
    [Authored] private RewardSO _orderReward = null!;

    private readonly List<OrderData> _orders = [];
    private int _lastNumber;

    /// <summary>Everything is paid and the order is forgotten.</summary>
    public event Action<OrderData>? OnOrderComplete;

    /// <summary>Shows how much guests pay, in numbers that rise above the counter.</summary>
    public PaidSums PaidSums { get; } = new();

    /// <summary>Whether any guest has got their whole order since the level began.</summary>
    public bool HasSold { get; private set; }

    /// <summary>A new order for a guest, who chooses among the stations that serve it.</summary>
    /// <param name="company">All who came together with the guest; left out, everybody of the same container.</param>
    public OrderData CreateOrder(CustomerImpl customer, IReadOnlyList<CustomerImpl>? company = null)
    {
        var same = customer.OrderExt!.IsLikeOthers ? FindOrderBeside(customer, company) : null;
        var order = CreateEmptyOrder(customer);
        if (same is null) GenerateOrderTarget(order, customer.OrderExt.AvailableStations);
        else order.SetOrderData(same.OrderStationConfig!, same.Count.Value);
        return order;
    }

    /// <summary>An order as it was saved, without its station.</summary>
    public OrderData CreateOrder(CustomerImpl customer, OrderSave save)
    {
        var order = CreateEmptyOrder(customer);
        order.State = save.State;
        order.SetCount(save.Count);
        return order;
    }

    /// <summary>An order as it was saved. Whoever was busy with it begins anew.</summary>
    public OrderData CreateOrderForCustomer(CustomerImpl customer, OrderSave save)
    {
        var order = CreateOrder(customer, save);
        order.State = save.State switch
        {
            OrderState.TakingOrder or OrderState.FinishTake => OrderState.AwaitToTake,
            OrderState.AwaitCook => OrderState.AwaitTakeCook,
            var other => other,
        };
        SetOrderStation(order, save.StationId);
        if (customer.OrderExt!.CanBeCookedFor) ChangeOrder(order);
        if (save.State >= OrderState.FinishTake) customer.ShowVisualOrder();
        return order;
    }

    public OrderData CreateEmptyOrder(CustomerImpl customer)
    {
        var order = new OrderData(customer) { Number = ++_lastNumber };
        if (customer.OrderExt is { } ext) ext.OrderData.Value = order;
        order.SetReward(_orderReward);
        order.OnStateChanged += OnStateChanged;
        _orders.Add(order);
        return order;
    }

    public void GenerateOrderTarget(OrderData order, IReadOnlyList<StationContainer> stations)
    {
        var (station, count) = _generateImpl.Generate(stations);
        order.SetOrderData(station, count * (order.Owner.OrderExt?.Appetite ?? 1));
    }

    public void SetOrderStation(OrderData order, string stationId)
    {
        if (Main.StationsController.GetStation(stationId) is { } station) order.SetStation(station.StationConfig);
    }

    /// <summary>How many items of a station are still to be paid, without those that keep no other guest away.</summary>
    public int GetOrderCount(StationContainer station)
    {
        var count = 0;
        foreach (var order in _orders)
            if (order.IsWork && order.OrderStationConfig == station.StationConfig) count += order.Count.Value;
        return count;
    }

    /// <summary>Forgets an order, whether or not it came to its end.</summary>
    public void DisposeOrder(OrderData order)
    {
        order.OnStateChanged -= OnStateChanged;
        _orders.Remove(order);
    }

    protected override void CreateImpl() => _generateImpl.Create(this);

    protected override void PreInitializeImpl()
    {
        _generateImpl.Initialize();
        HasSold = false;
    }

    protected override void InitializeImpl()
    {
        this.Hear(Main.HasAnyStation, ChangeOrders);
        foreach (var station in Main.StationsController.Stations)
        {
            station.OnCreateEntity += OnCreateEntity;
            this.AtEnd(() => station.OnCreateEntity -= OnCreateEntity);
        }
    }

    protected override void DisposeImpl()
    {
        _generateImpl.Dispose();
        PaidSums.Clear();
    }

    private void ChangeOrders()
    {
        if (!Main.HasAnyStation.Value) return;
        foreach (var order in _orders) ChangeOrder(order);
    }

    /// <summary>The first station of the level may be none that a guest can choose: theirs opens later.</summary>
    private void OnCreateEntity(StationEntity entity)
    {
        foreach (var order in _orders)
            if (order.Owner.OrderExt?.AvailableStations.Contains(entity.Container) == true) ChangeOrder(order);
    }

    /// <summary>A guest who waits for goods of a station that is not built yet orders something else.</summary>
    private void ChangeOrder(OrderData order)
    {
        if (order.Owner.OrderExt is not { } ext || order.OrderStationConfig is not { } wanted
            || ext.AvailableStations.Any(station => station.StationConfig == wanted && station.EntitiesCount > 0)) return;
        GenerateOrderTarget(order, ext.AvailableStations);
        if (order.State is >= OrderState.FinishTake and < OrderState.Finish) order.Owner.ShowVisualOrder();
    }

    /// <summary>The order that somebody who came together with the guest still waits for.</summary>
    private OrderData? FindOrderBeside(CustomerImpl customer, IReadOnlyList<CustomerImpl>? company) => _orders.Find(
        order => order is { OrderStationConfig: not null, Count.Value: > 0 }
            && (company?.Contains(order.Owner) ?? order.Owner.Character.Container == customer.Character.Container));

    private void OnStateChanged(OrderData order, OrderState state)
    {
        if (state != OrderState.Finish) return;
        HasSold = true;
        order.Owner.CompleteOrder();
        DisposeOrder(order);
        OnOrderComplete?.Invoke(order);
    }
}
