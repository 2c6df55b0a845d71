using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>One curve of a line: from the first point to the last, drawn towards the two between.</summary>
[Authored]
public readonly record struct SplineCurve(Vector2 Start, Vector2 StartHandle, Vector2 EndHandle, Vector2 End)
{
    public Vector2 PointAt(float t)
    {
        var point = BezierUtils.GetPoint(
            new Vector3(Start, 0), new Vector3(StartHandle, 0), new Vector3(EndHandle, 0), new Vector3(End, 0), t);
        return new Vector2(point.X, point.Y);
    }
}

/// <summary>
/// A line of several curves, such as the map's road. Whoever asks for its middle gets the point at half its length, however the
/// curves divide it.
/// </summary>
public sealed class Spline : ISelfChecking
{
    private const int SamplesPerCurve = 32;

    /// <summary>The curves that make up the curved line; each begins where the one before it ends.</summary>
    [Authored] private List<SplineCurve> _curves = [];

    /// <summary>The length up to each of its samples.</summary>
    private float[]? _lengths;

    public Spline() { }

    public Spline(params IEnumerable<SplineCurve> curves) => _curves = [.. curves];

    public IReadOnlyList<SplineCurve> Curves => _curves;

    public Vector2 Start => _curves[0].Start;

    public Vector2 End => _curves[^1].End;

    public float Length => Lengths[^1];

    private float[] Lengths => _lengths ??= Measure();

    /// <summary>The point at a share of the line's length, 0 to 1.</summary>
    public Vector2 PointAt(float share)
    {
        var wanted = Math.Clamp(share, 0, 1) * Length;
        var next = Array.BinarySearch(Lengths, wanted);
        if (next >= 0) return Sample(next);
        next = Math.Clamp(~next, 1, Lengths.Length - 1);
        return Sample(next - 1 + (wanted - Lengths[next - 1]) / (Lengths[next] - Lengths[next - 1]));
    }

    public IEnumerable<string> FindMistakes()
    {
        if (_curves.Count == 0) yield return "A way needs at least one curve.";
        for (var i = 1; i < _curves.Count; i++)
            if (_curves[i].Start != _curves[i - 1].End) yield return $"Curve {i + 1} does not begin where curve {i} ends.";
    }

    private float[] Measure()
    {
        var lengths = new float[_curves.Count * SamplesPerCurve + 1];
        for (var i = 1; i < lengths.Length; i++) lengths[i] = lengths[i - 1] + Vector2.Distance(Sample(i - 1), Sample(i));
        return lengths;
    }

    private Vector2 Sample(float sample)
    {
        var curve = Math.Min((int)sample / SamplesPerCurve, _curves.Count - 1);
        return _curves[curve].PointAt(sample / SamplesPerCurve - curve);
    }
}
