namespace Farmstead.Cafe;

/// <summary>A guest writes down its own order.</summary>
public sealed class TakeOrderSelfServeCustomerStateLink : CharacterStateLink<TakeOrderSelfServeCustomerState>;

public sealed class TakeOrderSelfServeCustomerState : TakeOrderServeStateBase
{
    public override void StateEntry()
    {
        base.StateEntry();
        ServeExt.StartServe((CustomerImpl)Character.Impl);
    }
}

/// <summary>A guest begins with the next item of its order.</summary>
public sealed class StartCookSelfServeCustomerStateLink : CharacterStateLink<StartCookSelfServeCustomerState>;

/// <summary>One step of a guest who cooks for itself; it takes no time.</summary>
public abstract class SelfServeStepStateBase : CharacterStateBase
{
    protected CookCharacterExtension? CookExt { get; private set; }

    protected CookOrderData Cooked => CookExt!.OrderData!;

    public sealed override void StateEntry()
    {
        base.StateEntry();
        Step();
        CanExit = true;
    }

    protected override void CreateImpl() => CookExt = Character.Exts.GetExt<CookCharacterExtension>();

    protected abstract void Step();
}

public sealed class StartCookSelfServeCustomerState : SelfServeStepStateBase
{
    public override bool CanEntry => Cooked.SourceOrder.Count.Value > 0;

    protected override void Step()
    {
        Cooked.SourceOrder.StartCook();
        Cooked.OrderState = CookOrderState.Cooking;
    }
}

/// <summary>A guest cooks at its own place, which it keeps until everything is done.</summary>
public sealed class SelfServeCookCharacterStateLink : CharacterStateLink<SelfServeCookCharacterState>;

public sealed class SelfServeCookCharacterState : CookCharacterStateBase;

/// <summary>A guest pays for one item that it has made.</summary>
public sealed class CompleteOrderSelfServiceCustomerStateLink : CharacterStateLink<CompleteOrderSelfServiceCustomerState>;

public sealed class CompleteOrderSelfServiceCustomerState : SelfServeStepStateBase
{
    public override bool CanEntry => Cooked.OrderState == CookOrderState.TransitionToCollect;

    protected override void Step() => Cooked.Collect();
}

/// <summary>A state in which a guest who serves themselves has made everything that they wanted.</summary>
public sealed class FinishOrderSelfServiceCustomerStateLink : CharacterStateLink<FinishOrderSelfServiceCustomerState>;

public sealed class FinishOrderSelfServiceCustomerState : SelfServeStepStateBase
{
    public override bool CanEntry => Cooked.SourceOrder.Count.Value < 1;

    protected override void Step() => CookExt!.SetOrder(null);
}
