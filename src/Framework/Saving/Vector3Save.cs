namespace Farmstead.Saving;

/// <summary>A position, with x, y and z, as it is written into saves.</summary>
#pragma warning disable CA1708, IDE1006 // the names of its members are those in what players have saved
public record struct Vector3Save(float x, float y, float z)
#pragma warning restore CA1708, IDE1006
{
    public Vector3Save(Vector3 position) : this(position.X, position.Y, position.Z) { }

    public readonly Vector3 ToVector3() => new(x, y, z);
}
