namespace Farmstead.Engine;

/// <summary>A colour of a gradient at a place of 0 to 1.</summary>
[Authored]
public readonly record struct GradientKey(float Time, Color Color);

/// <summary>A gradient: colours from 0 to 1, blended into each other, or in bands that each reach up to their key.</summary>
public sealed class Gradient
{
    private readonly GradientKey[] _keys;
    private readonly bool _inBands;

    /// <summary>A gradient that is white throughout.</summary>
    public Gradient() : this(Color.White) { }

    /// <summary>Makes a gradient with these colours at equal distances.</summary>
    public Gradient(params IReadOnlyList<Color> colors)
        : this(colors.Select((color, i) => new GradientKey(colors.Count == 1 ? 0 : i / (colors.Count - 1f), color))) { }

    public Gradient(IEnumerable<GradientKey> keys, bool inBands = false)
    {
        _keys = [.. keys.OrderBy(k => k.Time)];
        _inBands = inBands;
        if (_keys.Length == 0) throw new ArgumentException("A gradient needs at least one colour.", nameof(keys));
    }

    public Color Evaluate(float time)
    {
        var next = 0;
        while (next < _keys.Length && _keys[next].Time < time) next++;
        if (next == _keys.Length) return _keys[^1].Color;
        var to = _keys[next];
        if (_inBands || next == 0) return to.Color;
        var from = _keys[next - 1];
        return Color.Lerp(from.Color, to.Color, (time - from.Time) / (to.Time - from.Time));
    }
}
