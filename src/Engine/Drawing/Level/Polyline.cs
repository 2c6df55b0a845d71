/*
 * Draws a line by stretching one small white stroke picture between each pair of neighbouring
 * points. SetPoints keeps world positions, and Bounds and Draw convert them through ToOwn on every
 * call, so the line stays put in the world when its own transform changes.
 */
namespace Farmstead.Engine;

/// <summary>A line through points of the world: a fishing line, a rope.</summary>
public sealed class Polyline : Drawable
{
    /// <summary>In units of the virtual screen.</summary>
    [Authored] private float _width = 4;

    private readonly List<Vector3> _points = [];
    private Sprite? _stroke;

    public float Width
    {
        get => _width;
        set
        {
            _width = value;
            // The width is baked into the stroke's picture, so the next Draw must make a new one.
            _stroke = null;
        }
    }

    public IReadOnlyList<Vector3> Points => _points;

    public override Area Bounds
    {
        get
        {
            if (_points.Count == 0) return default;
            Vector2 min = new(float.MaxValue), max = new(float.MinValue);
            foreach (var point in _points)
            {
                var own = ToOwn(point);
                min = Vector2.Min(min, own);
                max = Vector2.Max(max, own);
            }
            // Points lie on the centre line: a single one at (10, 10) with width 4 spans 8 to 12.
            return Area.Between(min - new Vector2(_width / 2), max + new Vector2(_width / 2));
        }
    }

    /// <summary>Takes over where the line goes now.</summary>
    public void SetPoints(ReadOnlySpan<Vector3> points)
    {
        _points.Clear();
        foreach (var point in points) _points.Add(point);
    }

    protected internal override void Draw(Painter painter)
    {
        // A picture of a stroke has soft edges, a plain area would not.
        _stroke ??= EngineHost.Current.Drawing.Pictures.Make(
            "line", FormattableString.Invariant($"""
                <svg xmlns="http://www.w3.org/2000/svg" width="8" height="{_width}"><rect width="8" height="{_width}" fill="#FFF"/></svg>
                """),
            new Vector2(0, 0.5f));
        for (var i = 1; i < _points.Count; i++)
        {
            var (from, to) = (ToOwn(_points[i - 1]), ToOwn(_points[i]));
            // Scale per unit of picture: 40 units of line over a stroke 8 wide stretch it 5 times.
            var along = (to - from) / _stroke.Size.X;
            var across = Vector2.Normalize(new Vector2(-along.Y, along.X));
            // Two equal points have no direction, and normalizing zero gives NaN, so they are
            // skipped.
            if (along != Vector2.Zero)
                painter.Picture(_stroke, new Matrix3x2(along.X, along.Y, across.X, across.Y, from.X, from.Y), Color);
        }
    }

    /// <summary>
    /// Without an inverse, as at scale zero, all points fall on the origin and nothing is drawn.
    /// </summary>
    private Vector2 ToOwn(Vector3 world) =>
        Matrix3x2.Invert(DrawnToWorld(Transform), out var back)
            ? Vector2.Transform(new Vector2(world.X, world.Y), back)
            : default;
}
