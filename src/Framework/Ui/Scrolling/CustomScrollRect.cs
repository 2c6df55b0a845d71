namespace Farmstead.Ui;

/// <summary>
/// Moves one content rectangle inside a view: by dragging, by the wheel, with its scrollbars and by code. Every list of the
/// game scrolls with it.
/// </summary>
public sealed class CustomScrollRect
    : Component, ILayoutElement, ILayoutController, ILayoutListener, IDragPrepare, IDragStart, IDrag, IDragEnd, IScroll
{
    public const int AxisX = 0;
    public const int AxisY = 1;

    /// <summary>The speed, in units a second, above which the player sees that it still glides.</summary>
    private const float FastGlide = 200;

    [Authored] private MovementType _movementType = MovementType.Elastic;

    /// <summary>Where the content is seen; left out, in the rectangle of this same object.</summary>
    [Authored] private Rectangle? _viewport;

    /// <summary>The content follows the pointer anywhere on the screen, once pressed near the left edge.</summary>
    [Authored] private bool _fullScreenScroll;

    private readonly ScrollMeasures _measures;
    private readonly ScrollRectBars _bars;
    private readonly ScrollHand _hand;
    private readonly ScrollReport _reported;
    private Rectangle? _viewRect;
    private bool _hasRebuiltLayout;

    public CustomScrollRect()
    {
        _measures = new ScrollMeasures(this);
        _bars = new ScrollRectBars(this, _measures);
        _hand = new ScrollHand(this, _measures);
        _reported = new ScrollReport(this, _measures);
    }

    /// <summary>Hears the position as a share of the way.</summary>
    public delegate void ScrollRectEvent(Vector2 normalizedPosition);

    /// <summary>
    /// Raised when the player takes over the list: by a drag, or for one step of the wheel or of a scrollbar. What moves the list
    /// by itself must stop then.
    /// </summary>
    public event Action? OnBeginDragEvent;

    /// <summary>Raised when the player lets go of the list, also after each step of the wheel or of a scrollbar.</summary>
    public event Action? OnEndDragEvent;

    /// <summary>Raised after the player's drag has moved the content.</summary>
    public event Action? OnDragEvent;

    /// <summary>Raised after every step, and whenever code sets the position, even to the same one.</summary>
    public event Action? OnPositionChangeEvent;

    /// <summary>Raised after <see cref="ForceFocus"/>.</summary>
    public event Action? OnForcePositionChangeEvent;

    public event Action<bool>? OnDragStateChangedEvent;

    /// <summary>Raised once a frame, when position, view or content's size have changed.</summary>
    public event ScrollRectEvent? OnValueChanged;

    public enum MovementType
    {
        /// <summary>The content may be moved anywhere, also out of sight.</summary>
        Unrestricted = 0,

        /// <summary>The content can be pulled past the view's edges and springs back.</summary>
        Elastic = 1,

        /// <summary>The content always fills the view.</summary>
        Clamped = 2,
    }

    public enum ScrollbarVisibility
    {
        /// <summary>The bar is always seen.</summary>
        Permanent = 0,

        /// <summary>The bar is seen while there is something to scroll.</summary>
        AutoHide = 1,

        /// <summary>The same as <see cref="AutoHide"/>, and the view takes the room of a hidden bar.</summary>
        AutoHideAndExpandViewport = 2,
    }

    /// <summary>What moves when the list is scrolled.</summary>
    [Authored] public Rectangle? Content { get; set; }

    [Authored] public bool Horizontal { get; set; } = true;

    [Authored] public bool Vertical { get; set; } = true;

    public MovementType Movement
    {
        get => _movementType;
        set => _movementType = value;
    }

    /// <summary>How far the content follows the finger when it is pulled past its end: more is softer.</summary>
    [Authored] public float StretchingMultiplier { get; set; } = 0.55f;

    /// <summary>Seconds in which the list springs back after it was pulled past its end.</summary>
    [Authored] public float Elasticity { get; set; } = 0.1f;

    /// <summary>Whether the content goes on moving after a drag.</summary>
    [Authored] public bool Inertia { get; set; } = true;

    /// <summary>The share of the speed that is left after one second.</summary>
    [Authored] public float DecelerationRate { get; set; } = 0.135f;

    /// <summary>Units that the content moves for one unit of the pointer or the wheel.</summary>
    [Authored] public float ScrollSensitivity { get; set; } = 1;

    public Rectangle? Viewport
    {
        get => _viewport;
        set
        {
            _viewport = value;
            _viewRect = null;
            SetDirtyCaching();
        }
    }

    /// <summary>The rectangle in which the content is seen.</summary>
    public Rectangle ViewRect => _viewRect ??= _viewport ?? Rectangle;

    [Authored]
    public Scrollbar? HorizontalScrollbar
    {
        get => _bars.Horizontal.Bar;
        set => _bars.Horizontal.Bar = value;
    }

    [Authored]
    public Scrollbar? VerticalScrollbar
    {
        get => _bars.Vertical.Bar;
        set => _bars.Vertical.Bar = value;
    }

    [Authored]
    public ScrollbarVisibility HorizontalScrollbarVisibility
    {
        get => _bars.Horizontal.Visibility;
        set => _bars.Horizontal.Visibility = value;
    }

    [Authored]
    public ScrollbarVisibility VerticalScrollbarVisibility
    {
        get => _bars.Vertical.Visibility;
        set => _bars.Vertical.Visibility = value;
    }

    /// <summary>Room between the view and a scrollbar that takes room from it.</summary>
    [Authored(Signed = true)]
    public float HorizontalScrollbarSpacing
    {
        get => _bars.Horizontal.Spacing;
        set => _bars.Horizontal.Spacing = value;
    }

    [Authored(Signed = true)]
    public float VerticalScrollbarSpacing
    {
        get => _bars.Vertical.Spacing;
        set => _bars.Vertical.Spacing = value;
    }

    /// <summary>What the player sees, in the view's own space, as of the last step.</summary>
    public Area ViewBounds => _measures.View;

    /// <summary>How fast the content moves, in units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Whether a finger or the mouse holds the content.</summary>
    public bool IsDragging
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            OnDragStateChangedEvent?.Invoke(value);
        }
    }

    /// <summary>0 shows the left or lower end, 1 the other one.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            _measures.Update();
            return new Vector2(_measures.GetPosition(AxisX), _measures.GetPosition(AxisY));
        }
        set
        {
            SetNormalizedPosition(value.X, AxisX);
            SetNormalizedPosition(value.Y, AxisY);
        }
    }

    public float HorizontalNormalizedPosition
    {
        get => NormalizedPosition.X;
        set => SetNormalizedPosition(value, AxisX);
    }

    public float VerticalNormalizedPosition
    {
        get => NormalizedPosition.Y;
        set => SetNormalizedPosition(value, AxisY);
    }

    /// <summary>How much of the room that a row around it has left over; -1 for no opinion.</summary>
    public float FlexibleWidth { get; set; } = -1;

    public int LayoutPriority => -1;

    public LayoutSize GetLayoutSize(int axis) => new(-1, -1, axis == AxisX ? FlexibleWidth : -1);

    /// <summary>Whether scrolling is switched on and there is something to move.</summary>
    public bool IsActive() => IsRunning && Content.Exists();

    public void StopMovement() => Velocity = default;

    /// <summary>Asks for a new layout before the next picture.</summary>
    public void SetDirty()
    {
        if (IsActive()) Layout.Mark(Rectangle);
    }

    /// <summary>Asks for a new layout as <see cref="SetDirty"/> does, after the view or a scrollbar was exchanged.</summary>
    public void SetDirtyCaching()
    {
        if (!IsActive()) return;
        Layout.Register(this);
        Layout.Mark(Rectangle);
    }

    /// <summary>Axes that do not scroll keep their place, and less than one unit from the top is the top.</summary>
    public void SetContentAnchoredPosition(Vector2 position)
    {
        var current = Content!.AnchoredPosition;
        if (MathF.Abs(position.Y) < 1 && MathF.Abs(current.Y) < 1) position.Y = 0;
        if (!Horizontal) position.X = current.X;
        if (!Vertical) position.Y = current.Y;
        if (ScrollReport.IsSame(position, current)) return;
        Content.AnchoredPosition = position;
        _measures.Update();
    }

    public void SetHorizontalNormalizedPosition(float value) => SetNormalizedPosition(value, AxisX);

    public void SetVerticalNormalizedPosition(float value) => SetNormalizedPosition(value, AxisY);

    /// <summary>Jumps to a position and says so, for those who must tell a jump from a player's scrolling.</summary>
    public void ForceFocus(Vector2 position)
    {
        NormalizedPosition = position;
        OnForcePositionChangeEvent?.Invoke();
    }

    /// <summary>
    /// The share of the way at which the content has this local position, also beyond the ends; 0 when nothing is hidden.
    /// </summary>
    public float GetNormalizeFromLocal(float localPosition, int axis) => _measures.FromLocal(localPosition, axis);

    /// <summary>The content's local position at a share of the way.</summary>
    public float GetLocalFromNormalize(float normalized, int axis) => _measures.ToLocal(normalized, axis);

    /// <summary>The nearest horizontal place at which the content still fills the view.</summary>
    public float ClampLocalPosition(float localPosition) => _measures.ClampLocal(localPosition);

    /// <summary>-1 while the content moves left, 1 to the right, 0 before it has moved.</summary>
    public int GetScrollHorizontalDirection() => Content!.AnchoredPosition.X.CompareTo(_reported.EarlierPosition.X);

    public void OnDragPrepare(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left) return;
        // A press on a list that still runs is there to stop it: what happens to pass under the finger must not be bought.
        if (Velocity.Length() > FastGlide) pointer.MayClick = false;
        Velocity = default;
    }

    public void OnDragStart(PointerRecord pointer)
    {
        if (_hand.TryStart(pointer)) OnBeginDragEvent?.Invoke();
    }

    public void OnDrag(PointerRecord pointer)
    {
        if (!_hand.TryDrag(pointer)) return;
        OnDragEvent?.Invoke();
        OnPositionChangeEvent?.Invoke();
    }

    public void OnDragEnd(PointerRecord pointer)
    {
        if (_hand.TryEnd(pointer)) OnEndDragEvent?.Invoke();
    }

    public void OnScroll(PointerRecord pointer)
    {
        // Who holds the list moves it by hand.
        if (_fullScreenScroll || IsDragging) return;
        // The wheel takes over a list that still glides, as a finger does.
        StopMovement();
        OnBeginDragEvent?.Invoke();
        ProcessScroll(pointer);
        OnEndDragEvent?.Invoke();
    }

    /// <summary>Takes one step of the mouse wheel.</summary>
    public void ProcessScroll(PointerRecord pointer)
    {
        _hand.Turn(pointer.ScrollDelta);
        OnPositionChangeEvent?.Invoke();
    }

    public void Rebuild(LayoutPhase phase)
    {
        if (phase == LayoutPhase.Before)
        {
            _bars.Prepare();
            return;
        }
        _measures.Update();
        _bars.ShowPosition(default);
        _reported.Update();
        _hasRebuiltLayout = true;
    }

    public void SetLayoutHorizontal() => _bars.FitView();

    public void SetLayoutVertical() => _bars.FitBars();

    /// <summary>Makes sure that the view has been laid out once: before that, positions mean nothing.</summary>
    internal void EnsureLayoutHasRebuilt()
    {
        if (!_hasRebuiltLayout && !Layout.IsRunning) Layout.RebuildAll();
    }

    /// <summary>Goes to where the player has moved a scrollbar.</summary>
    internal void FollowBar(float value, int axis)
    {
        OnBeginDragEvent?.Invoke();
        SetNormalizedPosition(value, axis);
        OnEndDragEvent?.Invoke();
    }

    internal void SetNormalizedPosition(float value, int axis)
    {
        if (!Content.Exists()) return;
        EnsureLayoutHasRebuilt();
        _measures.Update();
        var position = Content.LocalPosition;
        var target = _measures.ToLocal(value, axis);
        if (MathF.Abs(position[axis] - target) > ScrollMeasures.Tolerance)
        {
            position[axis] = target;
            Content.LocalPosition = position;
            var velocity = Velocity;
            velocity[axis] = 0;
            Velocity = velocity;
            _measures.Update();
        }
        OnPositionChangeEvent?.Invoke();
    }

    protected override void OnEnabled()
    {
        _bars.Listen();
        Layout.Register(this);
    }

    protected override void OnDisabled()
    {
        Layout.Unregister(this);
        _bars.Forget();
        _hasRebuiltLayout = false;
        Velocity = default;
        _hand.LetGo();
        Layout.Mark(Rectangle);
    }

    protected override void OnSizeChanged() => SetDirty();

    protected override void OnUpdate()
    {
        if (_fullScreenScroll) _hand.FollowPointer();
    }

    protected override void OnLateUpdate()
    {
        if (!Content.Exists()) return;
        EnsureLayoutHasRebuilt();
        _bars.Switch();
        _measures.Update();
        var delta = Clock.UnscaledDelta;
        var wayBack = _measures.FindWayBack(default);
        if (!IsDragging && !(IsNear(wayBack, default) && IsNear(Velocity, default))) Glide(delta, ref wayBack);
        else if (IsDragging && Inertia && delta > 0)
            Velocity =
                Vector2.Lerp(Velocity, (Content.AnchoredPosition - _reported.Position) / delta, Math.Clamp(delta * 10, 0, 1));

        if (_reported.IsCurrent) return;
        _bars.ShowPosition(wayBack);
        OnValueChanged?.Invoke(NormalizedPosition);
        _reported.Update();
    }

    private static bool IsNear(Vector2 a, Vector2 b) =>
        MathF.Abs(a.X - b.X) < ScrollMeasures.Tolerance && MathF.Abs(a.Y - b.Y) < ScrollMeasures.Tolerance;

    private void Glide(float delta, ref Vector2 wayBack)
    {
        (var position, Velocity) = ScrollGlide.Step(this, wayBack, delta);
        if (_movementType == MovementType.Clamped)
        {
            wayBack = _measures.FindWayBack(position - Content!.AnchoredPosition);
            position += wayBack;
            // At its end a list that cannot be pulled further stands still.
            Velocity = new Vector2(wayBack.X == 0 ? Velocity.X : 0, wayBack.Y == 0 ? Velocity.Y : 0);
        }
        SetContentAnchoredPosition(position);
        OnPositionChangeEvent?.Invoke();
    }
}
