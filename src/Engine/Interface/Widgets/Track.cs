namespace Farmstead.Engine;

/// <summary>What sliders and scrollbars share: places along a rectangle, as shares of its length.</summary>
internal static class Track
{
    /// <summary>Where the pointer is along the component's rectangle; below 0 or above 1 beyond its ends.</summary>
    public static float ShareOf(Component track, int axis, PointerRecord pointer)
    {
        var area = track.Rectangle.Area;
        return area.Size[axis] <= 0 ? 0 : (pointer.PointIn(track.Rectangle)[axis] - area.Min[axis]) / area.Size[axis];
    }

    /// <summary>Lets a part reach from one share to another; what it was larger or smaller than that, it stays.</summary>
    public static void Place(Rectangle part, int axis, float from, float to)
    {
        var (min, max, position) = (part.AnchorMin, part.AnchorMax, part.AnchoredPosition);
        if (min[axis] == max[axis] && from == to) position[axis] = 0;
        (min[axis], max[axis]) = (from, to);
        (part.AnchorMin, part.AnchorMax, part.AnchoredPosition) = (min, max, position);
    }
}
