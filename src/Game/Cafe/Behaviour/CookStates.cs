/*
 * Takes an item from waiting for a cook to being made at a station, with the order's state as the
 * switch between the steps. The walking state accepts AwaitCook and sets Cooking on arrival, which
 * is what the cooking state's entry check asks for. Cooking then lasts as long as the progress
 * display runs, and its callback ends the work and allows the exit.
 */
using Farmstead.Economy;

namespace Farmstead.Cafe;

/// <summary>The figure makes one item at a place of a station.</summary>
public abstract class CookCharacterStateBase : CharacterStateBase
{
    private readonly Action _finishCook;
    private ShowProgressCharacterExtension? _showProgressExt;

    protected CookCharacterStateBase() => _finishCook = FinishCook;

    /// <summary>
    /// A missing extension or order fails the pattern as well, so StateEntry can rely on both being
    /// there.
    /// </summary>
    public override bool CanEntry => CookExt?.OrderData is { OrderState: CookOrderState.Cooking };

    protected CookCharacterExtension? CookExt { get; private set; }

    public override void StateEntry()
    {
        base.StateEntry();
        var duration = ProfitService.Instance.CookDuration(CookExt!);
        CookExt!.OrderData!.TargetStation?.StartCook();
        Character.AnimatorController.IsCooking = true;
        _showProgressExt!.ShowProgress(duration, _finishCook);
    }

    public override void Dispose() => Character.AnimatorController.IsCooking = false;

    protected override void CreateImpl()
    {
        CookExt = Character.Exts.GetExt<CookCharacterExtension>();
        _showProgressExt = Character.Exts.GetExt<ShowProgressCharacterExtension>();
    }

    /// <summary>
    /// Runs when the progress is over. The order may be gone by then, so the station is told only
    /// if there still is one.
    /// </summary>
    private void FinishCook()
    {
        CookExt!.OrderData?.TargetStation?.FinishCook();
        CookExt.FinishCook();
        CanExit = true;
    }
}

/// <summary>The cook goes to the place where an item is to be made.</summary>
public sealed class MoveToStationCookStateLink : CharacterStateLink<MoveToStationCookState>;

public sealed class MoveToStationCookState : MoveCharacterStateBase
{
    private CookCharacterExtension? _cookExt;

    public override bool CanEntry => _cookExt?.OrderData is { OrderState: CookOrderState.AwaitCook };

    public override void StateEntry()
    {
        base.StateEntry();
        MoveTo(_cookExt!.OrderData!.TargetStation!.CookPoint);
        Character.MovingController.TryApplySpeedBoost();
    }

    protected override void CreateImpl() => _cookExt = Character.Exts.GetExt<CookCharacterExtension>();

    protected override void FinishMoving()
    {
        base.FinishMoving();
        var order = _cookExt!.OrderData!;
        Character.MovingController.Rotate(order.TargetStation!.Transform.Position);
        // Closes this state's own entry check and opens that of the cooking state.
        order.OrderState = CookOrderState.Cooking;
        Character.MovingController.DisableSpeedBoost();
    }
}

/// <summary>The cook makes the item and leaves the place to the next one.</summary>
public sealed class EmployeeCookCharacterStateLink : CharacterStateLink<EmployeeCookCharacterState>;

public sealed class EmployeeCookCharacterState : CookCharacterStateBase
{
    /// <summary>
    /// Gives up the station only on leaving, since cooking needs it until the end. A guest who
    /// cooks for itself uses the base class without this step and so keeps its station.
    /// </summary>
    public override void StateExit() => CookExt!.OrderData?.ApplyStation(null);
}
