namespace Farmstead.Ui;

/// <summary>Keeps the proportions of a rectangle in the interface, whoever changes its size.</summary>
public sealed class LayoutAspectRatioFitter : Component
{
    /// <summary>The width of the rectangle in proportion to its height.</summary>
    [Authored] private Vector2 _aspectRatio = Vector2.One;

    /// <summary>Which side of a rectangle with fixed proportions follows the other side.</summary>
    [Authored] private SizingMode _sizingMode;

    private Vector2 _lastSize;
    private int _sourceAxis;
    private bool _isApplying;
    private bool _isDirty;

    public enum SizingMode
    {
        /// <summary>The side of the rectangle that was changed last keeps its length.</summary>
        Auto = 0,
        KeepWidth = 1,
        KeepHeight = 2,

        /// <summary>The rectangle gets its shape within the size that it has: no side becomes longer.</summary>
        FitInside = 3,
    }

    /// <summary>Lets the shape of a rectangle with a fixed ratio be looked at again before the next picture.</summary>
    public void MarkDirty() => _isDirty = true;

    protected override void OnEnabled()
    {
        _lastSize = Rectangle.Size;
        EngineHost.Current.Drawing.BeforeDrawing += Apply;
        MarkDirty();
    }

    protected override void OnDisabled()
    {
        EngineHost.Current.Drawing.BeforeDrawing -= Apply;
        _isDirty = false;
    }

    protected override void OnSizeChanged()
    {
        if (_isApplying) return;
        var changed = Vector2.Abs(Rectangle.Size - _lastSize);
        if (changed.X != changed.Y) _sourceAxis = changed.X > changed.Y ? 0 : 1;
        _lastSize = Rectangle.Size;
        MarkDirty();
    }

    private void Apply()
    {
        if (!_isDirty) return;
        _isDirty = false;
        var size = Rectangle.Size;
        if (size.X <= 0 || size.Y <= 0) return;
        _isApplying = true;
        Rectangle.SetSize(FindSize(size, _aspectRatio.X / _aspectRatio.Y));
        _isApplying = false;
        _lastSize = Rectangle.Size;
    }

    private Vector2 FindSize(Vector2 size, float ratio)
    {
        var keepsHeight = _sizingMode switch
        {
            SizingMode.KeepWidth => false,
            SizingMode.KeepHeight => true,
            SizingMode.FitInside => size.X / size.Y > ratio,
            _ => _sourceAxis == 1,
        };
        return keepsHeight ? size with { X = size.Y * ratio } : size with { Y = size.X / ratio };
    }
}
