namespace Farmstead.Engine;

/// <summary>
/// Position, rotation and scale of an object, relative to its parent and in the world. A new value shows at once everywhere.
/// </summary>
public class Transform : Component
{
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _localToWorld;
    private float _unitSize = 1;
    private float _emphasis = 1;
    private bool _worldIsStale = true;

    /// <summary>An object's position and rotation in the world and its local scale, as re-parenting keeps them.</summary>
    internal (Vector3 Position, Quaternion Rotation, Vector3 Scale) WorldPose
    {
        get => (Position, Rotation, WorldScale);
        set
        {
            var above = (Parent?.WorldScale ?? Vector3.One) * _unitSize;
            _localScale = new Vector3(
                Share(value.Scale.X, above.X), Share(value.Scale.Y, above.Y), Share(value.Scale.Z, above.Z));
            Rotation = value.Rotation;
            Position = value.Position;
            static float Share(float whole, float part) => part == 0 ? whole : whole / part;
        }
    }

    /// <summary>
    /// Units of the parent's space for one of the object's own units, before the scale: a canvas in the level is measured in
    /// screen units.
    /// </summary>
    internal float UnitSize
    {
        get => _unitSize;
        set
        {
            if (_unitSize == value) return;
            _unitSize = value;
            Invalidate();
        }
    }

    public Transform? Parent => Object.Parent?.Transform;

    public virtual Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (_localPosition == value) return;
            _localPosition = value;
            Invalidate();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value) return;
            _localRotation = value;
            Invalidate();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value) return;
            _localScale = value;
            Invalidate();
        }
    }

    /// <summary>
    /// Makes the object look larger or smaller on top of its scale, which other code may animate at the same time. It grows from
    /// the middle of what it covers, wherever it is fixed.
    /// </summary>
    public float Emphasis
    {
        get => _emphasis;
        set
        {
            if (_emphasis == value) return;
            _emphasis = value;
            Invalidate();
        }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent is { } parent ? parent.PointToLocal(value) : value;
    }

    public Quaternion Rotation
    {
        get => Parent is { } parent ? Quaternion.Normalize(parent.Rotation * _localRotation) : _localRotation;
        set => LocalRotation = Parent is { } parent ? Quaternion.Normalize(Quaternion.Inverse(parent.Rotation) * value) : value;
    }

    /// <summary>The scale along the object's own axes, all parents counted in.</summary>
    public Vector3 WorldScale => (Parent?.WorldScale ?? Vector3.One) * _localScale * _unitSize;

    /// <summary>The object's degrees about x, y and z, read back in 0 to 360.</summary>
    public Vector3 LocalAngles
    {
        get => Angles.FromRotation(_localRotation);
        set => LocalRotation = Angles.ToRotation(value);
    }

    public Vector3 WorldAngles
    {
        get => Angles.FromRotation(Rotation);
        set => Rotation = Angles.ToRotation(value);
    }

    public Matrix4x4 LocalToWorld
    {
        get
        {
            if (!_worldIsStale) return _localToWorld;
            var local = Matrix4x4.CreateScale(_localScale * _unitSize) * Matrix4x4.CreateFromQuaternion(_localRotation);
            if (_emphasis != 1) local = Matrix4x4.CreateScale(_emphasis, new Vector3(Middle, 0)) * local;
            local.Translation += LocalPosition;
            _localToWorld = Parent is { } parent ? local * parent.LocalToWorld : local;
            _worldIsStale = false;
            return _localToWorld;
        }
    }

    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var inverse) ? inverse : default;

    public Vector3 PointToWorld(Vector3 point) => Vector3.Transform(point, LocalToWorld);

    public Vector3 PointToLocal(Vector3 point) => Vector3.Transform(point, WorldToLocal);

    /// <summary>Turns the object by degrees about each axis, in the object's own axes or the world's.</summary>
    public void Turn(Vector3 degrees, bool inWorld = false)
    {
        var turn = Angles.ToRotation(degrees);
        if (inWorld) Rotation = turn * Rotation;
        else LocalRotation *= turn;
    }

    /// <summary>Puts a copy of an object where its template lies, with the same turn and size.</summary>
    internal virtual void CopyPlaceFrom(Transform source)
    {
        _localPosition = source._localPosition;
        _localRotation = source._localRotation;
        _localScale = source._localScale;
        _worldIsStale = true;
    }

    internal virtual void ParentChanged() => Invalidate();

    /// <summary>The middle of what the object covers, in its own space.</summary>
    private protected virtual Vector2 Middle => Vector2.Zero;

    /// <summary>Called on child objects when the parent's rectangle has another size.</summary>
    internal virtual void ParentResized() { }

    private protected void Invalidate()
    {
        if (_worldIsStale) return;
        _worldIsStale = true;
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++) children[i].Transform.Invalidate();
    }
}
