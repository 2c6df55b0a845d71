namespace Farmstead.Ui;

// What pointer and wheel do.
public sealed partial class CustomScrollRect : IDragPrepare, IDragStart, IDrag, IDragEnd, IScroll
{
    /// <summary>No pointer has this number.</summary>
    private const int NoPointer = int.MaxValue;

    /// <summary>The share of the screen, from its left edge, in which a drag over the whole screen can start.</summary>
    private const float HackHorizontalArea = 0.33f;

    private Vector2 _pointerStartLocalCursor;
    private Vector2 _contentStartPosition;
    private Vector2 _oldMousePos;

    /// <summary>The one pointer that drags; others are ignored until it lets go.</summary>
    private int _currentPointerId = NoPointer;

    /// <summary>A finger or the mouse moves the content now.</summary>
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

    public void OnDragPrepare(PointerRecord pointer)
    {
        if (pointer.Button == PointerButton.Left) Velocity = default;
    }

    public void OnDragStart(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left || !IsActive() || IsDragging) return;
        _currentPointerId = pointer.Id;
        UpdateBounds();
        _pointerStartLocalCursor = pointer.PointIn(ViewRect);
        _contentStartPosition = _content!.AnchoredPosition;
        IsDragging = true;
        OnBeginDragEvent?.Invoke();
    }

    public void OnDrag(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left || !IsActive() || pointer.Id != _currentPointerId) return;
        UpdateBounds();
        var moved = pointer.PointIn(ViewRect) - _pointerStartLocalCursor;
        var target = _contentStartPosition + moved * _scrollSensitivity;
        var offset = CalculateOffset(target - _content!.AnchoredPosition);
        target += offset;
        if (_movementType == MovementType.Elastic)
            target -= new Vector2(RubberDelta(offset.X, ViewBounds.Width), RubberDelta(offset.Y, ViewBounds.Height));
        SetContentAnchoredPosition(target);
        OnDragEvent?.Invoke();
        OnPositionChangeEvent?.Invoke();
    }

    public void OnDragEnd(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left || pointer.Id != _currentPointerId) return;
        EndDrag();
        OnEndDragEvent?.Invoke();
    }

    public void OnScroll(PointerRecord pointer)
    {
        if (!_fullScreenScroll) ProcessScroll(pointer);
    }

    /// <summary>One step of the wheel.</summary>
    public void ProcessScroll(PointerRecord pointer) => ScrollBy(pointer.ScrollDelta);

    protected override void OnUpdate()
    {
        if (_fullScreenScroll) FollowPointer();
    }

    /// <summary>The further the content is pulled past an edge, the less it follows.</summary>
    private float RubberDelta(float overStretching, float viewSize) => overStretching == 0 || viewSize <= 0 ? 0
        : (1 - 1 / (MathF.Abs(overStretching) * _stretchingMultiplier / viewSize + 1)) * viewSize * MathF.Sign(overStretching);

    /// <summary>Down and right go on, up and left go back, also where only one of the axes scrolls.</summary>
    private void ScrollBy(Vector2 wheel)
    {
        if (!IsActive()) return;
        EnsureLayoutHasRebuilt();
        UpdateBounds();
        var isSideways = MathF.Abs(wheel.X) > MathF.Abs(wheel.Y);
        var delta = -wheel;
        if (_vertical && !_horizontal) delta = new Vector2(0, isSideways ? wheel.X : delta.Y);
        else if (_horizontal && !_vertical) delta = new Vector2(isSideways ? delta.X : wheel.Y, 0);

        var position = _content!.AnchoredPosition;
        var target = position + delta * _scrollSensitivity;
        if (_movementType == MovementType.Clamped) target += CalculateOffset(target - position);
        SetContentAnchoredPosition(target);
        UpdateBounds();
    }

    private void FollowPointer()
    {
        var moved = Input.Position - _oldMousePos;
        if (Input.WentDown(PointerButton.Left))
        {
            moved = default;
            if (Input.Position.X < HackHorizontalArea * Screen.Size.X) IsDragging = true;
        }
        if (Input.IsHeld(PointerButton.Left) && IsDragging) ScrollBy(-moved);
        _oldMousePos = Input.Position;
        if (Input.WentUp(PointerButton.Left)) IsDragging = false;
    }

    private void EndDrag()
    {
        _currentPointerId = NoPointer;
        IsDragging = false;
    }
}
