namespace Farmstead.Window;

/// <summary>Brings the engine's draw lists onto a window.</summary>
public interface IScreen : IDisposable
{
    /// <summary>The name that the window library gives to the renderer.</summary>
    string Name { get; }

    /// <summary>
    /// How many of the window's pixels each drawn one covers along a side: more than 1 only where a window is larger than any
    /// display.
    /// </summary>
    float Stretch { get; }

    /// <summary>Draws a whole frame; it is seen after <see cref="Present"/>.</summary>
    void Draw(DrawList list);

    void Present();

    /// <summary>
    /// Copies a part of the frame that was drawn and is not yet shown, as red, green, blue and opacity, row by row.
    /// </summary>
    void Read(int left, int top, int width, int height, Span<byte> pixels);

    /// <summary>The graphics device forgot its textures: they are made anew.</summary>
    void ForgetTextures();
}
