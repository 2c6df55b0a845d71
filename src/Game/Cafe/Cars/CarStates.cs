namespace Farmstead.Cafe;

/// <summary>A car drives to where its order is taken.</summary>
public sealed class CarMoveToCounterForOrderStateLink : CharacterStateLink<CarMoveToCounterForOrderState>;

/// <summary>A car drives to one of the windows, and takes it at once: others line up behind.</summary>
public abstract class CarMoveToCounterStateBase : MoveToCounterGetCharStateBase
{
    protected CarCharacterImpl? Car { get; private set; }

    public override void StateEntry()
    {
        base.StateEntry();
        Car!.SetPoint(GetCurrentPoint);
    }

    protected override void CreateImpl() => Car = Character.Impl as CarCharacterImpl;
}

public sealed class CarMoveToCounterForOrderState : CarMoveToCounterStateBase
{
    protected override CustomerCounterPoint? GetCurrentPoint => Car?.CarContainer?.TakeOrderPoint;

    protected override void FinishMoving()
    {
        base.FinishMoving();
        if (Car!.OrderExt?.OrderData.Value is { } order) order.State = OrderState.AwaitToTake;
    }
}

/// <summary>
/// A car drives on to where it gets what was ordered. While it lines up there, the kitchen begins with its goods.
/// </summary>
public sealed class CarMoveToCounterForAwaitOrderStateLink : CharacterStateLink<CarMoveToCounterForAwaitOrderState>;

public sealed class CarMoveToCounterForAwaitOrderState : CarMoveToCounterStateBase
{
    public override bool CanEntry =>
        base.CanEntry && Car!.OrderExt?.OrderData.Value is { State: OrderState.CarAwaitMoveToPickUp }
            && Car.CarContainer!.CanDriveOn(Car);

    protected override CustomerCounterPoint? GetCurrentPoint => Car?.CarContainer?.AwaitOrderPoint;

    public override void UpdateState(float deltaTime)
    {
        base.UpdateState(deltaTime);
        if (Car!.OrderExt?.OrderData.Value is { State: OrderState.CarAwaitMoveToPickUp } && !Car.IsRolling)
            Car.FinishMoveToPickUp();
    }
}

/// <summary>A car stands where it gets its goods until everybody in it has everything.</summary>
public sealed class WaitOrderCarCustomerStateLink : WaitOrderCustomerStateLink
{
    public override CharacterStateBase Implementation => new WaitOrderCarCustomerState();
}

public sealed class WaitOrderCarCustomerState : WaitOrderCustomerState
{
    public override void StateEntry()
    {
        base.StateEntry();
        (Customer as CarCharacterImpl)?.ReachGoods();
    }
}
