namespace Farmstead.Ui;

/// <summary>Something that slides from one end of an area to the other, again and again, until it is stopped.</summary>
public sealed class PingPongUiElement : Component
{
    [Authored] private Rectangle _target = null!;

    /// <summary>The area in which a rectangle slides to and fro.</summary>
    [Authored] private Rectangle _rootRect = null!;

    /// <summary>A rectangle slides to and fro in an area: how much of the area it leaves out, half of it at each end.</summary>
    [Authored(Signed = true)] private float _sizeOffset;

    /// <summary>Seconds in which a rectangle that slides to and fro gets from one end of its way to the other.</summary>
    [Authored] private float _duration = 1;

    /// <summary>
    /// How far the sliding rectangle is on its way, by the share of the time. A curve that comes back lets the rectangle come
    /// back.
    /// </summary>
    [Authored] private Curve _curve = new();

    [Authored] private VectorAxis _axis = VectorAxis.X;

    private Tween? _moving;

    /// <summary>The share of the way that the sliding rectangle has behind it.</summary>
    public float Progress => !_axis.HasFlag(VectorAxis.X) && !_axis.HasFlag(VectorAxis.Y) ? 1
        : _axis.HasFlag(VectorAxis.X) ? Share(_target.AnchoredPosition.X, _rootRect.Area.Size.X)
        : Share(_target.AnchoredPosition.Y, _rootRect.Area.Size.Y);

    public void StartMoving()
    {
        StopMoving();
        var start = new Vector2(_sizeOffset / 2);
        var place = _target.AnchoredPosition;
        if (_axis.HasFlag(VectorAxis.X)) place.X = start.X;
        if (_axis.HasFlag(VectorAxis.Y)) place.Y = start.Y;
        _target.AnchoredPosition = place;
        _moving = _target.MoveAnchoredTo(_rootRect.Area.Size - start, _duration, _axis).WithEase(_curve).WithLoops(-1);
    }

    public void StopMoving() => _moving?.Kill();

    private float Share(float place, float length) => (place - _sizeOffset / 2) / (length - _sizeOffset);
}
