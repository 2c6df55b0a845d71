namespace Farmstead.Engine;

/// <summary>
/// Says how large its object wants to be in a row or column, in place of the size of its rectangle. A value left at -1 is
/// taken from the object's content.
/// </summary>
[NeedsRectangle]
public class LayoutElement : Component, ILayoutElement
{
    [Authored] private float _minWidth = -1;
    [Authored] private float _minHeight = -1;
    [Authored] private float _preferredWidth = -1;
    [Authored] private float _preferredHeight = -1;
    [Authored] private float _flexibleWidth = -1;
    [Authored] private float _flexibleHeight = -1;
    [Authored] private int _priority = 1;

    /// <summary>The least width that the element takes.</summary>
    public float MinWidth
    {
        get => _minWidth;
        set => Change(ref _minWidth, value);
    }

    public float MinHeight
    {
        get => _minHeight;
        set => Change(ref _minHeight, value);
    }

    /// <summary>The width that a widget takes in its layout if there is room.</summary>
    public float PreferredWidth
    {
        get => _preferredWidth;
        set => Change(ref _preferredWidth, value);
    }

    public float PreferredHeight
    {
        get => _preferredHeight;
        set => Change(ref _preferredHeight, value);
    }

    /// <summary>
    /// How large a part of the width that is left over this element gets, compared with the other elements of its row.
    /// </summary>
    public float FlexibleWidth
    {
        get => _flexibleWidth;
        set => Change(ref _flexibleWidth, value);
    }

    public float FlexibleHeight
    {
        get => _flexibleHeight;
        set => Change(ref _flexibleHeight, value);
    }

    public int LayoutPriority => _priority;

    /// <summary>Whether the group around it leaves it where it is, as if it were not there.</summary>
    [Authored] public bool IsFree { get; private set; }

    public LayoutSize GetLayoutSize(int axis) => axis == 0
        ? new LayoutSize(_minWidth, _preferredWidth, _flexibleWidth)
        : new LayoutSize(_minHeight, _preferredHeight, _flexibleHeight);

    protected internal override void OnEnabled() => Layout.Mark(Rectangle);

    protected internal override void OnFormChanged() => Layout.Mark(Rectangle);

    protected internal override void OnDisabled() => Layout.Mark(Rectangle);

    private void Change(ref float field, float value)
    {
        if (field == value) return;
        field = value;
        if (IsRunning) Layout.Mark(Rectangle);
    }
}
