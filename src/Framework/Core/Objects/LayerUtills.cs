namespace Farmstead.Core;

/// <summary>A layer of the game's objects by its name, with the layer's number and its bit in masks.</summary>
public readonly record struct LayerInfo(string Name)
{
    public int Layer { get; } = Layers.Find(Name);

    public int LayerMask { get; } = LayerUtills.GetLayerMask(Name);
}

/// <summary>Finds layers by their names, and masks of several.</summary>
public static class LayerUtills
{
    /// <summary>How far below a thing its ground may lie, in units of the level.</summary>
    private const float MostFall = 100;

    /// <summary>How far above the ground a thing is put.</summary>
    private const float Clearance = 0.1f;

    public static int GetLayer(string layerName) => Layers.Find(layerName);

    public static string GetLayer(int layerIndex) => Layers.NameOf(layerIndex);

    /// <summary>The bits of all layers with these names; unknown ones have none.</summary>
    public static int GetLayerMask(params ReadOnlySpan<string> layerNames)
    {
        var mask = 0;
        foreach (var name in layerNames)
            if (Layers.Find(name) is >= 0 and var layer) mask |= 1 << layer;
        return mask;
    }

    public static bool Contains(int mask, int layer) => (mask & (1 << layer)) != 0;

    /// <summary>
    /// Puts a thing on what lies nearest below a point, just above it, on one of the layers; where nothing lies, it stays.
    /// </summary>
    public static void LocateToNearestLayer(Transform target, Vector3 point, int mask)
    {
        if (EngineHost.Current.Colliders.FindGround(new Vector2(point.X, point.Y + 1), MostFall, mask) is { } ground)
            target.Position = point with { Y = ground + Clearance };
    }

    /// <summary>Puts an object and all below it on a layer.</summary>
    public static void SetLayerRecursively(SceneObject target, int layerNumber)
    {
        target.Layer = layerNumber;
        foreach (var child in target.Children) SetLayerRecursively(child, layerNumber);
    }
}
