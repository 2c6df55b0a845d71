namespace Farmstead.Core;

/// <summary>Points on curves, for things that fly.</summary>
public static class BezierUtils
{
    // A thing that flies along a curve begins just after the curve's start, since it is at the start already.
    private const float FirstShare = 0.01f;
    private const float Overshoot = 0.011f;

    public static Vector3 GetPoint(Vector3 point1, Vector3 point2, Vector3 point3, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return Vector3.Lerp(Vector3.Lerp(point1, point2, t), Vector3.Lerp(point2, point3, t), t);
    }

    public static Vector3 GetPoint(Vector3 point1, Vector3 point2, Vector3 point3, Vector3 point4, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return Vector3.Lerp(GetPoint(point1, point2, point3, t), GetPoint(point2, point3, point4, t), t);
    }

    public static Vector3 GetPoint(in BezierDataInfo data, float t) => GetPoint(data.Point1, data.Point2, data.Point3, t);

    public static Vector3 GetPoint(in BezierCubicDataInfo data, float t) =>
        GetPoint(data.Point1, data.Point2, data.Point3, data.Point4, t);

    /// <summary>The points of a curve to fly through, up to a share of it; the whole curve ends exactly at its end.</summary>
    public static Vector3[] GetPoints(BezierDataInfo data, float percentage = 1) =>
        GetBezierPoints(data.Amount, percentage, t => GetPoint(data, t));

    /// <summary>
    /// The points of the curve on which something flies, up to a share of it; the whole curve ends exactly at its end.
    /// </summary>
    public static Vector3[] GetPoints(BezierCubicDataInfo data, float percentage = 1) =>
        GetBezierPoints(data.Amount, percentage, t => GetPoint(data, t));

    /// <summary>The length of the way through a row of points.</summary>
    public static float GetMagnitude(IReadOnlyList<Vector3> points)
    {
        var length = 0f;
        for (var i = 1; i < points.Count; i++) length += Vector3.Distance(points[i - 1], points[i]);
        return length;
    }

    /// <summary>The middle control point of a curve that shall pass through a given place half-way.</summary>
    public static Vector3 GetControlPointThroughMid(Vector3 point1, Vector3 throughPoint, Vector3 point3) =>
        GetControlPointThrough(point1, throughPoint, point3, 0.5f);

    /// <summary>
    /// The middle control point of a curve that shall pass through a given place at this share of its way, between 0 and 1.
    /// </summary>
    public static Vector3 GetControlPointThrough(Vector3 point1, Vector3 throughPoint, Vector3 point3, float t)
    {
        var rest = 1 - t;
        return (throughPoint - rest * rest * point1 - t * t * point3) / (2 * rest * t);
    }

    private static Vector3[] GetBezierPoints(int amount, float percentage, Func<float, Vector3> getPoint)
    {
        var points = new Vector3[(int)(Math.Clamp(percentage, 0, 1) * amount)];
        for (var i = 0; i < points.Length - 1; i++) points[i] = getPoint(FirstShare + (float)i / amount);
        if (points.Length > 0) points[^1] = getPoint(percentage + Overshoot);
        return points;
    }
}
