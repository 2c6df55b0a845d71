namespace Farmstead.Engine;

/// <summary>
/// The virtual screen: always 1080 units wide and 1920 to 2400 high, shown scaled and centred in the window. One unit is one
/// canvas unit; y points up. A wider window also shows what goes on beside the screen.
/// </summary>
public sealed class ScreenMetrics
{
    public const float UnitsPerLevelUnit = 100;

    /// <summary>The widest shape of a window: a wider one shows nothing more beside the screen.</summary>
    private const float WidestShape = 32 / 9f;

    /// <summary>What a window of 16:10 shows on each side of the screen, less a pixel for rounding.</summary>
    private const float RoomOfWide = 994;

    public Vector2 Size { get; private set; } = new(1080, 1920);

    /// <summary>How many units the window shows to the left of the screen, and as many to its right.</summary>
    public float Beside { get; private set; }

    /// <summary>
    /// Whether the window is as wide as those on desks, from 16:10 on: what opens in it may then take its wide form.
    /// </summary>
    public bool IsWide => Beside >= RoomOfWide;

    /// <summary>All that the window shows: the screen and what lies beside it.</summary>
    public Area Seen => new(-Beside, 0, Size.X + 2 * Beside, Size.Y);

    /// <summary>The area of the screen that nothing of the system covers; origin at the lower left.</summary>
    public Area SafeArea => new(Vector2.Zero, Size);

    /// <summary>The size of the window in real pixels.</summary>
    public Vector2 WindowSize { get; private set; } = new(1080, 1920);

    /// <summary>How many real pixels one unit of the interface takes.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The upper left corner of the virtual screen in the window, in real pixels.</summary>
    public Vector2 Corner { get; private set; }

    /// <summary>Fits the virtual screen into a window of a size in real pixels.</summary>
    public void Fit(Vector2 window)
    {
        WindowSize = window;
        var height = Math.Clamp(1080 * window.Y / window.X, 1920, 2400);
        Size = new Vector2(1080, MathF.Round(height));
        Scale = Math.Min(window.X / Size.X, window.Y / Size.Y);
        Corner = (window - Size * Scale) / 2;
        Beside = Math.Max(0, (Math.Min(window.X / Scale, Size.Y * WidestShape) - Size.X) / 2);
    }

    /// <summary>Turns a place in the window's pixels (y down) into a point of the virtual screen (y up).</summary>
    public Vector2 FromWindow(Vector2 pixels)
    {
        var point = (pixels - Corner) / Scale;
        return point with { Y = Size.Y - point.Y };
    }

    public Vector2 ToWindow(Vector2 point) => (point with { Y = Size.Y - point.Y }) * Scale + Corner;

    /// <summary>An area of the virtual screen in the window's pixels.</summary>
    public Area ToWindow(Area area) =>
        Area.Between(ToWindow(new Vector2(area.Min.X, area.Max.Y)), ToWindow(new Vector2(area.Max.X, area.Min.Y)));
}
