namespace Farmstead.Cafe;

/// <summary>Is free for work; somebody with a place of their own goes back to it meanwhile.</summary>
public sealed class WaitEmplStateLink : CharacterStateLink<WaitEmplState>;

public sealed class WaitEmplState : EmployeeStateBase
{
    /// <summary>Whoever gets new work at once does not turn away first.</summary>
    private const float StayBeforeReturn = 0.4f;

    private float _stay;

    public override bool CanEntry => true;

    public override void StateEntry()
    {
        base.StateEntry();
        CanExit = true;
        _stay = StayBeforeReturn;
        Employee!.SwitchWait(true);
    }

    public override void UpdateState(float deltaTime)
    {
        base.UpdateState(deltaTime);
        if (_stay <= 0 || (_stay -= deltaTime) > 0 || Employee!.RestPoint is not { } place) return;
        if (Core.VectorUtills.IsEquals(place, Character.MovingController.CurrentPosition)) return;
        // Somebody else may still be at work there.
        if (Character.MovingController.HasRoomAt(place)) Character.MovingController.SetMove(place);
        else _stay = StayBeforeReturn;
    }

    public override void StateExit()
    {
        base.StateExit();
        Character.MovingController.FinishMoving();
        Employee!.SwitchWait(false);
    }
}
