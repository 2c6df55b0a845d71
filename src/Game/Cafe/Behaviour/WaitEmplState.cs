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
        Employee!.LookFree();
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
    /// another building, and do not rest apart. Whoever rests apart goes to the others when helpers have taken all places: theirs
    /// are free then. None if the employee can stay.
    /// </summary>
    private Vector3? FindPlace()
    {
        var mover = Character.MovingController;
        var (here, own) = (mover.CurrentPosition, Employee!.RestPoint!.Value);
        var paths = Character.Level!.PathController;
        var ways = paths.GraphForPoint(own);
        var (nearest, least) = ((Vector3?)null, float.PositiveInfinity);
        // Everybody who rests asks again and again: no list is made for that.
        var (staff, team) = (Character.Level.Employees, Character.Container as EmployeeContainer);
        for (var kind = 0; kind < staff.Count; kind++)
            if (staff[kind] == team || team is not { RestsApart: true } && !staff[kind].RestsApart) ConsiderAll(staff[kind]);
        Consider(own);
        for (var kind = 0; nearest is null && kind < staff.Count; kind++)
            if (!staff[kind].RestsApart) ConsiderAll(staff[kind]);
        // Whoever stands at such a place and has room there stays.
        return nearest is { } best && VectorUtills.IsEquals(here, best) ? null : nearest;

        void ConsiderAll(EmployeeContainer colleagues)
        {
            for (var i = 0; i < colleagues.SpawnPoints.Count; i++) Consider(colleagues.SpawnPoints[i].Position);
        }

        void Consider(Vector3 place)
        {
            var distance = Vector3.DistanceSquared(here, place);
            if (distance < least && paths.GraphForPoint(place) == ways && mover.HasRoomAt(place)) (nearest, least) = (place, distance);
        }
    }
}
