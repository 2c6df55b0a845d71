namespace Farmstead.Ui;

/// <summary>
/// Moves one content rectangle inside a view: by dragging, by the wheel, with its scrollbars and by code. Every list of the
/// game scrolls with it.
/// </summary>
public sealed partial class CustomScrollRect : Component, ILayoutElement
{
    public const int AxisX = 0;
    public const int AxisY = 1;

    /// <summary>Rests, and counts as unchanged, within so many units.</summary>
    private const float Tolerance = 0.01f;

    /// <summary>What moves.</summary>
    [Authored] private Rectangle? _content;

    [Authored] private bool _horizontal = true;
    [Authored] private bool _vertical = true;
    [Authored] private MovementType _movementType = MovementType.Elastic;

    /// <summary>How far the content follows a drag past the view's edges: more is softer.</summary>
    [Authored] private float _stretchingMultiplier = 0.55f;

    /// <summary>Seconds that the content takes to spring back.</summary>
    [Authored] private float _elasticity = 0.1f;

    /// <summary>Goes on moving after a drag.</summary>
    [Authored] private bool _inertia = true;

    /// <summary>The share of the speed that is left after one second.</summary>
    [Authored] private float _decelerationRate = 0.135f;

    /// <summary>Units that the content moves for one unit of the pointer or the wheel.</summary>
    [Authored] private float _scrollSensitivity = 1;

    /// <summary>Where the content is seen; left out, the component's own rectangle.</summary>
    [Authored] private Rectangle? _viewport;

    /// <summary>Follows the pointer anywhere on the screen, once pressed near the left edge.</summary>
    [Authored] private bool _fullScreenScroll;

    private Rectangle? _viewRect;
    private Area _contentBounds;
    private Vector2 _prevPosition;
    private Vector2 _prevChangedHorizontalPosition;
    private Area _prevContentBounds;
    private Area _prevViewBounds;
    private bool _hasRebuiltLayout;

    /// <summary>Hears of the normalised position.</summary>
    public delegate void ScrollRectEvent(Vector2 normalizedPosition);

    public event Action? OnBeginDragEvent;

    public event Action? OnEndDragEvent;

    /// <summary>After a drag has moved the content.</summary>
    public event Action? OnDragEvent;

    /// <summary>After every step of a movement and whenever code sets a position, also the one that it had.</summary>
    public event Action? OnPositionChangeEvent;

    /// <summary>After <see cref="ForceFocus"/>.</summary>
    public event Action? OnForcePositionChangeEvent;

    public event Action<bool>? OnDragStateChangedEvent;

    /// <summary>Once a frame, when the position, the view or the content's size is another one.</summary>
    public event ScrollRectEvent? OnValueChanged;

    public enum MovementType
    {
        /// <summary>The content may go anywhere.</summary>
        Unrestricted = 0,

        /// <summary>The content can be pulled past the view's edges and springs back.</summary>
        Elastic = 1,

        /// <summary>The content always fills the view.</summary>
        Clamped = 2,
    }

    public Rectangle? Content
    {
        get => _content;
        set => _content = value;
    }

    public bool Horizontal
    {
        get => _horizontal;
        set => _horizontal = value;
    }

    public bool Vertical
    {
        get => _vertical;
        set => _vertical = value;
    }

    public MovementType Movement
    {
        get => _movementType;
        set => _movementType = value;
    }

    public float StretchingMultiplier
    {
        get => _stretchingMultiplier;
        set => _stretchingMultiplier = value;
    }

    public float Elasticity
    {
        get => _elasticity;
        set => _elasticity = value;
    }

    public bool Inertia
    {
        get => _inertia;
        set => _inertia = value;
    }

    public float DecelerationRate
    {
        get => _decelerationRate;
        set => _decelerationRate = value;
    }

    public float ScrollSensitivity
    {
        get => _scrollSensitivity;
        set => _scrollSensitivity = value;
    }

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

    /// <summary>The view in its own space, as of the last step.</summary>
    public Area ViewBounds { get; private set; }

    /// <summary>Units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>How much room the list takes of what a row around it has left over; -1 for no opinion.</summary>
    public float FlexibleWidth { get; set; } = -1;

    public int LayoutPriority => -1;

    public LayoutSize GetLayoutSize(int axis) => new(-1, -1, axis == AxisX ? FlexibleWidth : -1);

    /// <summary>Switched on, and with something to move.</summary>
    public bool IsActive() => IsRunning && _content.Exists();

    public void StopMovement() => Velocity = default;

