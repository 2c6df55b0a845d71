namespace Farmstead.Core;

/// <summary>
/// Compares vectors, changes some of their components, and tells how far a point is on the way between two others.
/// </summary>
public static class VectorUtills
{
    private const float Accuracy = 0.01f;
    private const float Near = 0.001f;

    /// <summary>A shorter vector leads nowhere.</summary>
    private const float Shortest = 1e-5f;

    /// <summary>The direction of a way, with a length of 1; zero for a way that leads nowhere.</summary>
    public static Vector3 Direction(this Vector3 way) => way.Length() > Shortest ? Vector3.Normalize(way) : Vector3.Zero;

    public static Vector2 Direction(this Vector2 way) => way.Length() > Shortest ? Vector2.Normalize(way) : Vector2.Zero;

    /// <summary>Whether every component of two vectors differs by less than the accuracy.</summary>
    public static bool IsEquals(Vector3 vector1, Vector3 vector2, float accuracy = Accuracy)
    {
        var difference = Vector3.Abs(vector1 - vector2);
        return difference.X < accuracy && difference.Y < accuracy && difference.Z < accuracy;
    }

    public static bool IsEquals(Vector2 vector1, Vector2 vector2, float accuracy = Accuracy) =>
        IsEquals(new Vector3(vector1, 0), new Vector3(vector2, 0), accuracy);

    /// <summary>Keeps a vector's components on some axes and takes the others from another vector.</summary>
    public static Vector3 CorrectAxis(Vector3 vector, VectorAxis axis, Vector3 emptyValues = default) => new(
        axis.HasFlag(VectorAxis.X) ? vector.X : emptyValues.X,
        axis.HasFlag(VectorAxis.Y) ? vector.Y : emptyValues.Y,
        axis.HasFlag(VectorAxis.Z) ? vector.Z : emptyValues.Z);

    /// <summary>
    /// How much of the way from the start to the end has been covered at a point, which may lie beside the way; 0 to 1.
    /// </summary>
    public static float GetProgress(Vector3 start, Vector3 end, Vector3 current)
    {
        var way = end - start;
        return way.Length() <= 0.001f ? 1 : Math.Clamp(Vector3.Dot(current - start, way) / way.LengthSquared(), 0, 1);
    }

    public static bool IsEquals(Vector3 vector1, Vector3 vector2, VectorAxis axis, float accuracy = Accuracy) =>
        IsEquals(CorrectAxis(vector1, axis), CorrectAxis(vector2, axis), accuracy);

    public static bool IsEquals(Vector2 vector1, Vector2 vector2, VectorAxis axis, float accuracy = Accuracy) =>
        IsEquals(vector1.ToVector3(), vector2.ToVector3(), axis, accuracy);

    public static Vector3 CorrectAxis(Vector2 vector, VectorAxis axis) => CorrectAxis(vector.ToVector3(), axis);

    public static Vector3 CorrectAxis(Vector3 vector, VectorAxis axis, float emptyValue) =>
        CorrectAxis(vector, axis, new Vector3(emptyValue));

    /// <summary>The axes along which a vector has no length.</summary>
    public static VectorAxis GetAxis(Vector3 vector, float accuracy = Accuracy) =>
        (Math.Abs(vector.X) < accuracy ? VectorAxis.X : 0)
        | (Math.Abs(vector.Y) < accuracy ? VectorAxis.Y : 0)
        | (Math.Abs(vector.Z) < accuracy ? VectorAxis.Z : 0);

    public static Vector3 ToVector3(this Vector2 vector) => new(vector, 0);

    /// <summary>Turns a point of a flat map into one on the ground: x stays x, and y becomes z.</summary>
    public static Vector3 ToVector3_XZ(this Vector2 vector) => new(vector.X, 0, vector.Y);

    public static Vector2 ToVector2(this Vector3 vector) => new(vector.X, vector.Y);

    public static Vector2 SetX(this Vector2 source, float value) => source with { X = value };

    public static Vector2 SetY(this Vector2 source, float value) => source with { Y = value };

    public static Vector3 SetX(this Vector3 source, float value) => source with { X = value };

    public static Vector3 SetY(this Vector3 source, float value) => source with { Y = value };

