/*
 * Ties two optional scrollbars to the scrolled content in both directions. A layout pass needs
 * this order: Rebuild with the Before phase caches flags and bar sizes, SetLayoutHorizontal insets
 * the view, SetLayoutVertical trims the bars, and Rebuild with a later phase writes the position
 * into them. Each step reads what the earlier ones left in the cached fields, _contentBounds and
 * ViewBounds. Outside layout, UpdateScrollbarVisibility and UpdateScrollbars keep the bars
 * current, while a bar's Changed event moves the content through the normalized position setters.
 */
namespace Farmstead.Ui;

// The bars beside the view: when they are seen, what they show, and the room they take.
public sealed partial class CustomScrollRect : ILayoutController, ILayoutListener
{
    [Authored] private Scrollbar? _horizontalScrollbar;
    [Authored] private Scrollbar? _verticalScrollbar;
    [Authored] private ScrollbarVisibility _horizontalScrollbarVisibility;
    [Authored] private ScrollbarVisibility _verticalScrollbarVisibility;

    /// <summary>Room between the view and a bar that takes room from it.</summary>
    [Authored] private float _horizontalScrollbarSpacing;

    [Authored] private float _verticalScrollbarSpacing;

    /// <summary>
    /// Derived in UpdateCachedData together with the three fields below, so a new bar or visibility
    /// reaches the layout only after the next Before phase.
    /// </summary>
    private bool _hSliderExpand;
    private bool _vSliderExpand;
    private float _hSliderHeight;
    private float _vSliderWidth;

    /// <summary>The bars show where the content is: what they report meanwhile is no wish of the player.</summary>
    private bool _isShowingPosition;

    public enum ScrollbarVisibility
    {
        /// <summary>Always seen.</summary>
        Permanent = 0,

        /// <summary>Seen while there is something to scroll.</summary>
        AutoHide = 1,

        /// <summary>As <see cref="AutoHide"/>, and the view takes the room of a bar that is hidden.</summary>
        AutoHideAndExpandViewport = 2,
    }

    public Scrollbar? HorizontalScrollbar
    {
        get => _horizontalScrollbar;
        set => Exchange(ref _horizontalScrollbar, value);
    }

    public Scrollbar? VerticalScrollbar
    {
        get => _verticalScrollbar;
        set => Exchange(ref _verticalScrollbar, value);
    }

    public ScrollbarVisibility HorizontalScrollbarVisibility
    {
        get => _horizontalScrollbarVisibility;
        set
        {
            _horizontalScrollbarVisibility = value;
            SetDirtyCaching();
        }
    }

    public ScrollbarVisibility VerticalScrollbarVisibility
    {
        get => _verticalScrollbarVisibility;
        set
        {
            _verticalScrollbarVisibility = value;
            SetDirtyCaching();
        }
    }

    public float HorizontalScrollbarSpacing
    {
        get => _horizontalScrollbarSpacing;
        set
        {
            // Spacing is read afresh in the bar room properties, so a plain layout request is
            // enough here.
            _horizontalScrollbarSpacing = value;
            SetDirty();
        }
    }

    public float VerticalScrollbarSpacing
    {
        get => _verticalScrollbarSpacing;
        set
        {
            _verticalScrollbarSpacing = value;
            SetDirty();
        }
    }

    /// <summary>
    /// Measured against the view as last updated, so the answer can change while the layout is
    /// narrowing the view.
    /// </summary>
    private bool HScrollingNeeded => _contentBounds.Width > ViewBounds.Width + Tolerance;

    private bool VScrollingNeeded => _contentBounds.Height > ViewBounds.Height + Tolerance;

    private float VerticalBarRoom => VScrollingNeeded ? _vSliderWidth + _verticalScrollbarSpacing : 0;

    private float HorizontalBarRoom => HScrollingNeeded ? _hSliderHeight + _horizontalScrollbarSpacing : 0;

    public void Rebuild(LayoutPhase phase)
    {
        if (phase == LayoutPhase.Before)
        {
            UpdateCachedData();
            return;
        }
        UpdateBounds();
        UpdateScrollbars(default);
        // Taking the new bounds as already reported keeps OnLateUpdate from raising OnValueChanged
        // for a change that came from the layout alone.
        UpdatePrevData();
        _hasRebuiltLayout = true;
    }

    /// <summary>Gives the view what the bars leave it. A bar may be needed only because the other one takes room.</summary>
    public void SetLayoutHorizontal()
    {
        if (!_hSliderExpand && !_vSliderExpand) return;
        // With the anchors stretched over the parent, the offsets set by TakeFromView are plain
        // insets from its edges.
        ViewRect.AnchorMin = Vector2.Zero;
        ViewRect.AnchorMax = Vector2.One;
        // Starts from the full room, so that a bar needed in the last pass does not count as
        // needed now merely because of its own room.
        TakeFromView(right: 0, bottom: 0);
        if (_vSliderExpand) TakeFromView(VerticalBarRoom, 0);
        if (!_hSliderExpand || !HScrollingNeeded) return;
        // Keeps the right inset already taken and adds the bottom one.
        TakeFromView(-ViewRect.OffsetMax.X, HorizontalBarRoom);
        // The lower view may only now need the vertical bar. With bars of 10, no spacing, a full
        // view of 100 x 100 and content fixed at 120 x 98, the first check takes nothing, the
        // horizontal bar cuts the height to 90, and 98 > 90 then takes 10 from the width.
        if (_vSliderExpand) TakeFromView(VerticalBarRoom, ViewRect.OffsetMin.Y);
    }

