namespace Farmstead.Engine;

/// <summary>Finds what of the interface lies under a point of the screen: the drawing order from its end.</summary>
public static class PointerHits
{
    /// <summary>The topmost object of the interface under a point; the default value where there is none.</summary>
    public static PointerHit Find(Vector2 point) => Next(point, int.MaxValue, out _);

    /// <summary>
    /// Finds the topmost object of the interface that lies beneath another one at a point; the default value where there is
    /// none.
    /// </summary>
    public static PointerHit FindBelow(Drawable cover, Vector2 point)
    {
        var entries = EngineHost.Current.Drawing.Order.Entries;
        var place = entries.Length - 1;
        while (place >= 0 && entries[place].Drawable != cover) place--;
        return Next(point, place, out _);
    }

    /// <summary>Fills a list with every object of the interface under a point, topmost first.</summary>
    public static void FindAll(Vector2 point, List<PointerHit> hits)
    {
        hits.Clear();
        for (var hit = Next(point, int.MaxValue, out var index); index >= 0; hit = Next(point, index, out index)) hits.Add(hit);
    }

    /// <summary>
    /// Whether the interface keeps a tap at a point from the level. Objects on the layer "Ignore Raycast" hear of the pointer
    /// but do not count.
    /// </summary>
    public static bool IsOverInterface(Vector2 point, out PointerHit topmost)
    {
        for (topmost = Next(point, int.MaxValue, out var index); index >= 0; topmost = Next(point, index, out index))
            if (topmost.Object!.Layer != Layers.IgnoreRaycast) return true;
        return false;
    }

    /// <summary>
    /// The next object under a point, searched downwards from a place in the drawing order, and its own place; -1 when there is
    /// none.
    /// </summary>
    private static PointerHit Next(Vector2 point, int below, out int index)
    {
        var entries = EngineHost.Current.Drawing.Order.Entries;
        index = -1;
        if (!Screen.Seen.Contains(point)) return default;
        for (var i = Math.Min(below, entries.Length) - 1; i >= 0; i--)
        {
            if (entries[i].Drawable is not Graphic { IsPointerTarget: true } graphic) continue;
            var world = entries[i].ToWorld(point);
            if (!Matrix3x2.Invert(Drawable.DrawnToWorld(graphic.Transform), out var toOwn)) continue;
            if (!graphic.IsHit(Vector2.Transform(world, toOwn)) || !IsLetThrough(graphic.Object, world)) continue;
            if (entries[i].Canvas?.Get<Raycaster>() is not { IsRunning: true } raycaster) continue;
            index = i;
            return new PointerHit(graphic.Object, raycaster);
        }
        return default;
    }

    /// <summary>Whether no clip, group or hole around an object turns the pointer away at a point.</summary>
    private static bool IsLetThrough(SceneObject hit, Vector2 world)
    {
        for (var around = hit; around is not null; around = around.Parent)
        {
            for (var i = 0; i < around.Components.Count; i++)
            {
                if (around.Components[i] is not IPointerFilter filter || !around.Components[i].IsRunning) continue;
                var place = around.Transform.PointToLocal(new Vector3(world, around.Transform.Position.Z));
                if (!filter.Accepts(new Vector2(place.X, place.Y))) return false;
            }
        }
        return true;
    }
}
