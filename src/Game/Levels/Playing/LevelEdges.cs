namespace Farmstead.Levels;

/// <summary>The sides of the screen, seen from a level, which is as wide.</summary>
public static class LevelEdges
{
    /// <summary>How wide the buttons at each side are with their names, and how far down from the top they reach.</summary>
    private static readonly Vector2 Buttons = new(1.5f, 6.4f);

    /// <summary>A window that shows so much beside the screen has the buttons there.</summary>
    private const float RoomForButtons = 170;

    /// <summary>So far below the top words begin that rise from there and stay clear of the goal.</summary>
    private const float Goal = 5.7f;

    /// <summary>The nearest place at which something is wholly seen.</summary>
    /// <param name="halfWidth">How far it reaches to each side.</param>
    public static Vector3 KeepSeen(Vector3 place, float halfWidth)
    {
        var edge = Screen.Size.X / 2 / ScreenMetrics.UnitsPerLevelUnit - halfWidth;
        return place with { X = Math.Clamp(place.X, -edge, edge) };
    }

    /// <summary>The nearest place from which words can rise without going behind the goal.</summary>
    public static Vector3 KeepBelowGoal(Vector3 place) =>
        place with { Y = Math.Min(place.Y, Camera.Level!.ScreenToWorld(Screen.Size).Y - Goal) };

    /// <summary>
    /// How much of each side the buttons take from something that reaches up to a height. It grows on the last stretch below
    /// them: what rises does not leap aside.
    /// </summary>
    public static float FindButtons(float top) => Screen.Beside >= RoomForButtons ? 0
        : Math.Clamp(top + 1 - (Camera.Level!.ScreenToWorld(Screen.Size).Y - Buttons.Y), 0, 1) * Buttons.X;
}