    /// <summary>Lays the list out before the next picture.</summary>
    public void SetDirty()
    {
        if (IsActive()) Layout.Mark(Rectangle);
    }

    /// <summary>As <see cref="SetDirty"/>, after the view or a scrollbar was exchanged.</summary>
    public void SetDirtyCaching()
    {
        if (!IsActive()) return;
        Layout.Register(this);
        Layout.Mark(Rectangle);
    }

    /// <summary>Moves the content. Axes that do not scroll keep their place, and less than one unit from the top is the top.</summary>
    public void SetContentAnchoredPosition(Vector2 position)
    {
        var current = _content!.AnchoredPosition;
        if (MathF.Abs(position.Y) < 1 && MathF.Abs(current.Y) < 1) position.Y = 0;
        if (!_horizontal) position.X = current.X;
        if (!_vertical) position.Y = current.Y;
        if (IsSame(position, current)) return;
        _content.AnchoredPosition = position;
        UpdateBounds();
    }

    /// <summary>-1 while the content moves left, 1 to the right, 0 before it has moved.</summary>
    public int GetScrollHorizontalDirection() => _content!.AnchoredPosition.X.CompareTo(_prevChangedHorizontalPosition.X);

    protected override void OnEnabled()
    {
        ListenToScrollbars();
        Layout.Register(this);
    }

    protected override void OnDisabled()
    {
        Layout.Unregister(this);
        ForgetScrollbars();
        _hasRebuiltLayout = false;
        Velocity = default;
        EndDrag();
        Layout.Mark(Rectangle);
    }

    protected override void OnSizeChanged() => SetDirty();

    private static bool IsSame(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < 1e-10f;

    private static bool IsSame(Area a, Area b) => IsSame(a.Center, b.Center) && IsSame(a.Size / 2, b.Size / 2);

    private static bool IsNear(Vector2 a, Vector2 b) => MathF.Abs(a.X - b.X) < Tolerance && MathF.Abs(a.Y - b.Y) < Tolerance;

    /// <summary>Positions mean nothing before the first layout.</summary>
    private void EnsureLayoutHasRebuilt()
    {
        if (!_hasRebuiltLayout && !Layout.IsRunning) Layout.RebuildAll();
    }

    /// <summary>Measures view and content. A content that is smaller than the view counts as large, grown away from its pivot.</summary>
    private void UpdateBounds()
    {
        ViewBounds = ViewRect.Area;
        _contentBounds = GetBounds();
        if (!_content.Exists()) return;
        var excess = Vector2.Max(ViewBounds.Size - _contentBounds.Size, Vector2.Zero);
        _contentBounds = new Area(_contentBounds.Min - excess * _content.Pivot, _contentBounds.Size + excess);
    }

    /// <summary>The content in the view's space.</summary>
    private Area GetBounds()
    {
        if (!_content.Exists()) return default;
        Span<Vector3> corners = stackalloc Vector3[4];
        _content.GetWorldCorners(corners);
        var toView = ViewRect.WorldToLocal;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var corner in corners)
        {
            var point = Vector3.Transform(corner, toView);
            min = Vector2.Min(min, new Vector2(point.X, point.Y));
            max = Vector2.Max(max, new Vector2(point.X, point.Y));
        }
        return Area.Between(min, max);
    }

    /// <summary>How far the content, moved by so much, would have to go back to fill the view.</summary>
    private Vector2 CalculateOffset(Vector2 delta)
    {
        if (_movementType == MovementType.Unrestricted) return default;
        var offset = Vector2.Zero;
        var (min, max) = (_contentBounds.Min + delta, _contentBounds.Max + delta);
        if (_horizontal)
        {
            if (min.X > ViewBounds.Min.X) offset.X = ViewBounds.Min.X - min.X;
            else if (max.X < ViewBounds.Max.X) offset.X = ViewBounds.Max.X - max.X;
        }
        if (_vertical)
        {
            if (max.Y < ViewBounds.Max.Y) offset.Y = ViewBounds.Max.Y - max.Y;
            else if (min.Y > ViewBounds.Min.Y) offset.Y = ViewBounds.Min.Y - min.Y;
        }
        return offset;
    }

    /// <summary>Remembers what was reported last.</summary>
    private void UpdatePrevData()
    {
        var position = _content.Exists() ? _content.AnchoredPosition : default;
        if (_content.Exists() && position.X != _prevPosition.X) _prevChangedHorizontalPosition = _prevPosition;
        _prevPosition = position;
        _prevContentBounds = _contentBounds;
        _prevViewBounds = ViewBounds;
    }
}
