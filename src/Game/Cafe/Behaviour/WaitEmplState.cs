using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Is free for work, and meanwhile stands where nobody is in the way of anybody.</summary>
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
        _stay -= deltaTime;
        if (_stay > 0 || Character.MovingController.IsMoving.Value) return;
        _stay = StayBeforeReturn;
        if (FindPlace() is { } place) Character.MovingController.SetMove(place);
    }

    public override void StateExit()
    {
        base.StateExit();
        Character.MovingController.FinishMoving();
        Employee!.SwitchWait(false);
    }

    /// <summary>Its own place, or the nearest one of a colleague as long as somebody works there. None if it can stay.</summary>
    private Vector3? FindPlace()
    {
        var mover = Character.MovingController;
        var here = mover.CurrentPosition;
        if (Employee!.RestPoint is not { } own) return null;
        // So it is nearly always.
        if (VectorUtills.IsEquals(here, own) && mover.HasRoomAt(own)) return null;
        var isWaitingPlace = false;
        Vector3? nearest = null;
        // Some of many look around in nearly every frame: a foreach over the level's lists would allocate.
        var employees = Character.Level!.Employees;
        for (var kind = 0; kind < employees.Count; kind++)
            for (var i = 0; i < employees[kind].SpawnPoints.Count; i++)
            {
                var place = employees[kind].SpawnPoints[i].Position;
                isWaitingPlace |= VectorUtills.IsEquals(here, place);
                var isNearer = nearest is not { } best || Vector3.DistanceSquared(here, place) < Vector3.DistanceSquared(here, best);
                if (isNearer && mover.HasRoomAt(place)) nearest = place;
            }
        if (isWaitingPlace && mover.HasRoomAt(here)) return null;
        return mover.HasRoomAt(own) ? own : nearest;
    }
}
