using SkiaSharp;

namespace Farmstead.Engine;

/// <summary>
/// The line around a whole drawing. It lies behind the drawing's own lines, which are even: so what one sees from afar has the
/// strongest line, and it swells and thins as if drawn with a brush.
/// </summary>
internal static class PictureOutline
{
    private const int Directions = 12;

    /// <summary>How far the line reaches beyond the drawing, in units of the virtual screen.</summary>
    private const float Width = 1.7f;

    /// <summary>Light comes from above left: on the other side the line is thicker.</summary>
    private static readonly SKPoint ToShade = new(0.7f, 1);

    public static SKPicture Draw(SKPicture picture, Color color)
    {
        using var line = new SKPaint { ImageFilter = MakeLine(color) };
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(picture.CullRect);
        canvas.DrawPicture(picture, line);
        canvas.DrawPicture(picture);
        return recorder.EndRecording();
    }

    private static SKImageFilter MakeLine(Color color)
    {
        // Shadows on the ground are too faint to get a line.
        using var shape = SKImageFilter.CreateColorFilter(SKColorFilter.CreateColorMatrix(
        [
            0, 0, 0, 0, color.R,
            0, 0, 0, 0, color.G,
            0, 0, 0, 0, color.B,
            0, 0, 0, 5, -4,
        ]));
        var shifted = new SKImageFilter[Directions];
        for (var i = 0; i < Directions; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / Directions);
            var shift = SKMatrix.CreateTranslation(ToShade.X + Width * cosine, ToShade.Y + Width * sine);
            shifted[i] = SKImageFilter.CreateMatrix(shift, new SKSamplingOptions(SKFilterMode.Linear), shape);
        }
        return SKImageFilter.CreateMerge(shifted);
    }
}
