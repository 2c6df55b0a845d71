namespace Farmstead.Engine;

/// <summary>An area of the level that can be tapped and entered. It moves with its object.</summary>
public sealed class BoxCollider : Component
{
    /// <summary>Width and height in the object's own space.</summary>
    [Authored] public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>From the object to the middle of the box.</summary>
    [Authored] public Vector2 Offset { get; set; }

    /// <summary>Reports who enters and leaves it.</summary>
    [Authored] public bool IsTrigger { get; private set; }

    /// <summary>The upright box in the world around the collider.</summary>
    public Area WorldBounds
    {
        get
        {
            var toWorld = Transform.LocalToWorld;
            Vector2 min = new(float.MaxValue), max = new(float.MinValue);
            for (var corner = 0; corner < 4; corner++)
            {
                var side = new Vector2((corner & 1) - 0.5f, (corner >> 1) - 0.5f);
                var point = Vector3.Transform(new Vector3(Offset + Size * side, 0), toWorld);
                min = Vector2.Min(min, new Vector2(point.X, point.Y));
                max = Vector2.Max(max, new Vector2(point.X, point.Y));
            }
            return Area.Between(min, max);
        }
    }

    /// <summary>Whom the trigger holds at the moment.</summary>
    internal List<BoxCollider> Inside { get; } = [];

    public bool Contains(Vector2 worldPoint)
    {
        var point = Transform.PointToLocal(new Vector3(worldPoint, Transform.Position.Z));
        return new Area(Offset - Size / 2, Size).Contains(new Vector2(point.X, point.Y));
    }

    protected internal override void OnEnabled() => Colliders.Add(this);

    protected internal override void OnDisabled() => Colliders.Remove(this);
}

/// <summary>Hears who enters and leaves a trigger on its own object, also while it is switched off.</summary>
public interface ITriggerListener
{
    void OnTriggerEntered(BoxCollider other);

    void OnTriggerLeft(BoxCollider other);
}
