using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A request for a popup that speaks of something in the level.</summary>
public interface IAboutPlace
{
    /// <summary>Where the thing stands that the popup speaks of; none when it has gone.</summary>
    Area? Place { get; }
}

/// <summary>
/// Lets a popup stand close beside what it speaks of, at the same height, and point there: so one sees the farm meanwhile. There
/// is room for that in wide windows.
/// </summary>
[NeedsRectangle]
public sealed class BesidePlace : Component, IScreenComponent
{
    /// <summary>
    /// Up to here, as a share of the screen's width, a thing stands on the left and has its popup there; all others have it on
    /// the right.
    /// </summary>
    private const float EndOfLeft = 0.45f;

    /// <summary>How far the tip reaches into the frame of the popup.</summary>
    private const float Frame = 12;

    /// <summary>How much of the popup's edge is round, and bears no tip.</summary>
    private const float Corner = 56;

    /// <summary>The shortest tip: it may reach over the edge of what it points at.</summary>
    private const float ShortestTip = 76;

    /// <summary>How far from the thing the popup stands, where the window has room for that.</summary>
    [Authored] private float _distance = 72;

    /// <summary>
    /// What stays free at the edges of the window: above, the goal and the money, and room for the ribbon; below, the main
    /// buttons.
    /// </summary>
    [Authored] private Insets _free = new(26, 230, 26, 250);

    /// <summary>
    /// The tip that leads from the popup to what it speaks of: a child of the popup, drawn as it points to the right.
    /// </summary>
    [Authored] private Rectangle? _tip;

    /// <summary>The round light over what the popup speaks of.</summary>
    [Authored] private Rectangle? _light;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (!Enabled) return;
        // There may be nothing to point at.
        _tip?.LocalScale = Vector3.Zero;
        OnLateUpdate();
    }

    protected override void OnLateUpdate()
    {
        if (VisualRoot?.ShowData is not IAboutPlace { Place: { } place } || Camera.Level is not { } camera) return;
        PointAt(camera.WorldToScreen(place));
    }

    /// <param name="place">Where the thing is seen on the screen.</param>
    private void PointAt(Area place)
    {
        var (size, screen) = (Rectangle.Size, Screen.Size);
        var isLeft = place.Center.X < screen.X * EndOfLeft;
        var side = isLeft ? -1 : 1;
        var room = Screen.Beside - size.X - _free.Right;
        var edge = isLeft ? Math.Max(place.Min.X - _distance, -room) : Math.Min(place.Max.X + _distance, screen.X + room);
        var center = new Vector2(
            edge + side * size.X / 2,
            Math.Clamp(place.Center.Y, _free.Bottom + size.Y / 2, screen.Y - _free.Top - size.Y / 2));
        Rectangle.Position = new Vector3(center + (Rectangle.Pivot - new Vector2(0.5f)) * size, 0);
        _light?.Position = new Vector3(place.Center, 0);
        if (_tip is null) return;
        _tip.SetSize(0, Math.Max(ShortestTip, Math.Abs(edge - (isLeft ? place.Min : place.Max).X)));
        _tip.LocalScale = new Vector3(-side, 1, 1);
        var reach = Math.Max(0, (size.Y - _tip.Size.Y) / 2 - Corner);
        _tip.AnchoredPosition = new Vector2(side * (Frame - size.X / 2), Math.Clamp(place.Center.Y - center.Y, -reach, reach));
    }
}
