namespace Farmstead.Cafe;

/// <summary>A state in which somebody writes down an order, which takes its time.</summary>
public abstract class TakeOrderServeStateBase : CharacterStateBase
{
    private readonly Action _finishTaking;
    private ShowProgressCharacterExtension? _showProgressExt;

    protected TakeOrderServeStateBase() => _finishTaking = FinishTaking;

    public override bool CanEntry => true;

    protected ServeCharacterExtension ServeExt { get; private set; } = null!;

    public override void StateEntry()
    {
        base.StateEntry();
        Character.AnimatorController.Serve();
        _showProgressExt!.ShowProgress(ServeExt.TakeOrderDuration, _finishTaking);
    }

    protected override void CreateImpl()
    {
        ServeExt = Character.Exts.GetExt<ServeCharacterExtension>()!;
        _showProgressExt = Character.Exts.GetExt<ShowProgressCharacterExtension>();
    }

    private void FinishTaking()
    {
        var customer = ServeExt.ServeCustomer;
        customer?.FinishServe();
        customer?.ShowOrder();
        ServeExt.FinishServeCustomer();
        CanExit = true;
    }
}

/// <summary>A state in which the waiter goes to a guest who wants to order.</summary>
public sealed class MoveToTakeOrderServeStateLink : CharacterStateLink<MoveToTakeOrderServeState>;

public sealed class MoveToTakeOrderServeState : MoveToCounterPutCharStateBase
{
    private ServeCharacterExtension? _serveExt;

    protected override CustomerCounterPoint? GetCurrentPoint => _serveExt?.ServeCustomer?.Point;

    protected override void CreateImpl() => _serveExt = Character.Exts.GetExt<ServeCharacterExtension>();
}

/// <summary>A state in which the waiter writes down the guest's order.</summary>
public sealed class TakeOrderServeStateLink : CharacterStateLink<EmployeeTakeOrderServeState>;

public sealed class EmployeeTakeOrderServeState : TakeOrderServeStateBase;
