using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>An item on the kitchen counter.</summary>
public sealed record KitchenOrderData(CookOrderData Order, PointOrderView? View);

/// <summary>A place of the kitchen counter where cooks put items down and others fetch them.</summary>
public sealed class KitchenCounterPoint(KitchenCounter.Point point, SceneObject? viewRoot)
{
    private readonly List<KitchenOrderData> _orders = [];

    /// <summary>Where somebody stands to fetch an item.</summary>
    public Transform GetPoint => point.WaiterPoint;

    /// <summary>Where a cook stands to put an item down.</summary>
    public Transform PutPoint => point.ChefPoint;

    /// <summary>Where items lie on the counter until somebody takes them.</summary>
    public Transform OrderPoint => point.OrderPoint;

    /// <summary>How many cooks are on the way here.</summary>
    public int TargetingCounter { get; set; }

    public IReadOnlyList<KitchenOrderData> Orders => _orders;

    public bool IsPointFree => TargetingCounter == 0 && _orders.Count == 0;

    /// <summary>
    /// The first order on the kitchen's counter that nobody is fetching, and whose guest is where it can be brought.
    /// </summary>
    public bool TryGetFreeOrder([NotNullWhen(true)] out KitchenOrderData? order) =>
        (order = _orders.Find(static o => o.Order is
            { OrderState: CookOrderState.TransitionToCollect, SourceOrder.Owner.Point: not null })) is not null;

    public void PlaceOrder(CookOrderData order)
    {
        var template = order.SourceOrder.OrderStationConfig?.PointOrderPrefab;
        var view = template is null ? null : PoolUtils.GetFromPool(template, OrderPoint.Position, Quaternion.Identity, viewRoot);
        view?.Initialize(order);
        _orders.Add(new KitchenOrderData(order, view));
    }

    public void TakeOrder(KitchenOrderData order)
    {
        _orders.Remove(order);
        if (order.View is not null) PoolUtils.ReturnObject(order.View);
    }
}
