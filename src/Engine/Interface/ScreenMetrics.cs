namespace Farmstead.Engine;

/// <summary>
/// The virtual screen: always 1080 units wide and 1920 to 2400 high, shown scaled and centred in the window. One unit is one
/// canvas unit; y points up.
/// </summary>
public sealed class ScreenMetrics
{
    public const float UnitsPerLevelUnit = 100;

    public Vector2 Size { get; private set; } = new(1080, 1920);

    /// <summary>What nothing of the system covers; origin at the lower left.</summary>
    public Area SafeArea => new(Vector2.Zero, Size);

    /// <summary>The window in real pixels.</summary>
    public Vector2 WindowSize { get; private set; } = new(1080, 1920);

    /// <summary>Real pixels of one unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The upper left corner of the virtual screen in the window, in real pixels.</summary>
    public Vector2 Corner { get; private set; }

    /// <summary>Fits the virtual screen into a window of so many real pixels.</summary>
    public void Fit(Vector2 window)
    {
        WindowSize = window;
        var height = Math.Clamp(1080 * window.Y / window.X, 1920, 2400);
        Size = new Vector2(1080, MathF.Round(height));
        Scale = Math.Min(window.X / Size.X, window.Y / Size.Y);
        Corner = (window - Size * Scale) / 2;
    }

    /// <summary>From window pixels (y down) to the virtual screen (y up).</summary>
    public Vector2 FromWindow(Vector2 pixels)
    {
        var point = (pixels - Corner) / Scale;
        return point with { Y = Size.Y - point.Y };
    }

    public Vector2 ToWindow(Vector2 point) => (point with { Y = Size.Y - point.Y }) * Scale + Corner;
}
