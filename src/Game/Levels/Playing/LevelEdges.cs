namespace Farmstead.Levels;

/// <summary>The sides of the screen, seen from a level, which is as wide.</summary>
public static class LevelEdges
{
    /// <summary>The nearest place at which something is wholly seen.</summary>
    /// <param name="halfWidth">How far it reaches to each side.</param>
    public static Vector3 KeepSeen(Vector3 place, float halfWidth)
    {
        var edge = Screen.Size.X / 2 / ScreenMetrics.UnitsPerLevelUnit - halfWidth;
        return place with { X = Math.Clamp(place.X, -edge, edge) };
    }
}
