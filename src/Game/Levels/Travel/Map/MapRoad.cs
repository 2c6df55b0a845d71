namespace Farmstead.Levels;

/// <summary>Shows a piece of the map's road: one picture after the other, turned to where the road goes.</summary>
public sealed class MapRoad : Graphic
{
    /// <summary>The distance from one picture of the road to the next.</summary>
    [Authored] private float _distance = 40;

    /// <summary>How much of the road is left free around the levels at its ends.</summary>
    [Authored] private float _endDistance;

    private readonly List<Matrix3x2> _places = [];
    private Sprite? _texture;

    /// <param name="texture">The picture that the road is made of; it points to the right, as the road goes.</param>
    public void Setup(Spline spline, Sprite? texture)
    {
        _texture = texture;
        _places.Clear();
        var room = spline.Length - 2 * _endDistance;
        var count = (int)(room / _distance);
        var first = _endDistance + (room - (count - 1) * _distance) / 2;
        for (var i = 0; i < count; i++)
        {
            var share = (first + i * _distance) / spline.Length;
            var along = Vector2.Normalize(spline.PointAt(share + 0.01f) - spline.PointAt(share - 0.01f));
            var place = spline.PointAt(share);
            _places.Add(new Matrix3x2(along.X, along.Y, -along.Y, along.X, place.X, place.Y));
        }
    }

    protected override void Draw(Painter painter)
    {
        if (_texture is null) return;
        foreach (var place in _places) painter.Picture(_texture, place, Color);
    }
}
