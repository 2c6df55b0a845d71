using Farmstead.Economy;

namespace Farmstead.Cafe;

/// <summary>Finds places where somebody of the staff can stand without standing in a colleague.</summary>
public static class StaffRoom
{
    /// <summary>
    /// Two members of the staff who stand closer to each other than this, sideways and in depth, overlap in the picture.
    /// </summary>
    private static readonly Vector2 Room = new(0.75f, 0.8f);

    /// <summary>Whether two figures who stand at these places overlap in the picture.</summary>
    public static bool IsTooClose(Vector3 one, Vector3 other) =>
        MathF.Abs(one.X - other.X) < Room.X && MathF.Abs(one.Y - other.Y) < Room.Y;

    /// <summary>
    /// Whether a figure could stand at this place without standing in one of the staff, wherever they are going.
    /// </summary>
    public static bool HasRoomAt(this CharacterMovingController mover, Vector3 place)
    {
        // Whether there is room is asked all the time, by each of the staff: a foreach over the level's lists would allocate.
        var employees = mover.Character.Level!.Employees;
        for (var kind = 0; kind < employees.Count; kind++)
            for (var i = 0; i < employees[kind].Count; i++)
            {
                var other = employees[kind][i];
                if (other != mover.Character && IsTooClose(other.MovingController.Destination, place)) return false;
            }
        return true;
    }

    /// <summary>
    /// Finds a place where the figure has room: the given one, which others may use at the same time, or one right beside it.
    /// </summary>
    public static Vector3 FindRoomBeside(this CharacterMovingController mover, Vector3 place)
    {
        if (mover.HasRoomAt(place)) return place;
        var step = new Vector3(Room.X, 0, 0);
        return mover.HasRoomAt(place + step) ? place + step : mover.HasRoomAt(place - step) ? place - step : place + mover.Aside;
    }

    /// <summary>Whether the figure would stand in a cook's place at one of the stations that are open.</summary>
    public static bool IsAtWorkplace(this CharacterMovingController mover, Vector3 place)
    {
        var stations = mover.Character.Level!.StationsController.Stations;
        for (var i = 0; i < stations.Count; i++)
            for (var point = 0; stations[i].State != StationState.Foundation && point < stations[i].Points.Count; point++)
                if (IsTooClose(stations[i].Points[point].CookPoint.Position, place)) return true;
        return false;
    }
}
