namespace Farmstead.Engine;

/// <summary>An area of the level that can be tapped and entered. It moves with its object.</summary>
public sealed class BoxCollider : Component
{
    /// <summary>Width and height of the collider in the object's own space.</summary>
    [Authored(Least = 0.01)] public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>How far the middle of the collider's box lies from the object.</summary>
    [Authored] public Vector2 Offset { get; set; }

    /// <summary>Whether the collider reports who enters and leaves it.</summary>
    [Authored] public bool IsTrigger { get; private set; }

    /// <summary>The upright box in the level that just holds this collider, however that is turned.</summary>
    public Area WorldBounds => Bounds.Transform(Transform.LocalToWorld);

    /// <summary>The colliders that are inside the trigger at the moment.</summary>
    internal List<BoxCollider> Inside { get; } = [];

    private Area Bounds => new(Offset - Size / 2, Size);

    public bool Contains(Vector2 worldPoint)
    {
        var point = Transform.PointToLocal(new Vector3(worldPoint, Transform.Position.Z));
        return Bounds.Contains(new Vector2(point.X, point.Y));
    }

    protected internal override void OnEnabled() => Colliders.Add(this);

    protected internal override void OnDisabled() => Colliders.Remove(this);
}

/// <summary>Hears who enters and leaves a trigger on its own object, also while the listener is switched off.</summary>
public interface ITriggerListener
{
    void OnTriggerEntered(BoxCollider other);

    void OnTriggerLeft(BoxCollider other);
}
