using SkiaSharp;

namespace Farmstead.Engine;

/// <summary>What can be made of a picture besides other colours.</summary>
internal enum PictureFilter
{
    None,

    /// <summary>Without colours, but for a breath of sand.</summary>
    Grey,

    /// <summary>Its shape in white.</summary>
    White,

    /// <summary>White wherever the picture is empty, and the other way round.</summary>
    Inverse,
}

internal static class PictureFilters
{
    private static readonly float[] ToGrey =
    [
        0.21f, 0.72f, 0.07f, 0, 0.05f,
        0.21f, 0.72f, 0.07f, 0, 0.03f,
        0.21f, 0.72f, 0.07f, 0, 0,
        0, 0, 0, 1, 0,
    ];

    private static readonly float[] ToWhite =
    [
        0, 0, 0, 0, 1,
        0, 0, 0, 0, 1,
        0, 0, 0, 0, 1,
        0, 0, 0, 1, 0,
    ];

    public static void Draw(SKCanvas canvas, SKPicture picture, PictureFilter filter)
    {
        if (filter == PictureFilter.None)
        {
            canvas.DrawPicture(picture);
            return;
        }
        using var paint = new SKPaint();
        if (filter == PictureFilter.Inverse)
        {
            canvas.Clear(SKColors.White);
            paint.BlendMode = SKBlendMode.DstOut;
        }
        else paint.ColorFilter = SKColorFilter.CreateColorMatrix(filter == PictureFilter.Grey ? ToGrey : ToWhite);
        canvas.DrawPicture(picture, paint);
    }

    /// <summary>What the filter makes of a plain colour.</summary>
    public static Color Apply(this PictureFilter filter, Color color)
    {
        if (filter == PictureFilter.White) return Color.White with { A = color.A };
        if (filter != PictureFilter.Grey) return color;
        var light = 0.21f * color.R + 0.72f * color.G + 0.07f * color.B;
        return new Color(light, light, light, color.A);
    }
}
