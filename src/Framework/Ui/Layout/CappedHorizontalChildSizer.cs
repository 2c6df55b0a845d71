using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Directions in which a row or column sizes its children.</summary>
[Flags]
public enum CappedChildSizerAxis
{
    None = 0,
    Width = 1,
    Height = 2,
}

/// <summary>
/// Shares the room of a row or column equally among its children, each within limits, so that buttons fill the width but never
/// grow too wide.
/// </summary>
public sealed class CappedHorizontalChildSizer : Component, IScreenComponent, ILayoutController
{
    [Authored(Own = true)] private Line? _layoutGroup;
    [Authored] private CappedChildSizerAxis _axes = CappedChildSizerAxis.Width;
    [Authored] private MinMaxFloat _childWidthRange = new(0, 300);
    [Authored] private MinMaxFloat _childHeightRange = new(0, 300);

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => Refresh();

    public void Refresh()
    {
        _layoutGroup ??= Get<Line>();
        if (_layoutGroup is null || _axes == CappedChildSizerAxis.None) return;
        var count = 0;
        foreach (var child in Object.Children)
            if (child.ActiveInHierarchy) count++;
        if (count == 0) return;

        if (_axes.HasFlag(CappedChildSizerAxis.Width)) _layoutGroup.ExpandWidth = false;
        if (_axes.HasFlag(CappedChildSizerAxis.Height)) _layoutGroup.ExpandHeight = false;
        var (width, height) = (FindSize(CappedChildSizerAxis.Width, count), FindSize(CappedChildSizerAxis.Height, count));
        if (width is null && height is null) return;
        foreach (var child in Object.Children)
            if (child.ActiveInHierarchy) Apply(child, width, height);
    }

    public MinMaxFloat GetChildWidthRange(SceneObject child) =>
        child.Get<CappedChildSizerOverride>() is { HasWidthOverride: true } limits ? limits.ChildWidthRange : _childWidthRange;

    public MinMaxFloat GetChildHeightRange(SceneObject child) =>
        child.Get<CappedChildSizerOverride>() is { HasHeightOverride: true } limits ? limits.ChildHeightRange : _childHeightRange;

    public float CalculateRawDistributedSize(float total, int count) => (total - _layoutGroup!.Spacing * (count - 1)) / count;

    // The widths of a row's elements are worked out at every layout, since the room, the elements and which of them are there
    // may all have changed.
    public void SetLayoutHorizontal() => Refresh();

    public void SetLayoutVertical() => Refresh();

    protected override void OnEnabled() => Refresh();

    /// <summary>
    /// The size of a child in the row or column: its share along it, everything across it; none where there is no room.
    /// </summary>
    private float? FindSize(CappedChildSizerAxis axis, int count)
    {
        if (!_axes.HasFlag(axis)) return null;
        var padding = _layoutGroup!.Padding;
        var isWidth = axis == CappedChildSizerAxis.Width;
        var inner = isWidth ? Rectangle.Size.X - padding.Left - padding.Right : Rectangle.Size.Y - padding.Top - padding.Bottom;
        if (inner <= 0) return null;
        return _layoutGroup is Row == isWidth ? CalculateRawDistributedSize(inner, count) : inner;
    }

    private void Apply(SceneObject child, float? width, float? height)
    {
        var element = child.Get<LayoutElement>() ?? child.Add<LayoutElement>();
        if (width is { } wide) (element.PreferredWidth, element.FlexibleWidth) = (GetChildWidthRange(child).Clamp(wide), 0);
        if (height is { } high) (element.PreferredHeight, element.FlexibleHeight) = (GetChildHeightRange(child).Clamp(high), 0);
    }
}

/// <summary>Gives one child of a row or column its own limits for width and height.</summary>
public sealed class CappedChildSizerOverride : Component
{
    [Authored] private CappedChildSizerAxis _axes = CappedChildSizerAxis.Width | CappedChildSizerAxis.Height;

    [Authored] public MinMaxFloat ChildWidthRange { get; private set; } = new(0, 300);
    [Authored] public MinMaxFloat ChildHeightRange { get; private set; } = new(0, 300);

    public bool HasWidthOverride => _axes.HasFlag(CappedChildSizerAxis.Width);

    public bool HasHeightOverride => _axes.HasFlag(CappedChildSizerAxis.Height);
}
