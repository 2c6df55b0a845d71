namespace Farmstead.Ui;

/// <summary>
/// Keeps the second of two quick presses from what the first one brought under the finger, such as a stall behind a window that
/// closed. The same thing may be pressed as quickly as one likes.
/// </summary>
public static class DoublePress
{
    /// <summary>Seconds in which the second press must follow.</summary>
    private const double Pause = 0.24;

    /// <summary>How far apart both presses of a double press may be, in units of the screen.</summary>
    private const float Distance = 50;

    private static readonly PerHost<Last> State = new();

    /// <summary>Whether a press that begins now is meant for the thing that it meets. To be asked once for each press.</summary>
    public static bool IsMeantFor(object thing, Vector2 point)
    {
        var last = State.Value;
        var isSecond = Clock.UnscaledTime - Math.Max(Input.LastPressed, last.ChangeTime) < Pause && IsNear(point);
        var isMeant = !isSecond || thing == last.Thing;
        last.IsInRow = GoesOn(Input.LastPressed, point);
        (last.Thing, last.Point) = (thing, point);
        return isMeant;
    }

    /// <summary>Whether the last press followed another one at the same place, as of somebody who presses on.</summary>
    public static bool IsInRow => State.Value.IsInRow;

    /// <summary>Whether the last press and one at that time and place belong to the same row.</summary>
    public static bool GoesOn(double time, Vector2 place) => Clock.UnscaledTime - time < RestingButtons.Row && IsNear(place);

    /// <summary>Whether the press before this one was at the same place.</summary>
    public static bool IsNear(Vector2 point) => Vector2.Distance(point, State.Value.Point) < Distance;

    /// <summary>
    /// Says that the thing that was pressed last does something else from now on: a second press is not meant for that.
    /// </summary>
    /// <param name="seconds">How long the change takes.</param>
    public static void ChangeThing(double seconds = 0) =>
        (State.Value.Thing, State.Value.ChangeTime) = (null, Clock.UnscaledTime + seconds);

    private sealed class Last
    {
        public object? Thing { get; set; }

        public Vector2 Point { get; set; }

        public bool IsInRow { get; set; }

        public double ChangeTime { get; set; } = double.NegativeInfinity;
    }
}
