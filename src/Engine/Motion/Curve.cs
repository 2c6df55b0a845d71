namespace Farmstead.Engine;

/// <summary>
/// One point of a curve. Slopes count only where they were given; an infinite one holds the value up to the next key.
/// </summary>
public readonly record struct CurveKey(float Time, float Value, float? SlopeIn = null, float? SlopeOut = null);

/// <summary>
/// A curve: a value over any quantity, straight between its keys, held before the first and after the last. At a key's time it
/// is exactly the key's value, and between rising or falling keys it never leaves their range, whatever their slopes.
/// </summary>
public sealed class Curve
{
    private readonly List<CurveKey> _keys = [];

    /// <summary>Makes a straight curve from 0,0 to 1,1.</summary>
    public Curve() : this(new CurveKey(0, 0), new CurveKey(1, 1)) { }

    public Curve(params IEnumerable<CurveKey> keys)
    {
        foreach (var key in keys) Add(key);
    }

    /// <summary>The points of the curve, in order of time.</summary>
    public IReadOnlyList<CurveKey> Keys => _keys;

    /// <summary>The time of the curve's last key. For a curve over levels, that is the highest level.</summary>
    public float End => _keys.Count == 0 ? 0 : _keys[^1].Time;

    public float Evaluate(float time)
    {
        if (_keys.Count == 0) return 0;
        var next = FindNext(time);
        if (next == 0) return _keys[0].Value;
        var from = _keys[next - 1];
        return next == _keys.Count || time == from.Time ? from.Value : Between(from, _keys[next], time);
    }

    /// <summary>Adds a key to the curve in order of time; one at an existing time is ignored.</summary>
    public void Add(CurveKey key)
    {
        var next = FindNext(key.Time);
        if (next == 0 || _keys[next - 1].Time != key.Time) _keys.Insert(next, key);
    }

    public void Replace(int index, CurveKey key)
    {
        _keys.RemoveAt(index);
        Add(key);
    }

    /// <summary>
    /// Bends the curve's corner at a key: 0 leaves the straight lines beside it, 1 gives it the slope between its neighbours.
    /// </summary>
    public void Smooth(int index, float weight)
    {
        var key = _keys[index];
        var before = _keys[Math.Max(index - 1, 0)];
        var after = _keys[Math.Min(index + 1, _keys.Count - 1)];
        var slope = Slope(before, after);
        _keys[index] = key with
        {
            SlopeIn = index == 0 ? slope : float.Lerp(Slope(before, key), slope, weight),
            SlopeOut = index == _keys.Count - 1 ? slope : float.Lerp(Slope(key, after), slope, weight),
        };
    }

    public Curve Copy() => new(_keys);

    private int FindNext(float time)
    {
        int first = 0, end = _keys.Count;
        while (first < end)
        {
            var middle = (first + end) / 2;
            if (_keys[middle].Time <= time) first = middle + 1;
            else end = middle;
        }
        return first;
    }

    private static float Between(in CurveKey from, in CurveKey to, float time)
    {
        var length = (double)to.Time - from.Time;
        var rise = (double)to.Value - from.Value;
        var share = (time - from.Time) / length;
        if (from.SlopeOut is null && to.SlopeIn is null) return (float)(from.Value + rise * share);
        if (from.SlopeOut is { } slopeOut && float.IsInfinity(slopeOut)) return from.Value;
        if (to.SlopeIn is { } slopeIn && float.IsInfinity(slopeIn)) return from.Value;

        var start = Hold((from.SlopeOut ?? rise / length) * length, rise);
        var end = Hold((to.SlopeIn ?? rise / length) * length, rise);
        var rest = 1 - share;
        return (float)(from.Value + rise * share * share * (3 - 2 * share) + share * rest * (start * rest - end * share));
    }

    // A cubic piece of a curve cannot overshoot while its slopes are at most three times the straight one.
    private static double Hold(double slope, double rise) => rise switch
    {
        > 0 => Math.Clamp(slope, 0, 3 * rise),
        < 0 => Math.Clamp(slope, 3 * rise, 0),
        _ => slope,
    };

    private static float Slope(in CurveKey from, in CurveKey to) =>
        to.Time == from.Time ? 0 : (to.Value - from.Value) / (to.Time - from.Time);
}
