using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Cafe;

/// <summary>The ability of a figure to order something.</summary>
public sealed class OrderCharacterExtension : CharacterExtension
{
    /// <summary>Whether the guest leaves with the goods in its hands.</summary>
    [Authored] private bool _hasCompletedOrderInHands;

    /// <summary>The guest wants the same as those who came with it.</summary>
    [Authored] public bool IsLikeOthers { get; private set; }

    public ChangeableValueObject<OrderData> OrderData { get; } = new();

    /// <summary>How many times as much as others the guest wants.</summary>
    [Authored] public int Appetite { get; private set; } = 1;

    /// <summary>The stations whose goods the guest can choose from.</summary>
    public List<StationContainer> AvailableStations { get; } = [];

    /// <summary>Whether a station stands that makes what the guest wants. Those who come by car do not choose among stations.</summary>
    public bool CanBeCookedFor => AvailableStations.Count == 0 || AvailableStations.Exists(static station => station.EntitiesCount > 0);

    public bool HasOrderInHands { get; set; }

    public bool HasOrder => OrderData.Value is not null;

    protected override void InitialCreateImpl() => HasOrderInHands = _hasCompletedOrderInHands;

    protected override void InitializeImpl()
    {
        this.Hear(OrderData.OnOldValueRemovedEvent, OnOrderRemoved);
        this.Follow(OrderData, OnOrderSet);
    }

    protected override void DisposeImpl()
    {
        OnOrderRemoved(OrderData.Value);
        OrderData.Value = null;
        AvailableStations.Clear();
    }

    private void OnOrderSet(OrderData? order)
    {
        if (order is not null) order.OnOrderCompleted += OnOrderCompleted;
    }

    private void OnOrderRemoved(OrderData? order)
    {
        if (order is null) return;
        order.OnOrderCompleted -= OnOrderCompleted;
        // An order that is given up must not count among those that wait.
        if (order.State != OrderState.Finish) Character.Level?.OrdersController.DisposeOrder(order);
    }

    private void OnOrderCompleted(OrderData order)
    {
        if (HasOrderInHands && HasOrder) Character.PutInHand(order.OrderStationConfig);
        OrderData.Value = null;
    }
}
