using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>A state of the staff who are free for work, and meanwhile stand where nobody is in the way of anybody.</summary>
public sealed class WaitEmplStateLink : CharacterStateLink<WaitEmplState>;

public sealed class WaitEmplState : EmployeeStateBase
{
    /// <summary>Seconds before an employee turns away: new work may come at once.</summary>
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
        _stay -= deltaTime;
        if (_stay > 0 || Character.MovingController.IsMoving.Value) return;
        _stay = StayBeforeReturn;
        if (FindPlace() is { } place) Character.MovingController.SetMove(place);
    }

    public override void StateExit()
    {
        Character.MovingController.FinishMoving();
        Employee!.SwitchWait(false);
    }

    /// <summary>
    /// The nearest waiting place of the employee or of a colleague: of those who have the same ways, as others may be in
    /// another building. None if the employee can stay.
    /// </summary>
    private Vector3? FindPlace()
    {
        var mover = Character.MovingController;
        var (here, own) = (mover.CurrentPosition, Employee!.RestPoint!.Value);
        var paths = Character.Level!.PathController;
        var ways = paths.GraphForPoint(own);
        var places = Character.Level.Employees.SelectMany(static staff => staff.SpawnPoints).Select(static point => point.Position)
            .Where(place => paths.GraphForPoint(place) == ways).Append(own);
        if (mover.HasRoomAt(here) && places.Any(place => VectorUtills.IsEquals(here, place))) return null;
        var free = places.Where(mover.HasRoomAt).ToList();
        return free.Count > 0 ? free.MinBy(place => Vector3.DistanceSquared(here, place)) : null;
    }
}
