namespace Farmstead.Engine;

/// <summary>The path of a movement: points to pass, joined by straight lines or a smooth curve.</summary>
/// <param name="points">The points to which the path leads; it starts wherever the moved thing is.</param>
/// <param name="isCurved">Rounds the corners.</param>
/// <param name="resolution">How many steps measure the length of a curved piece; below 2 one.</param>
public sealed class MotionPath(IReadOnlyList<Vector3> points, bool isCurved = false, int resolution = 10)
{
    public IReadOnlyList<Vector3> Points { get; } = points;

    public bool IsCurved { get; } = isCurved;

    public int Resolution { get; } = Math.Max(resolution, 1);
}

/// <summary>Leads a value along a path, by length and not by points, so that it keeps its speed.</summary>
internal sealed class PathTween(Func<Vector3> get, Action<Vector3> set, MotionPath path, float duration)
    : ValueTween<Vector3>(get, set, duration)
{
    private readonly Vector3[] _points = [default, .. path.Points];
    private readonly int _steps = path.IsCurved ? path.Resolution : 1;
    private readonly float[] _lengths = new float[path.Points.Count * (path.IsCurved ? path.Resolution : 1) + 1];

    protected override Vector3 At(float share)
    {
        // The ease of a movement may overshoot, but the thing that moves stays on its path.
        if (share <= 0) return _points[0];
        if (share >= 1 || _lengths[^1] == 0) return _points[^1];
        var length = share * _lengths[^1];
        var found = Array.BinarySearch(_lengths, length);
        if (found < 0) found = ~found - 1;
        found = Math.Min(found, _lengths.Length - 2);
        var step = _lengths[found + 1] - _lengths[found];
        return PointAt((found + (step > 0 ? (length - _lengths[found]) / step : 0)) / _steps);
    }

    private protected override void ReadStart()
    {
        base.ReadStart();
        _points[0] = Start;
        var before = Start;
        for (var i = 1; i < _lengths.Length; i++)
        {
            var point = PointAt((float)i / _steps);
            _lengths[i] = _lengths[i - 1] + Vector3.Distance(before, point);
            before = point;
        }
    }

    /// <summary>
    /// The point of a path at a place: the whole part of <paramref name="place"/> is the point before, the rest the share of
    /// the way to the next.
    /// </summary>
    private Vector3 PointAt(float place)
    {
        var index = Math.Clamp((int)place, 0, Math.Max(_points.Length - 2, 0));
        var share = place - index;
        var (from, to) = (_points[index], _points[Math.Min(index + 1, _points.Length - 1)]);
        if (!path.IsCurved) return Vector3.Lerp(from, to, share);
        var slopeFrom = (to - _points[Math.Max(index - 1, 0)]) / 2;
        var slopeTo = (_points[Math.Min(index + 2, _points.Length - 1)] - from) / 2;
        var rest = 1 - share;
        return from + (to - from) * (share * share * (3 - 2 * share)) + (slopeFrom * rest - slopeTo * share) * (share * rest);
    }
}
