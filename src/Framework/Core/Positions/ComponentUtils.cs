using Farmstead.Life;

namespace Farmstead.Core;

/// <summary>
/// Puts things of the interface over things of the level, and the other way round. The interface's world is the screen, so a
/// place there is a place on the screen.
/// </summary>
public static class ComponentUtils
{
    private static Camera? MainCamera => GameContainer.Instance.MainCamera;

    /// <summary>Where on the screen a place of the level is seen.</summary>
    public static Vector2 GetScreenPosition(Vector3 position, Camera? camera = null)
    {
        var screen = (camera ?? MainCamera)?.WorldToScreen(position) ?? position;
        return new Vector2(screen.X, screen.Y);
    }

    /// <summary>The place of the level that is seen at a point of the screen.</summary>
    public static Vector3 GetWorldPosition(Vector2 screenPosition, Camera? camera = null, float worldZ = 0) =>
        new((camera ?? MainCamera)?.ScreenToWorld(screenPosition) ?? screenPosition, worldZ);

    /// <summary>The place of the level that lies under something of the interface.</summary>
    public static Vector3 GetWorldPositionFromUi(Vector3 uiWorldPosition, Camera? worldCamera = null, float worldZ = 0) =>
        GetWorldPosition(new Vector2(uiWorldPosition.X, uiWorldPosition.Y), worldCamera, worldZ);

    /// <summary>The place of the interface that lies over a place of the level.</summary>
    public static Vector3 GetUiPositionFromWorld(Vector3 worldPosition, float uiZ = 0) =>
        new(GetScreenPosition(worldPosition), uiZ);

    /// <summary>
    /// The object's place on the screen, measured from a point that is given as a share of the screen's size.
    /// </summary>
    public static Vector2 GetScreenAnchoredPosition(Transform from, float pivotX = 0.5f, float pivotY = 0.5f) =>
        GetScreenAnchoredPosition(from.Position, pivotX, pivotY);

    public static Vector2 GetScreenAnchoredPosition(Vector3 position, float pivotX = 0.5f, float pivotY = 0.5f) =>
        new Vector2(position.X, position.Y) - Screen.Size * new Vector2(pivotX, pivotY);

    /// <summary>The upright box that a rectangle covers on the screen.</summary>
    public static Area GetRectBounds(Rectangle rectangle)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rectangle.GetWorldCorners(corners);
        var (min, max) = (corners[0], corners[0]);
        foreach (var corner in corners) (min, max) = (Vector3.Min(min, corner), Vector3.Max(max, corner));
        return Area.Between(new Vector2(min.X, min.Y), new Vector2(max.X, max.Y));
    }

    /// <summary>Anchors a child of the whole screen to a part of it.</summary>
    /// <param name="isAnchored">The part's place is counted from the middle of the screen; 0 stays at the edge even so.</param>
    public static void ApplyAnchoredRect(Rectangle rectangle, Area area, bool isAnchored = false)
    {
        if (isAnchored)
        {
            var (x, y) = (area.Min.X, area.Min.Y);
            area = area with { Min = new Vector2(x == 0 ? 0 : x + Screen.Size.X / 2, y == 0 ? 0 : y + Screen.Size.Y / 2) };
        }
        rectangle.AnchorMin = area.Min / Screen.Size;
        rectangle.AnchorMax = area.Max / Screen.Size;
    }

    /// <summary>
    /// Shifts a rectangle of the interface sideways, so that a box around its root, as wide as the root, stays in the window.
    /// </summary>
    public static void MoveFromBoundsX(Rectangle movingRect, Rectangle root, float boundsOffset = 0)
    {
        var half = root.Size.X / 2;
        var place = GetScreenAnchoredPosition(root, 0, 0).X;
        var (left, right) = (place + Screen.Beside, Screen.Size.X - place + Screen.Beside);
        var shift = left > right ? Math.Min(right - half, 0) : Math.Max(half - left, 0);
        if (shift != 0) shift += boundsOffset * MathF.Sign(shift);
        movingRect.AnchoredPosition = movingRect.AnchoredPosition with { X = shift };
    }

    /// <summary>Turns a rectangle that points up so that it points from one place to the other.</summary>
    public static void RotateDirection(Rectangle rectangle, Vector2 startPos, Vector2 endPos)
    {
        var direction = endPos - startPos;
        var angle = direction == Vector2.Zero ? 0 : MathF.Atan2(-direction.X, direction.Y) * 180 / MathF.PI;
        rectangle.LocalAngles = rectangle.LocalAngles with { Z = angle };
    }

    public static void ApplyRect(Rectangle rectangle, Area rect)
    {
        rectangle.SetSize(rect.Size);
        rectangle.AnchoredPosition = rect.Center;
    }

    /// <summary>
    /// Keeps a part of the screen that the system leaves free clear of what the game wants there. An edge that is free altogether
    /// needs no room.
    /// </summary>
    public static Area ApplyOffsets(Area rect, Vector2 screenSize, float topOffset, float bottomOffset)
    {
        if (MathUtils.IsEquals(rect.Height, screenSize.Y)) topOffset = 0;
        if (MathUtils.IsEquals(rect.Min.Y, 0)) bottomOffset = 0;
        return new Area(rect.Min.X, rect.Min.Y + bottomOffset, rect.Width, rect.Height + topOffset - bottomOffset);
    }

    public static bool IsSameWithScreen(Area rect) => IsSameWithScreen(rect, Screen.Size);

    public static bool IsSameWithScreen(Area rect, Vector2 screen) => Vector2.DistanceSquared(rect.Size, screen) < 1e-10f;

    /// <summary>What place of the level is seen at a point that is counted from the screen's middle.</summary>
    public static Vector3 GetWorldPositionFromUiAnchored(
        Vector2 position, float pivotX = 0.5f, float pivotY = 0.5f, float worldZ = 0) =>
        GetWorldPosition(position + Screen.Size * new Vector2(pivotX, pivotY), worldZ: worldZ);

    /// <summary>The middle of the screen.</summary>
    public static Vector3 GetUiCenterPosition(float uiZ = 0) => new(Screen.Size / 2, uiZ);

    /// <summary>The name without the marks that copies of objects get.</summary>
    public static string OriginalName(this EngineObject named) =>
        named.Name.Replace("(Clone)", "", StringComparison.Ordinal).Trim();

    /// <summary>The object with this name that lies least deep, the parent itself included.</summary>
    public static SceneObject? FindDeepChild(this SceneObject parent, string aName)
    {
        var left = new Queue<SceneObject>([parent]);
        while (left.TryDequeue(out var next))
        {
            if (next.Name == aName) return next;
            foreach (var child in next.Children) left.Enqueue(child);
        }
        return null;
    }

    /// <summary>
    /// The first active object with a text in its name, the top itself included; the search goes down each branch before the
    /// next one.
    /// </summary>
    public static SceneObject? FindChildRecursively(this SceneObject top, string subString)
    {
        if (top.Name.Contains(subString, StringComparison.Ordinal)) return top;
        foreach (var child in top.Children)
            if (child.ActiveInHierarchy && child.FindChildRecursively(subString) is { } found) return found;
        return null;
    }
}
