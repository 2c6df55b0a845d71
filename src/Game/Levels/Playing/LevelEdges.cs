namespace Farmstead.Levels;

/// <summary>
/// Finds places in the level that no side of the window cuts off. The level is as wide as the screen, and goes on beside it.
/// </summary>
public static class LevelEdges
{
    /// <summary>How wide the buttons at each side are with their names, and how far down from the top they reach.</summary>
    private static readonly Vector2 Buttons = new(1.5f, 6.4f);

    /// <summary>The least room beside the screen in which a window can show the buttons.</summary>
    private const float RoomForButtons = 170;

    /// <summary>How far rising words reach, with their own height.</summary>
    private const float RisingWords = 2.75f;

    /// <summary>
    /// How far down the panel with the goal reaches. In a wide window it lies beside the farm: there it is the money.
    /// </summary>
    private static float Goal => Screen.IsWide ? 1.85f : 2.95f;

    /// <summary>How much of the level is seen at each side of the screen.</summary>
    public static float Beside => Screen.Beside / ScreenMetrics.UnitsPerLevelUnit;

    /// <summary>The nearest place at which a thing is wholly seen.</summary>
    /// <param name="halfWidth">How far the thing reaches to each side.</param>
    public static Vector3 KeepSeen(Vector3 place, float halfWidth)
    {
        var edge = Screen.Size.X / 2 / ScreenMetrics.UnitsPerLevelUnit + Beside - halfWidth;
        return place with { X = Math.Clamp(place.X, -edge, edge) };
    }

    /// <summary>The nearest place from which a thing can rise without going behind the panel with the goal.</summary>
    /// <param name="height">How far the thing reaches up; left out, as far as words rise.</param>
    public static Vector3 KeepBelowGoal(Vector3 place, float height = RisingWords) =>
        place with { Y = Math.Min(place.Y, Camera.Level!.ScreenToWorld(Screen.Size).Y - Goal - height) };

    /// <summary>
    /// How far the buttons reach over the level, for a thing whose top is at this height. The width changes gradually: what
    /// rises does not leap aside.
    /// </summary>
    public static float FindButtons(float top) => Screen.Beside >= RoomForButtons ? 0
        : Math.Clamp(top + 1 - (Camera.Level!.ScreenToWorld(Screen.Size).Y - Buttons.Y), 0, 1) * Buttons.X;
}
