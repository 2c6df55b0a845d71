namespace Farmstead.Cafe;

/// <summary>A stage of the critic's visit to the café.</summary>
public abstract class VipCustomerStateBase : CustomerStateBase
{
    protected VipCustomerExt? Vip { get; private set; }

    protected VipDirector? Director => Character.Level?.VipDirector;

    protected override void CreateImpl()
    {
        base.CreateImpl();
        if (Customer is DefaultCustomerImpl customer && customer.TryGetExt<VipCustomerExt>(out var vip)) Vip = vip;
    }
}

/// <summary>The critic comes and goes to her place.</summary>
public sealed class VipCustomerStartStateLink : CharacterStateLink<VipCustomerStartState>;

public sealed class VipCustomerStartState : MoveCharacterStateBase
{
    public override void StateEntry()
    {
        base.StateEntry();
        MoveTo(Character.Level?.VipDirector?.MovePoint?.Position ?? Character.CenterPoint.Position);
    }
}

/// <summary>The critic waits for the player.</summary>
public sealed class VipCustomerIdleStateLink : CharacterStateLink<VipCustomerIdleState>;

public sealed class VipCustomerIdleState : VipCustomerStateBase
{
    public override bool CanEntry => true;

    public override bool CanExit => Vip is { State: IdleCharacterState.ClickedSkip or IdleCharacterState.ClickedConfirm };

    public override void StateEntry()
    {
        base.StateEntry();
        Director?.StartIdle();
    }
}

/// <summary>The player has decided about the critic's offer.</summary>
public sealed class VipCustomerResultStateLink : CharacterStateLink<VipCustomerResultState>;

public sealed class VipCustomerResultState : CharacterAwaitState
{
    public override bool CanEntry => Character.Level?.VipDirector is { IsActive.Value: false };

    public override void StateEntry()
    {
        base.StateEntry();
        Character.MovingController.Stop();
    }
}

/// <summary>The critic goes to the counter, where no waiter has to come.</summary>
public sealed class VipMoveToCounterStateLink : CharacterStateLink<VipMoveToCounterState>;

public sealed class VipMoveToCounterState : MoveToCounterForOrderState
{
    protected override OrderState NextState => OrderState.None;
}

/// <summary>The critic stands at the counter and says what she wants.</summary>
public sealed class VipCustomerStateFinishMoveToCounterLink : CharacterStateLink<VipCustomerStateFinishMoveToCounter>;

public sealed class VipCustomerStateFinishMoveToCounter : CustomerStateBase
{
    public override bool CanEntry => true;

    public override void StateEntry()
    {
        base.StateEntry();
        CanExit = true;
        Customer!.ShowOrder();
        if (Customer.OrderExt?.OrderData.Value is { } order) order.State = OrderState.AwaitTakeCook;
    }
}
