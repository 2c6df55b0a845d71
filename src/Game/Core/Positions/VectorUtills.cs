namespace Farmstead.Core;

/// <summary>Compares and cuts vectors.</summary>
public static class VectorUtills
{
    private const float Accuracy = 0.01f;

    /// <summary>Every component differs by less than the accuracy.</summary>
    public static bool IsEquals(Vector3 vector1, Vector3 vector2, float accuracy = Accuracy)
    {
        var difference = Vector3.Abs(vector1 - vector2);
        return difference.X < accuracy && difference.Y < accuracy && difference.Z < accuracy;
    }

    public static bool IsEquals(Vector2 vector1, Vector2 vector2, float accuracy = Accuracy) =>
        IsEquals(new Vector3(vector1, 0), new Vector3(vector2, 0), accuracy);

    /// <summary>Keeps the components of these axes and takes the others from elsewhere.</summary>
    public static Vector3 CorrectAxis(Vector3 vector, Axes axis, Vector3 emptyValues = default) => new(
        axis.HasFlag(Axes.X) ? vector.X : emptyValues.X,
        axis.HasFlag(Axes.Y) ? vector.Y : emptyValues.Y,
        axis.HasFlag(Axes.Z) ? vector.Z : emptyValues.Z);

    /// <summary>How much of the way from start to end lies behind a point beside it, 0 to 1.</summary>
    public static float GetProgress(Vector3 start, Vector3 end, Vector3 current)
    {
        var way = end - start;
        return way.Length() <= 0.001f ? 1 : Math.Clamp(Vector3.Dot(current - start, way) / way.LengthSquared(), 0, 1);
    }
}
