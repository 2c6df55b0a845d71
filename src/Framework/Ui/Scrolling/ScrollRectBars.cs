using static Farmstead.Ui.CustomScrollRect;

namespace Farmstead.Ui;

/// <summary>The two bars beside a list, and what they leave of its room.</summary>
internal sealed class ScrollRectBars(CustomScrollRect scroll, ScrollMeasures measures)
{
    public ScrollRectBar Horizontal { get; } = new(scroll, measures, AxisX);

    public ScrollRectBar Vertical { get; } = new(scroll, measures, AxisY);

    public void Listen()
    {
        Horizontal.Listen();
        Vertical.Listen();
    }

    public void Forget()
    {
        Horizontal.Forget();
        Vertical.Forget();
    }

    /// <summary>Shows and hides the scrollbars as they are needed.</summary>
    public void Switch()
    {
        Vertical.Switch();
        Horizontal.Switch();
    }

    /// <param name="wayBack">How far the list was pulled past its end: the scrollbars shrink by that.</param>
    public void ShowPosition(Vector2 wayBack)
    {
        Horizontal.ShowPosition(wayBack);
        Vertical.ShowPosition(wayBack);
    }

    /// <summary>Prepares the scrollbars of a list before its layout.</summary>
    public void Prepare()
    {
        var canExpand = scroll.ViewRect.Parent == scroll.Transform && Horizontal.IsInside && Vertical.IsInside;
        Horizontal.Prepare(canExpand);
        Vertical.Prepare(canExpand);
    }

    /// <summary>
    /// Gives the view of a list what the scrollbars leave it. A bar may be needed only because the other one takes room.
    /// </summary>
    public void FitView()
    {
        if (!Horizontal.CanExpandView && !Vertical.CanExpandView) return;
        scroll.ViewRect.AnchorMin = Vector2.Zero;
        scroll.ViewRect.AnchorMax = Vector2.One;
        TakeFromView(right: 0, bottom: 0);
        if (Vertical.CanExpandView) TakeFromView(Vertical.Room, 0);
        if (!Horizontal.CanExpandView || !measures.HidesSome(AxisX)) return;
        TakeFromView(-scroll.ViewRect.OffsetMax.X, Horizontal.Room);
        if (Vertical.CanExpandView) TakeFromView(Vertical.Room, scroll.ViewRect.OffsetMin.Y);
    }

    /// <summary>Keeps the scrollbars out of the corner where both would end.</summary>
    public void FitBars()
    {
        if (Vertical.CanExpandView && Horizontal.Bar.Exists())
        {
            var bar = Horizontal.Bar.Rectangle;
            (bar.AnchorMin, bar.AnchorMax) = (bar.AnchorMin with { X = 0 }, bar.AnchorMax with { X = 1 });
            (bar.OffsetMin, bar.OffsetMax) = (bar.OffsetMin with { X = 0 }, bar.OffsetMax with { X = -Vertical.Room });
        }
        if (Horizontal.CanExpandView && Vertical.Bar.Exists())
        {
            var bar = Vertical.Bar.Rectangle;
            (bar.AnchorMin, bar.AnchorMax) = (bar.AnchorMin with { Y = 0 }, bar.AnchorMax with { Y = 1 });
            (bar.OffsetMin, bar.OffsetMax) = (bar.OffsetMin with { Y = Horizontal.Room }, bar.OffsetMax with { Y = 0 });
        }
        measures.Update();
    }

    private void TakeFromView(float right, float bottom)
    {
        scroll.ViewRect.OffsetMin = new Vector2(0, bottom);
        scroll.ViewRect.OffsetMax = new Vector2(-right, 0);
        if (scroll.Content.Exists()) Layout.Rebuild(scroll.Content);
        measures.Update();
    }
}

/// <summary>One bar beside a list: when it is seen, what it shows, and the room it takes.</summary>
internal sealed class ScrollRectBar(CustomScrollRect scroll, ScrollMeasures measures, int axis)
{
    private float _thickness;

    /// <summary>
    /// The scrollbar is being moved to where the list's content is: what it reports meanwhile is no wish of the player.
    /// </summary>
    private bool _isShowingPosition;

    public Scrollbar? Bar
    {
        get;
        set
        {
            if (scroll.IsRunning) Forget();
            field = value;
            if (scroll.IsRunning) Listen();
            scroll.SetDirtyCaching();
        }
    }

    public ScrollbarVisibility Visibility
    {
        get;
        set
        {
            field = value;
            scroll.SetDirtyCaching();
        }
    }

    public float Spacing
    {
        get;
        set
        {
            field = value;
            scroll.SetDirty();
        }
    }

    /// <summary>Whether the view of a list takes the scrollbar's room while that is hidden.</summary>
    public bool CanExpandView { get; private set; }

    public float Room => measures.HidesSome(axis) ? _thickness + Spacing : 0;

    /// <summary>Whether the scrollbar belongs to the list, or there is none.</summary>
    public bool IsInside => !Bar.Exists() || Bar.Transform.Parent == scroll.Transform;

    public void Listen()
    {
        if (Bar.Exists()) Bar.Changed += Scroll;
    }

    public void Forget() => Bar?.Changed -= Scroll;

    public void Prepare(bool canExpand)
    {
        CanExpandView = canExpand && Bar.Exists() && Visibility == ScrollbarVisibility.AutoHideAndExpandViewport;
        _thickness = Bar.Exists() ? Bar.Rectangle.Size[1 - axis] : 0;
    }

    public void Switch()
    {
        var isNeeded = measures.HidesSome(axis);
        if (!Bar.Exists() || Visibility == ScrollbarVisibility.Permanent || Bar.Object.Active == isNeeded) return;
        Bar.Object.Active = isNeeded;
        // The scrollbar has come or gone: the scrolled list gives up the bar's room, or takes it back.
        scroll.SetDirty();
    }

    public void ShowPosition(Vector2 wayBack)
    {
        if (!Bar.Exists()) return;
        _isShowingPosition = true;
        var content = measures.Content.Size[axis];
        Bar.Size = content > 0 ? (measures.View.Size[axis] - MathF.Abs(wayBack[axis])) / content : 1;
        Bar.Value = measures.GetPosition(axis);
        _isShowingPosition = false;
    }

    private void Scroll(float position)
    {
        if (!_isShowingPosition) scroll.FollowBar(position, axis);
    }
}