    public static Vector3 SetZ(this Vector3 source, float value) => source with { Z = value };

    public static Vector4 SetX(this Vector4 source, float value) => source with { X = value };

    public static Vector4 SetY(this Vector4 source, float value) => source with { Y = value };

    public static Vector4 SetZ(this Vector4 source, float value) => source with { Z = value };

    public static Vector4 SetW(this Vector4 source, float value) => source with { W = value };

    public static void SetXRotation(this Transform transform, float value) =>
        transform.LocalAngles = transform.LocalAngles with { X = value };

    public static void SetYRotation(this Transform transform, float value) =>
        transform.LocalAngles = transform.LocalAngles with { Y = value };

    public static void SetZRotation(this Transform transform, float value) =>
        transform.LocalAngles = transform.LocalAngles with { Z = value };

    public static void SetXPosition(this Transform transform, float value) =>
        transform.LocalPosition = transform.LocalPosition with { X = value };

    public static void SetYPosition(this Transform transform, float value) =>
        transform.LocalPosition = transform.LocalPosition with { Y = value };

    public static void SetZPosition(this Transform transform, float value) =>
        transform.LocalPosition = transform.LocalPosition with { Z = value };

    /// <summary>Divides 1 by each component of a vector.</summary>
    public static Vector3 Invert(Vector3 vec) => Vector3.One / vec;

    /// <summary>How much of the way from a to b a value has gone, beyond the ends too.</summary>
    public static float InverseLerp(Vector3 a, Vector3 b, Vector3 value) =>
        Vector3.Dot(b - a, value - a) / (b - a).LengthSquared();

    /// <summary>The component of a vector on one axis; of several axes, the last.</summary>
    public static float GetValue(Vector3 vector, VectorAxis axis) => axis switch
    {
        VectorAxis.X => vector.X,
        VectorAxis.Y => vector.Y,
        _ => vector.Z,
    };

    /// <summary>Gives several axes of a vector the same value.</summary>
    public static Vector3 SetValue(Vector3 vector, float value, VectorAxis axis) => CorrectAxis(new Vector3(value), axis, vector);

    /// <summary>Names the cell of a grid of whole numbers in which a place lies.</summary>
    public static string Hash(Vector2 vector) => FormattableString.Invariant($"{ToHashValue(vector.X)}_{ToHashValue(vector.Y)}");

    /// <summary>Names the cell of a grid of whole numbers in which a place lies.</summary>
    public static string Hash(Vector3 vector) =>
        FormattableString.Invariant($"{ToHashValue(vector.X)}_{ToHashValue(vector.Y)}_{ToHashValue(vector.Z)}");

    public static int ToHashValue(float value) => MathUtils.RoundToInt(value, ValueRoundType.RoundUp);

    /// <summary>The volume of a box of this size.</summary>
    public static float GetCapacity(Vector3 source) => source.X * source.Y * source.Z;

    /// <summary>A random direction in a cone around the main one. It is as long as the main one times the range.</summary>
    /// <param name="angle">How wide the cone is, in degrees.</param>
    public static Vector3 RandomConeVector(Vector3 mainDirection, float range, float angle)
    {
        var (turn, share) = (Chance.Range(0, MathF.Tau), MathF.Sqrt(Chance.Value));
        var reach = MathF.Tan(angle * MathF.PI / 360) * range * share;
        var forward = Vector3.Normalize(mainDirection);
        var right = Vector3.Cross(Math.Abs(forward.Y) > 0.999f ? Vector3.UnitZ : Vector3.UnitY, forward);
        right = Vector3.Normalize(right);
        return mainDirection * range + reach * (MathF.Cos(turn) * right + MathF.Sin(turn) * Vector3.Cross(forward, right));
    }

    /// <summary>
    /// Compares two places: 0 for the same one, 1 or -1 where no axis disagrees about which is larger, and 2 where some do.
    /// </summary>
    public static int CompareTo(Vector3 first, Vector3 second)
    {
        var difference = first - second;
        var isGreater = difference.X > Near || difference.Y > Near || difference.Z > Near;
        var isLess = difference.X < -Near || difference.Y < -Near || difference.Z < -Near;
        return isGreater ? isLess ? 2 : 1 : isLess ? -1 : 0;
    }
}
