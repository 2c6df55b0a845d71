namespace Farmstead.Core;

/// <summary>The way in which the middle point of a flight's curve is lifted.</summary>
public enum BezierMiddlePointHeightType
{
    None = 0,

    /// <summary>The given height is added to that of the curve's middle point.</summary>
    AddUp = 1,

    /// <summary>The middle point lies by the given height above the start of the curve.</summary>
    AddYToStart = 2,

    /// <summary>The middle point lies by the given height above the end of the curve.</summary>
    AddYToEnd = 3,

    /// <summary>The middle point is put at exactly the given height; nothing is added.</summary>
    ResetY = 4,
}

/// <summary>How high the middle point of a curve lies.</summary>
[Authored(Signed = true)]
public readonly record struct BezierDataHeightInfo(BezierMiddlePointHeightType Type, float Height)
{
    public static readonly BezierDataHeightInfo Default = new(BezierMiddlePointHeightType.ResetY, 1);
}

/// <summary>A curve from the first point to the third, drawn towards the second, and the number of its points.</summary>
public record struct BezierDataInfo(Vector3 Point1, Vector3 Point2, Vector3 Point3, int Amount)
{
    /// <summary>Moves the second point of the curve up or down.</summary>
    public void ApplyHeight(BezierDataHeightInfo info) => Point2 = Point2 with
    {
        Y = info.Type switch
        {
            BezierMiddlePointHeightType.AddUp => Point2.Y + info.Height,
            BezierMiddlePointHeightType.AddYToStart => Point1.Y + info.Height,
            BezierMiddlePointHeightType.AddYToEnd => Point3.Y + info.Height,
            BezierMiddlePointHeightType.ResetY => info.Height,
            _ => Point2.Y,
        },
    };
}

/// <summary>A curve between objects of a scene, wherever they are at the moment.</summary>
[Authored]
public record struct BezierData(Transform Point1, Transform Point2, Transform Point3, int Amount)
{
    public readonly BezierDataInfo Info => new(Point1.Position, Point2.Position, Point3.Position, Amount);
}

/// <summary>A curve from the first point to the fourth, drawn towards the two between.</summary>
public record struct BezierCubicDataInfo(Vector3 Point1, Vector3 Point2, Vector3 Point3, Vector3 Point4, int Amount)
{
    public readonly Vector3 OutTangent => Point2 - Point1;

    public readonly Vector3 InTangent => Point3 - Point4;

    public static BezierCubicDataInfo CreateFromTangents(
        Vector3 start, Vector3 end, Vector3 outTangent, Vector3 inTangent, int amount) =>
        new(start, start + outTangent, end + inTangent, end, amount);
}
