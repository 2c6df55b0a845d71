namespace Farmstead.Engine;

/// <summary>What of the interface lies under a point of the screen, topmost first.</summary>
public static class PointerHits
{
    private static readonly PerHost<List<PointerHit>> Found = new();

    /// <summary>The topmost object under the point; the default value where there is none.</summary>
    public static PointerHit Find(Vector2 point)
    {
        var found = Found.Value;
        FindAll(point, found);
        return found.Count > 0 ? found[0] : default;
    }

    /// <summary>Fills the list with every object under the point.</summary>
    public static void FindAll(Vector2 point, List<PointerHit> hits)
    {
        hits.Clear();
        if (!new Area(Vector2.Zero, Screen.Size).Contains(point)) return;
        foreach (var scene in Scenes.Loaded) Collect(scene, point, hits);
        Collect(Scenes.Survivors, point, hits);
        hits.Reverse();
    }

    /// <summary>
    /// Whether the interface keeps a tap at the point from the level. Objects on the layer "Ignore Raycast" hear of the
    /// pointer but do not count.
    /// </summary>
    public static bool IsOverInterface(Vector2 point, out SceneObject? topmost)
    {
        var found = Found.Value;
        FindAll(point, found);
        topmost = found.Find(static hit => hit.Object!.Layer != Layers.IgnoreRaycast).Object;
        return topmost is not null;
    }

    private static void Collect(Scene scene, Vector2 point, List<PointerHit> hits)
    {
        foreach (var root in scene.Roots) Collect(root, null, point, hits);
    }

    // Drawing order within one canvas: the hierarchy from the root down.
    private static void Collect(SceneObject searched, Raycaster? raycaster, Vector2 point, List<PointerHit> hits)
    {
        if (!searched.Active || searched.IsDestroyed) return;
        raycaster = searched.Get<Raycaster>() is { IsRunning: true } own ? own : raycaster;
        var local = searched.Transform.PointToLocal(new Vector3(point, 0));
        var place = new Vector2(local.X, local.Y);
        foreach (var component in searched.Components)
        {
            if (!component.IsRunning) continue;
            if (component is IPointerFilter filter && !filter.Accepts(place)) return;
            if (raycaster is not null && component is Graphic { IsPointerTarget: true } graphic && graphic.IsHit(place))
                hits.Add(new PointerHit(searched, raycaster));
        }
        foreach (var child in searched.Children) Collect(child, raycaster, point, hits);
    }
}
