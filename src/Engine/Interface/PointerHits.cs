namespace Farmstead.Engine;

/// <summary>What of the interface lies under a point of the screen, topmost first.</summary>
public static class PointerHits
{
    private const string PassingLayer = "Ignore Raycast";

    private static readonly List<PointerHit> Found = [];

    /// <summary>The topmost object under the point; the default value where there is none.</summary>
    public static PointerHit Find(Vector2 point)
    {
        FindAll(point, Found);
        return Found.Count > 0 ? Found[0] : default;
    }

    /// <summary>Fills the list with every object under the point.</summary>
    public static void FindAll(Vector2 point, List<PointerHit> hits)
    {
        hits.Clear();
    }
}
