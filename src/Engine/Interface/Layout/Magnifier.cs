namespace Farmstead.Engine;

/// <summary>
/// Shows a window larger where the game's own window is wide, as far as there is room for it: at a desk one sits farther away.
/// </summary>
[NeedsRectangle]
public sealed class Magnifier : Component
{
    /// <summary>A window that hardly grows stays as it is, so that its lines are as sharp as they were drawn.</summary>
    private const float Least = 1.06f;

    /// <summary>How many times larger the window is shown at most.</summary>
    [Authored] private float _most = 1.4f;

    /// <summary>Units of the screen that stay free on each side of the window, such as those above it for the money.</summary>
    [Authored] private Insets _free = new(60, 300, 60, 50);

    protected internal override void OnLateUpdate()
    {
        var factor = Screen.IsWide ? Math.Min(_most, Room()) : 1;
        // The factor may be no number at all: a window that hangs just below the room to keep free shares nothing by nothing.
        if (!(factor >= Least)) factor = 1;
        Transform.UnitSize = factor;
    }

    protected internal override void OnEnabled() => OnLateUpdate();

    /// <summary>
    /// Many windows have a magnifier only in their wide form: in the other one nobody would make them small again.
    /// </summary>
    protected internal override void OnDisabled() => Transform.UnitSize = 1;

    /// <summary>How many times larger the window could be before it reaches an edge: it grows around its pivot.</summary>
    private float Room()
    {
        var area = Rectangle.Area;
        var pivot = Rectangle.LocalPosition;
        var parent = Rectangle.Parent is Rectangle above ? above.Area : new Area(Vector2.Zero, Screen.Size);
        return Math.Min(
            Math.Min(
                Share(pivot.X - parent.Min.X + Screen.Beside - _free.Left, -area.Min.X),
                Share(parent.Max.X + Screen.Beside - _free.Right - pivot.X, area.Max.X)),
            Math.Min(
                Share(pivot.Y - parent.Min.Y - _free.Bottom, -area.Min.Y),
                Share(parent.Max.Y - _free.Top - pivot.Y, area.Max.Y)));
    }

    /// <summary>A side on which the window's pivot lies never reaches an edge.</summary>
    private static float Share(float room, float side) => side > 0 ? room / side : float.MaxValue;
}