    /// <summary>Keeps the bars out of the corner where both would end.</summary>
    public void SetLayoutVertical()
    {
        if (_vSliderExpand && _horizontalScrollbar.Exists())
        {
            var bar = _horizontalScrollbar.Rectangle;
            (bar.AnchorMin, bar.AnchorMax) = (bar.AnchorMin with { X = 0 }, bar.AnchorMax with { X = 1 });
            (bar.OffsetMin, bar.OffsetMax) = (bar.OffsetMin with { X = 0 }, bar.OffsetMax with { X = -VerticalBarRoom });
        }
        if (_hSliderExpand && _verticalScrollbar.Exists())
        {
            var bar = _verticalScrollbar.Rectangle;
            (bar.AnchorMin, bar.AnchorMax) = (bar.AnchorMin with { Y = 0 }, bar.AnchorMax with { Y = 1 });
            (bar.OffsetMin, bar.OffsetMax) = (bar.OffsetMin with { Y = HorizontalBarRoom }, bar.OffsetMax with { Y = 0 });
        }
        UpdateBounds();
    }

    private void TakeFromView(float right, float bottom)
    {
        ViewRect.OffsetMin = new Vector2(0, bottom);
        ViewRect.OffsetMax = new Vector2(-right, 0);
        // The content may depend on the view's size, so it is laid out again before the bounds
        // that decide the next step are measured.
        if (_content.Exists()) Layout.Rebuild(_content);
        UpdateBounds();
    }

    private void UpdateCachedData()
    {
        // Insets are reckoned in this object's rectangle, so the view and both bars must be its
        // direct children; a missing bar does not stand in the way.
        var canExpand = ViewRect.Parent == Transform && IsOwn(_horizontalScrollbar) && IsOwn(_verticalScrollbar);
        _hSliderExpand = canExpand && _horizontalScrollbar.Exists()
            && _horizontalScrollbarVisibility == ScrollbarVisibility.AutoHideAndExpandViewport;
        _vSliderExpand = canExpand && _verticalScrollbar.Exists()
            && _verticalScrollbarVisibility == ScrollbarVisibility.AutoHideAndExpandViewport;
        _hSliderHeight = _horizontalScrollbar.Exists() ? _horizontalScrollbar.Rectangle.Size.Y : 0;
        _vSliderWidth = _verticalScrollbar.Exists() ? _verticalScrollbar.Rectangle.Size.X : 0;
        bool IsOwn(Scrollbar? bar) => !bar.Exists() || bar.Transform.Parent == Transform;
    }

    private void UpdateScrollbarVisibility()
    {
        Switch(_verticalScrollbar, _verticalScrollbarVisibility, VScrollingNeeded);
        Switch(_horizontalScrollbar, _horizontalScrollbarVisibility, HScrollingNeeded);
    }

    private void Switch(Scrollbar? bar, ScrollbarVisibility visibility, bool isNeeded)
    {
        // Leaving when the state already fits avoids asking for a new layout on each call.
        if (!bar.Exists() || visibility == ScrollbarVisibility.Permanent || bar.Object.Active == isNeeded) return;
        bar.Object.Active = isNeeded;
        // The view gives or takes the bar's room.
        SetDirty();
    }

    private void UpdateScrollbars(Vector2 offset)
    {
        // Writing to a bar may raise its Changed event; without the flag that would come back as a
        // scroll request and could stop a glide.
        _isShowingPosition = true;
        Show(_horizontalScrollbar, AxisX);
        Show(_verticalScrollbar, AxisY);
        _isShowingPosition = false;

        void Show(Scrollbar? bar, int axis)
        {
            if (!bar.Exists()) return;
            var content = _contentBounds.Size[axis];
            // A pull past the end shortens the handle: view 100 and content 400 give 0.25, and 0.2
            // when pulled 20 too far. Empty content gives a full handle.
            bar.Size = content > 0 ? (ViewBounds.Size[axis] - MathF.Abs(offset[axis])) / content : 1;
            bar.Value = GetNormalized(axis);
        }
    }

    private void Exchange(ref Scrollbar? bar, Scrollbar? value)
    {
        // The old bar must be released before the field is overwritten. Both bars are released and
        // joined again, so the one that stays keeps a single subscription.
        if (IsRunning) ForgetScrollbars();
        bar = value;
        if (IsRunning) ListenToScrollbars();
        SetDirtyCaching();
    }

    private void ListenToScrollbars()
    {
        if (_horizontalScrollbar.Exists()) _horizontalScrollbar.Changed += OnHorizontalBar;
        if (_verticalScrollbar.Exists()) _verticalScrollbar.Changed += OnVerticalBar;
    }

    private void ForgetScrollbars()
    {
        // Tests only for null, so the handler also comes off a bar that is still referenced but no
        // longer passes Exists.
        if (_horizontalScrollbar is not null) _horizontalScrollbar.Changed -= OnHorizontalBar;
        if (_verticalScrollbar is not null) _verticalScrollbar.Changed -= OnVerticalBar;
    }

    private void OnHorizontalBar(float value)
    {
        if (!_isShowingPosition) SetHorizontalNormalizedPosition(value);
    }

    private void OnVerticalBar(float value)
    {
        if (!_isShowingPosition) SetVerticalNormalizedPosition(value);
    }
}
