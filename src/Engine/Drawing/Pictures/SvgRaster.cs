using SkiaSharp;
using Svg.Model;
using Svg.Skia;

namespace Farmstead.Engine;

/// <summary>Turns an SVG file into pixels. Any thread may do this.</summary>
internal static class SvgRaster
{
    private static int _isWarm;

    /// <summary>Draws the whole picture, with what is empty around it cut away.</summary>
    /// <param name="drawing">All that the file holds.</param>
    public static PixelBlock Draw(SvgFile file, byte[] drawing, SpriteLook look, float pixelsPerUnit)
    {
        using var svg = new SKSvg();
        var picture = Load(svg, drawing, look.Style);
        using var outlined = file.Outline is { } color ? PictureOutline.Draw(svg, picture, color) : null;
        return Draw(file.Size, pixelsPerUnit, canvas =>
        {
            PictureFilters.Draw(canvas, outlined ?? picture, look.Filter);
            if (look.Light is { } light && look.Filter.LeavesColors()) light.Shine(canvas, picture, file.Size);
        });
    }

    public static SKPicture Load(SKSvg svg, byte[] drawing, string? style = null)
    {
        using var stream = new MemoryStream(drawing);
        return svg.Load(stream, new SvgParameters(null, style)) ?? throw new FormatException("it is not a drawing.");
    }

    /// <summary>
    /// Loads what drawing needs, on a worker thread: where all pictures of the first frame were kept from the last start, the
    /// first new picture would otherwise be seen to wait for it.
    /// </summary>
    public static void WarmUp()
    {
        if (Interlocked.Exchange(ref _isWarm, 1) != 0) return;
        Task.Run(static () =>
        {
            const string dot =
                "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'><circle cx='4' cy='4' r='3' stroke='#000'/></svg>";
            var file = new SvgFile("", "dot", dot);
            Draw(file, file.ReadAll(), default, 1).Dispose();
        });
    }

    /// <summary>The stripes that are seen in place of a broken picture.</summary>
    public static PixelBlock DrawStripes(Vector2 size, float pixelsPerUnit)
    {
        const float width = 12;
        return Draw(size, pixelsPerUnit, canvas =>
        {
            using var stripe = new SKPaint { Color = new SKColor(0xE8, 0x55, 0x3D), StrokeWidth = width, IsAntialias = true };
            canvas.Clear(SKColors.White);
            for (var x = -size.Y; x < size.X; x += width * 3)
                canvas.DrawLine(x - width, size.Y + width, x + size.Y + width, -width, stripe);
        });
    }

    private static PixelBlock Draw(Vector2 size, float pixelsPerUnit, Action<SKCanvas> draw)
    {
        var pixels = size * pixelsPerUnit;
        return PixelBlock.Draw(new SKRectI(0, 0, (int)MathF.Ceiling(pixels.X), (int)MathF.Ceiling(pixels.Y)), canvas =>
        {
            canvas.Scale(pixelsPerUnit);
            draw(canvas);
        });
    }
}
