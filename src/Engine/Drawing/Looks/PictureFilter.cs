using SkiaSharp;

namespace Farmstead.Engine;

/// <summary>The filters that can make another picture of a picture, besides changing its colours.</summary>
internal enum PictureFilter
{
    None,

    /// <summary>The picture as if of dry sand: only light and shade are left.</summary>
    Grey,

    /// <summary>The picture as if of polished gold, with dark lines.</summary>
    Golden,

    /// <summary>The picture as a plain white shape.</summary>
    White,

    /// <summary>The opposite of the picture's shape: white wherever the picture is empty.</summary>
    Inverse,

    /// <summary>The picture with its dark lines made lighter: for things that matter less than those beside them.</summary>
    Soft,

    /// <summary>The picture with a warm light on the edges that face left.</summary>
    LitFromLeft,

    /// <summary>The picture with a warm light on the edges that face right.</summary>
    LitFromRight,
}

internal static class PictureFilters
{
    private static readonly float[] ToGrey =
    [
        0.160f, 0.547f, 0.053f, 0, 0.21f,
        0.183f, 0.626f, 0.061f, 0, 0.085f,
        0.184f, 0.631f, 0.061f, 0, 0.015f,
        0, 0, 0, 1, 0,
    ];

    private static readonly float[] ToWhite =
    [
        0, 0, 0, 0, 1,
        0, 0, 0, 0, 1,
        0, 0, 0, 0, 1,
        0, 0, 0, 1, 0,
    ];

    /// <summary>How light a colour is, in all of its parts.</summary>
    private static readonly float[] ToLightness =
    [
        0.3f, 0.59f, 0.11f, 0, 0,
        0.3f, 0.59f, 0.11f, 0, 0,
        0.3f, 0.59f, 0.11f, 0, 0,
        0, 0, 0, 1, 0,
    ];

    /// <summary>The gold of a picture from its darkest lines to its brightest lights.</summary>
    private static readonly (float Lightness, Color Color)[] Gold =
    [
        (0, new(0.3f, 0.17f, 0.06f)), (0.27f, new(0.42f, 0.24f, 0.08f)), (0.45f, new(0.85f, 0.53f, 0.08f)),
        (0.66f, new(1, 0.76f, 0.16f)), (0.86f, new(1, 0.89f, 0.42f)), (1, new(1, 0.98f, 0.82f)),
    ];

    private static readonly byte[][] ToGold =
        [.. new Func<Color, float>[] { static c => c.R, static c => c.G, static c => c.B }.Select(static part =>
            Enumerable.Range(0, 256).Select(value => (byte)(255 * part(Gild(value / 255f)))).ToArray())];

    private static readonly byte[] Unchanged = [.. Enumerable.Range(0, 256).Select(static value => (byte)value)];

    /// <summary>Lifts every colour that is darker than the middle, the more the darker it is.</summary>
    private static readonly byte[] ToSoft = [.. Enumerable.Range(0, 256).Select(static value => (byte)Soften(value))];

    public static void Draw(SKCanvas canvas, SKPicture picture, PictureFilter filter)
    {
        if (filter == PictureFilter.None)
        {
            canvas.DrawPicture(picture);
            return;
        }
        if (filter is PictureFilter.LitFromLeft or PictureFilter.LitFromRight)
        {
            canvas.DrawPicture(picture);
            EdgeLight.Draw(canvas, picture, new Vector2(filter == PictureFilter.LitFromLeft ? -1 : 1, 1));
            return;
        }
        using var paint = new SKPaint();
        if (filter == PictureFilter.Inverse)
        {
            canvas.Clear(SKColors.White);
            paint.BlendMode = SKBlendMode.DstOut;
        }
        else paint.ColorFilter = filter switch
        {
            PictureFilter.Soft => SKColorFilter.CreateTable(Unchanged, ToSoft, ToSoft, ToSoft),
            PictureFilter.Golden => SKColorFilter.CreateCompose(
                SKColorFilter.CreateTable(Unchanged, ToGold[0], ToGold[1], ToGold[2]), SKColorFilter.CreateColorMatrix(ToLightness)),
            _ => SKColorFilter.CreateColorMatrix(filter == PictureFilter.Grey ? ToGrey : ToWhite),
        };
        canvas.DrawPicture(picture, paint);
    }

    /// <summary>Whether something of a picture's own colours is left under the filter, so that light on it can be seen.</summary>
    public static bool LeavesColors(this PictureFilter filter) => filter is not (PictureFilter.White or PictureFilter.Inverse);

    /// <summary>The filter that a picture needs which is drawn mirrored: its other side faces the light then.</summary>
    public static PictureFilter Mirrored(this PictureFilter filter) => filter switch
    {
        PictureFilter.LitFromLeft => PictureFilter.LitFromRight,
        PictureFilter.LitFromRight => PictureFilter.LitFromLeft,
        _ => filter,
    };

    /// <summary>The colour that a plain colour becomes.</summary>
    public static Color Apply(this PictureFilter filter, Color color)
    {
        if (filter == PictureFilter.White) return Color.White with { A = color.A };
        if (filter == PictureFilter.Golden) return Gild(0.3f * color.R + 0.59f * color.G + 0.11f * color.B) with { A = color.A };
        if (filter == PictureFilter.Soft)
            return new Color(Soften(color.R * 255) / 255, Soften(color.G * 255) / 255, Soften(color.B * 255) / 255, color.A);
        if (filter != PictureFilter.Grey) return color;
        return new Color(Row(0), Row(5), Row(10), color.A);

        float Row(int at) =>
            Math.Min(1, ToGrey[at] * color.R + ToGrey[at + 1] * color.G + ToGrey[at + 2] * color.B + ToGrey[at + 4]);
    }

    private static Color Gild(float lightness)
    {
        var next = Math.Max(1, Array.FindIndex(Gold, step => step.Lightness >= lightness));
        var (from, to) = (Gold[next - 1], Gold[next]);
        return Color.Lerp(from.Color, to.Color, (lightness - from.Lightness) / (to.Lightness - from.Lightness));
    }

    private static float Soften(float value) => value + 48 * Math.Max(0, 1 - value / 200);
}
