namespace Farmstead.Ui;

/// <summary>Lets the player move a list: by one finger or the mouse, and by the wheel.</summary>
internal sealed class ScrollHand(CustomScrollRect scroll, ScrollMeasures measures)
{
    /// <summary>The number that says that no finger or mouse drags the list.</summary>
    private const int NoPointer = int.MaxValue;

    /// <summary>The share of the screen, from its left edge, in which a drag over the whole screen can start.</summary>
    private const float EdgeShare = 0.33f;

    private Vector2 _pointerStart;
    private Vector2 _contentStart;
    private Vector2 _lastPointer;

    /// <summary>The one pointer that drags the list; others are ignored until it lets go.</summary>
    private int _pointer = NoPointer;

    public bool TryStart(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left || !scroll.IsActive() || scroll.IsDragging) return false;
        _pointer = pointer.Id;
        measures.Update();
        _pointerStart = pointer.PointIn(scroll.ViewRect);
        _contentStart = scroll.Content!.AnchoredPosition;
        scroll.IsDragging = true;
        return true;
    }

    public bool TryDrag(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left || !scroll.IsActive() || pointer.Id != _pointer) return false;
        measures.Update();
        var moved = pointer.PointIn(scroll.ViewRect) - _pointerStart;
        var target = _contentStart + moved * scroll.ScrollSensitivity;
        var wayBack = measures.FindWayBack(target - scroll.Content!.AnchoredPosition);
        target += wayBack;
        if (scroll.Movement == CustomScrollRect.MovementType.Elastic)
            target -= new Vector2(Stretch(wayBack.X, measures.View.Width), Stretch(wayBack.Y, measures.View.Height));
        scroll.SetContentAnchoredPosition(target);
        return true;
    }

    public bool TryEnd(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left || pointer.Id != _pointer) return false;
        LetGo();
        return true;
    }

    public void LetGo()
    {
        _pointer = NoPointer;
        scroll.IsDragging = false;
    }

    /// <summary>
    /// Scrolls a list by the mouse wheel: down and right go on, up and left go back, also where only one of the axes scrolls.
    /// </summary>
    public void Turn(Vector2 wheel)
    {
        if (!scroll.IsActive()) return;
        scroll.EnsureLayoutHasRebuilt();
        measures.Update();
        var isSideways = MathF.Abs(wheel.X) > MathF.Abs(wheel.Y);
        var delta = -wheel;
        if (scroll.Vertical && !scroll.Horizontal) delta = new Vector2(0, isSideways ? wheel.X : delta.Y);
        else if (scroll.Horizontal && !scroll.Vertical) delta = new Vector2(isSideways ? delta.X : wheel.Y, 0);

        var position = scroll.Content!.AnchoredPosition;
        var target = position + delta * scroll.ScrollSensitivity;
        // Only a hand pulls a list past its end: it lets go of it again.
        target += measures.FindWayBack(target - position);
        scroll.SetContentAnchoredPosition(target);
        measures.Update();
    }

    /// <summary>Called every frame, for a list that follows the pointer anywhere on the screen.</summary>
    public void FollowPointer()
    {
        var moved = Input.Position - _lastPointer;
        if (Input.WentDown(PointerButton.Left))
        {
            moved = default;
            if (Input.Position.X < EdgeShare * Screen.Size.X) scroll.IsDragging = true;
        }
        if (Input.IsHeld(PointerButton.Left) && scroll.IsDragging) Turn(-moved);
        _lastPointer = Input.Position;
        if (Input.WentUp(PointerButton.Left)) scroll.IsDragging = false;
    }

    /// <summary>The further a list is pulled past its end, the less it follows the finger.</summary>
    private float Stretch(float pulled, float viewSize) => pulled == 0 || viewSize <= 0 ? 0
        : (1 - 1 / (MathF.Abs(pulled) * scroll.StretchingMultiplier / viewSize + 1)) * viewSize * MathF.Sign(pulled);
}
