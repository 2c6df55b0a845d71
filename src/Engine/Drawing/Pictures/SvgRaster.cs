using System.Text;
using SkiaSharp;
using Svg.Model;
using Svg.Skia;

namespace Farmstead.Engine;

/// <summary>Turns an SVG file into pixels. Any thread may do this.</summary>
internal static class SvgRaster
{
    /// <summary>The whole picture, with what is empty around it cut away.</summary>
    public static PixelBlock Draw(SvgFile file, SpriteLook look, float pixelsPerUnit)
    {
        using var svg = new SKSvg();
        using var stream = file.Source is { } source ? new MemoryStream(Encoding.UTF8.GetBytes(source)) : (Stream)File.OpenRead(file.FullPath);
        var picture = svg.Load(stream, new SvgParameters(null, look.Style)) ?? throw new FormatException("it is not a drawing.");
        return Draw(file.Size, pixelsPerUnit, canvas => PictureFilters.Draw(canvas, picture, look.Filter));
    }

    /// <summary>What is seen in place of a broken picture.</summary>
    public static PixelBlock DrawStripes(Vector2 size, float pixelsPerUnit)
    {
        const float width = 12;
        return Draw(size, pixelsPerUnit, canvas =>
        {
            using var stripe = new SKPaint { Color = new SKColor(0xE8, 0x55, 0x3D), StrokeWidth = width, IsAntialias = true };
            canvas.Clear(SKColors.White);
            for (var x = -size.Y; x < size.X; x += width * 3) canvas.DrawLine(x - width, size.Y + width, x + size.Y + width, -width, stripe);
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
