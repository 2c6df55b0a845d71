/*
 * Changes only mark the rectangle for layout; the layout pass then sizes it through Fit, widths
 * before heights.
 */
namespace Farmstead.Engine;

/// <summary>A component that makes its rectangle as large as the content wants to be: a text, a row, a column.</summary>
[NeedsRectangle]
public class ContentFitter : Component, ISelfSizing
{
    [Authored] private bool _fitWidth;
    [Authored] private bool _fitHeight = true;

    public bool FitWidth
    {
        get => _fitWidth;
        set
        {
            _fitWidth = value;
            // A component not yet running needs no mark here, because OnEnabled makes one.
            if (IsRunning) Layout.Mark(Rectangle);
        }
    }

    public bool FitHeight
    {
        get => _fitHeight;
        set
        {
            _fitHeight = value;
            if (IsRunning) Layout.Mark(Rectangle);
        }
    }

    /// <summary>
    /// With the default flags, axis 0 gives -1 and axis 1 the preferred height.
    /// </summary>
    public virtual float GetOwnSize(int axis) =>
        (axis == 0 ? _fitWidth : _fitHeight) ? LayoutSize.Of(Rectangle, axis).Preferred : -1;

    public void SetLayoutHorizontal() => Fit(0);

    public void SetLayoutVertical() => Fit(1);

    protected internal override void OnEnabled() => Layout.Mark(Rectangle);

    protected internal override void OnFormChanged() => Layout.Mark(Rectangle);

    private void Fit(int axis)
    {
        // Zero counts as a size and collapses the axis; a negative answer leaves it untouched.
        if (GetOwnSize(axis) is >= 0 and var size) Rectangle.SetSize(axis, size);
    }
}
