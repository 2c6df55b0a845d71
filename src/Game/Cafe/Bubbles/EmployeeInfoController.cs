namespace Farmstead.Cafe;

/// <summary>Shows in a bubble what a cook or waiter carries.</summary>
public sealed class EmployeeInfoController : CharacterInfoImpl
{
    /// <summary>
    /// The bubble with the item that is carried and what it brings; left out, the item in the hand says enough.
    /// </summary>
    [Authored] private EmployeeOrderView? _orderViewPrefab;

    /// <summary>The point where the carried item appears.</summary>
    [Authored] private Transform? _orderViewPoint;

    public void ShowOrder(CookOrderData order)
    {
        if (_orderViewPrefab is null) return;
        var view = Controller.ShowInfo(_orderViewPrefab);
        if (_orderViewPoint is not null) view.Transform.LocalPosition = _orderViewPoint.LocalPosition;
        view.Initialize(order);
    }

    public void HideOrder() => Controller.HideCurrentInfo(false, null);
}
