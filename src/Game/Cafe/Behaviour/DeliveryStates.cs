/*
 * Brings a made item to the guest, either directly or by way of the kitchen counter, where one
 * employee puts it down and another picks it up. Responsibility moves with the item: whoever hands
 * it over clears the order in the cook extension, and whoever fetches it sets it there. The
 * handover happens on arrival, in FinishMoving, while StateEntry only starts the walk.
 */
namespace Farmstead.Cafe;

/// <summary>An employee carries an item to the guest who ordered it, and is paid.</summary>
public sealed class ReturnToCustomerWithOrderEmplStateLink : CharacterStateLink<ReturnToCustomerWithOrderEmplState>;

/// <summary>An employee carries something to the counter.</summary>
public abstract class EmployeeMoveToCounterStateBase : MoveToCounterPutCharStateBase
{
    protected EmployeeImpl? Employee { get; private set; }

    public override void StateEntry()
    {
        base.StateEntry();
        Employee!.ShowCarried();
    }

    protected override void CreateImpl() => Employee = Character.Impl as EmployeeImpl;

    protected override void FinishMoving()
    {
        base.FinishMoving();
        Employee!.HideCarried();
    }
}

public sealed class ReturnToCustomerWithOrderEmplState : EmployeeMoveToCounterStateBase
{
    /// <summary>
    /// Null at any step, be it no employee, no order or a guest without a place, keeps the state
    /// from being entered.
    /// </summary>
    protected override CustomerCounterPoint? GetCurrentPoint => Employee?.OrderData?.SourceOrder.Owner.Point;

    protected override void StartMoving(CustomerCounterPoint point)
    {
        base.StartMoving(point);
        Character.MovingController.TryApplySpeedBoost();
    }

    protected override void FinishMoving()
    {
        base.FinishMoving();
        Character.MovingController.DisableSpeedBoost();
        // The order is collected while the employee still has it; only then is the employee freed
        // of it.
        Employee!.OrderData!.Collect();
        Employee.CookExtension!.SetOrder(null);
    }
}

/// <summary>An employee puts an item on the kitchen counter, for somebody else to fetch.</summary>
public sealed class PutOrderToKitchenCounterStateLink : CharacterStateLink<PutOrderToKitchenCounterState>;

public sealed class PutOrderToKitchenCounterState : MoveCharacterStateBase
{
    private EmployeeImpl? _employee;
    private KitchenCharacterExt? _kitchenExt;
    private KitchenCounterPoint? _point;

    public override void StateEntry()
    {
        base.StateEntry();
        _employee!.ShowCarried();
        _point = _kitchenExt!.KitchenCounter!.GetAnyPoint(Character.CenterPoint.Position);
        // Counts the employees on their way to this point: with two walking it is 2, and 1 once
        // the first arrives. Each increase relies on the decrease in FinishMoving.
        _point.TargetingCounter++;
        // The goal is free room beside the point, not the point itself.
        MoveTo(Character.MovingController.FindRoomBeside(_point.PutPoint.Position));
        Character.MovingController.TryApplySpeedBoost();
    }

    protected override void CreateImpl()
    {
        _kitchenExt = Character.Exts.GetExt<KitchenCharacterExt>();
        _employee = Character.Impl as EmployeeImpl;
    }

    protected override void FinishMoving()
    {
        base.FinishMoving();
        Character.MovingController.DisableSpeedBoost();
        _point!.TargetingCounter--;
        // The order must be on the counter before the employee lets go of it, as it is read from
        // the employee here.
        _point.PlaceOrder(_employee!.OrderData!);
        _employee.CookExtension!.SetOrder(null);
        _employee.HideCarried();
    }
}

/// <summary>An employee fetches an item from the kitchen counter.</summary>
public sealed class GetOrderFromKitchenStateLink : CharacterStateLink<GetOrderFromKitchenState>;

public sealed class GetOrderFromKitchenState : MoveCharacterStateBase
{
    private KitchenCharacterExt? _kitchenExt;
    private CookCharacterExtension? _cookExt;

    public override bool CanEntry => _kitchenExt?.OrderData is not null;

    public override void StateEntry()
    {
        base.StateEntry();
        MoveTo(Character.MovingController.FindRoomBeside(_kitchenExt!.KitchenPoint!.GetPoint.Position));
        Character.MovingController.TryApplySpeedBoost();
    }

    public override void StateExit()
    {
        base.StateExit();
        // Forgets the fetched order, which the entry check looks for, after FinishMoving has used
        // it.
        _kitchenExt!.Clear();
    }

    protected override void CreateImpl()
    {
        _kitchenExt = Character.Exts.GetExt<KitchenCharacterExt>();
        _cookExt = Character.Exts.GetExt<CookCharacterExtension>();
    }

    protected override void FinishMoving()
    {
        base.FinishMoving();
        Character.MovingController.DisableSpeedBoost();
        var fetched = _kitchenExt!.OrderData!;
        _kitchenExt.KitchenPoint!.TakeOrder(fetched);
        _cookExt!.SetOrder(fetched.Order);
        // This is neither AwaitCook nor Cooking, so the new carrier cannot enter the states that
        // walk to a station or cook, and the item is not made twice.
        fetched.Order.OrderState = CookOrderState.TransitionToCollect;
    }
}
