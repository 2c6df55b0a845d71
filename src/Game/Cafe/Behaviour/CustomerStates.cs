using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>A guest goes to its place at the counter and is then ready to order.</summary>
public sealed class MoveToCounterForOrderStateLink : CharacterStateLink<MoveToCounterForOrderState>;

public class MoveToCounterForOrderState : MoveToCounterGetCharStateBase
{
    private CustomerCounterPoint? _destination;

    protected CustomerImpl? Customer { get; private set; }

    protected virtual OrderState NextState => OrderState.AwaitToTake;

    protected override CustomerCounterPoint? GetCurrentPoint => Customer?.Point;

    public override void UpdateState(float deltaTime)
    {
        if (Customer!.Point != _destination) ChangeDestination();
        if (_destination is not null) base.UpdateState(deltaTime);
    }

    protected override void StartMoving(CustomerCounterPoint point)
    {
        _destination = point;
        base.StartMoving(point);
    }

    protected override void CreateImpl() => Customer = Character.Impl as CustomerImpl;

    protected override void FinishMoving()
    {
        base.FinishMoving();
        Customer!.RotateForPoint();
        if (Customer.OrderExt?.OrderData.Value is { } order) order.State = NextState;
    }

    /// <summary>
    /// Gives the guest another place. One who has left the place to somebody else waits on the way until there is one.
    /// </summary>
    private void ChangeDestination()
    {
        _destination = null;
        if (Customer!.Point is { } point) StartMoving(point);
        else Character.MovingController.Stop();
    }
}

/// <summary>The guest stands at the counter until somebody writes down the order.</summary>
public sealed class WaitServeCustomerStateLink : CharacterStateLink<WaitServeCustomerState>;

public sealed class WaitServeCustomerState : CustomerStateBase
{
    public override bool CanEntry =>
        Customer?.OrderExt?.OrderData.Value is { State: OrderState.AwaitToTake or OrderState.TakingOrder };

    public override void StateEntry()
    {
        base.StateEntry();
        CanExit = true;
    }
}

/// <summary>The guest stands at the counter until everything that they have ordered is there.</summary>
public class WaitOrderCustomerStateLink : CharacterStateLink<WaitOrderCustomerState>;

public class WaitOrderCustomerState : CustomerStateBase
{
    public override bool CanEntry => Customer?.OrderExt?.OrderData.Value is { IsAwaitState: true };

    public override void StateEntry()
    {
        base.StateEntry();
        CanExit = true;
    }
}

/// <summary>A guest waits for an order, and shows from time to time that it takes too long.</summary>
public sealed class WaitOrderDefaultCustomerStateLink : WaitOrderCustomerStateLink
{
    public override CharacterStateBase Implementation => new WaitOrderDefaultCustomerState();
}

public sealed class WaitOrderDefaultCustomerState : WaitOrderCustomerState
{
    private DefaultCustomerImpl? _defaultImpl;
    private CharacterReactionConfig? _angryReaction;
    private float _angryTimer;

    public override void StateEntry()
    {
        base.StateEntry();
        _angryReaction = _defaultImpl?.AngryReaction;
        _angryTimer = _angryReaction?.StartDelay.RandomValue ?? -1;
    }

    public override void UpdateState(float deltaTime)
    {
        if (_angryTimer <= 0 || CommonTutorialManager.Instance.IsPlayerHeld) return;
        _angryTimer -= deltaTime;
        if (_angryTimer > 0) return;
        _defaultImpl!.CustomerInfo?.ShowReaction(_angryReaction!);
        Character.AnimatorController.Grumble();
        _angryTimer = _angryReaction!.Delay.RandomValue;
    }

    protected override void CreateImpl()
    {
        base.CreateImpl();
        _defaultImpl = Character.Impl as DefaultCustomerImpl;
    }
}

/// <summary>The guest has everything and jumps for joy.</summary>
public sealed class CheerCustomerStateLink : CharacterStateLink<CheerCustomerState>
{
    /// <summary>How long the guest cheers, in seconds: as long as the gesture.</summary>
    [Authored] public float Duration { get; private set; } = 1.3f;
}

public sealed class CheerCustomerState : CustomerStateBase
{
    private float _timeLeft;

    public override bool CanEntry => Customer?.OrderExt is not { HasOrder: true };

    public override void StateEntry()
    {
        base.StateEntry();
        _timeLeft = ((CheerCustomerStateLink)Link).Duration;
        Character.SwitchHand(isHolding: false);
        Character.AnimatorController.Cheer();
    }

    public override void UpdateState(float deltaTime)
    {
        _timeLeft -= deltaTime;
        CanExit = _timeLeft <= 0;
    }

    public override void StateExit() => Character.SwitchHand(isHolding: true);
}

/// <summary>The guest has nothing left to wait for and walks out.</summary>
public sealed class GoOutCustomerStateLink : CharacterStateLink<GoOutCustomerState>;

public sealed class GoOutCustomerState : MoveCharacterStateBase
{
    /// <summary>How far from the exit guests are hidden already: no mood stays behind above what hides them.</summary>
    private const float Hidden = 2;

    private CustomerImpl? _customer;
    private Vector3 _exit;

    public override bool CanEntry => _customer?.OrderExt is not { HasOrder: true };

    public override void StateEntry()
    {
        base.StateEntry();
        var here = Character.CenterPoint.Position;
        _exit = (Character.Container as CustomerContainer)?.FindExit(here)?.Position ?? here;
        MoveTo(_exit);
    }

    public override void UpdateState(float deltaTime)
    {
        base.UpdateState(deltaTime);
        if (Vector3.Distance(Character.CenterPoint.Position, _exit) < Hidden)
            (_customer as DefaultCustomerImpl)?.CustomerInfo?.EndReaction();
    }

    protected override void CreateImpl() => _customer = Character.Impl as CustomerImpl;
}

/// <summary>The guest sits in a car and leaves with it.</summary>
public sealed class GoOutCarCustomerStateLink : CharacterStateLink<GoOutCarCustomerState>;

public sealed class GoOutCarCustomerState : CustomerStateBase
{
    public override bool CanEntry => Customer?.OrderExt is not { HasOrder: true };
}
