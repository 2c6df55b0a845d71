using SkiaSharp;
using Svg.Skia;

namespace Farmstead.Engine;

/// <summary>
/// Drawings of light, and the part of them that lies over a picture. The picture's pixels are made with it, so that a frame costs
/// no more than without.
/// </summary>
/// <param name="Part">As shares of the drawings' size, from the lower left.</param>
internal sealed record PaintedLight(SvgFile Color, SvgFile? Direction, SvgFile? ShadowMask, Area Part)
{
    /// <summary>The drawings, in the order in which they stand above.</summary>
    public IEnumerable<SvgFile> Files => new[] { Color, Direction, ShadowMask }.OfType<SvgFile>();

    /// <summary>Lays the light on a picture that is already drawn.</summary>
    public void Shine(SKCanvas canvas, SKPicture picture, Vector2 size)
    {
        if (Direction is not null) EdgeLight.Draw(canvas, picture, FindDirection(Direction));
        Multiply(canvas, Color, size);
        if (ShadowMask is not null) Multiply(canvas, ShadowMask, size);
    }

    private void Multiply(SKCanvas canvas, SvgFile file, Vector2 size)
    {
        using var svg = new SKSvg();
        using var paint = new SKPaint { BlendMode = SKBlendMode.Modulate };
        var drawing = SvgRaster.Load(svg, file.ReadAll());
        canvas.Save();
        Fit(canvas, file, size);
        canvas.DrawPicture(drawing, paint);
        canvas.Restore();
    }

    /// <summary>Where the light comes from in the middle of the picture: red is to the right, green is up.</summary>
    private Vector2 FindDirection(SvgFile file)
    {
        using var svg = new SKSvg();
        using var pixel = new SKBitmap(1, 1);
        using var canvas = new SKCanvas(pixel);
        Fit(canvas, file, Vector2.One);
        canvas.DrawPicture(SvgRaster.Load(svg, file.ReadAll()));
        canvas.Flush();
        var color = pixel.GetPixel(0, 0);
        var direction = new Vector2(color.Red, color.Green) / 127.5f - Vector2.One;
        return Part.Width < 0 ? direction with { X = -direction.X } : direction;
    }

    /// <summary>Stretches a drawing so that the wanted part of it covers a size.</summary>
    private void Fit(SKCanvas canvas, SvgFile file, Vector2 size)
    {
        var whole = size / Part.Size;
        canvas.Translate(-Part.Min.X * whole.X, (Part.Max.Y - 1) * whole.Y);
        canvas.Scale(whole.X / file.Size.X, whole.Y / file.Size.Y);
    }
}
