using Farmstead.Core;

namespace Farmstead.Cameras;

/// <summary>Marks a zone of the level, such as one where things may lie.</summary>
public sealed class BoundsContainer : Component
{
    /// <summary>The directions in which this zone of the level has limits.</summary>
    [Authored] public VectorAxis Axis { get; private set; } = VectorAxis.All;

    /// <summary>The zone of the level as a rectangle, measured in the space of the object that it hangs on.</summary>
    [Authored] private Area _bounds;

    /// <summary>The object in whose space the level's zone is measured; left out, the component's own.</summary>
    [Authored] private Transform? _rootTransform;

    public Area LocalBounds => _bounds;

    public Transform RootTransform => _rootTransform ??= Transform;

    /// <summary>The upright box around the level's zone in the world.</summary>
    public Area Bounds => _bounds.LocalToWorldBounds(RootTransform);

    public void SetLocalBounds(Area bounds) => _bounds = bounds;
}
