using Farmstead.Ui;

namespace Farmstead.Core;

/// <summary>Tells the size and shape of the screen, and what of the interface lies under a point of it.</summary>
public static class ScreenUtils
{
    public static Vector2 ScreenSize => Screen.Size;

    /// <summary>The screen's longer side divided by its shorter one.</summary>
    public static float AspectRatio => Math.Max(ScreenSize.X, ScreenSize.Y) / Math.Min(ScreenSize.X, ScreenSize.Y);

    /// <summary>The area where nothing of the machine covers the screen.</summary>
    public static Area SafeArea => ScreensManager.IsCreated ? ScreensManager.Instance.SafeArea(ScreenSize) : Screen.SafeArea;

    /// <summary>Whether a press at this point of the screen is for the interface, and not for the level behind it.</summary>
    public static bool IsPointerOverUIObject(Vector2 pointerPos) => PointerHits.IsOverInterface(pointerPos, out _);

    /// <summary>Whether the interface keeps a press at the point from the level, and what does.</summary>
    public static bool IsPointerOverUIObject(Vector2 pointerPos, out PointerHit topObject) =>
        PointerHits.IsOverInterface(pointerPos, out topObject);

    /// <summary>Whether the pointer is on an object of the interface, or on anything below it, covered or not.</summary>
    public static bool IsPointerOverRoot(PointerRecord eventData, SceneObject root)
    {
        var hits = new List<PointerHit>();
        PointerHits.FindAll(eventData.Position, hits);
        return hits.Exists(hit => hit.Object is { } found && (found == root || found.IsBelow(root)));
    }
}
