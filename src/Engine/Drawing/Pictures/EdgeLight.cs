using SkiaSharp;

namespace Farmstead.Engine;

/// <summary>A narrow warm light along those edges of a picture that face a lamp or a low sun, inside of its outline.</summary>
internal static class EdgeLight
{
    /// <summary>How wide a picture's outline is, which stays dark, and the light behind it.</summary>
    private const float Outline = 5;
    private const float Width = 9;

    /// <summary>What is thinner, as an eye or a rope, would be nothing but edge.</summary>
    private const float Thinnest = 22;

    private static readonly SKColor Warm = new(0xFF, 0xDC, 0x8C, 0xE0);

    /// <summary>Leaves only what is solid: the shadow on the ground has no edge that could be lit.</summary>
    private static readonly byte[] ToSolid =
        [.. Enumerable.Range(0, 256).Select(static value => (byte)Math.Clamp(value * 2 - 255, 0, 255))];

    private static readonly byte[] ToWhite = [.. Enumerable.Repeat((byte)255, 256)];

    /// <param name="direction">Points to the light, y up.</param>
    public static void Draw(SKCanvas canvas, SKPicture picture, Vector2 direction)
    {
        if (direction.Length() < 0.1f) return;
        var inwards = new Vector2(-direction.X, direction.Y) / direction.Length();
        using var solid = SKColorFilter.CreateTable(ToSolid, ToWhite, ToWhite, ToWhite);
        using var light = new SKPaint
        {
            BlendMode = SKBlendMode.SrcATop, ColorFilter = SKColorFilter.CreateBlendMode(Warm, SKBlendMode.SrcIn),
        };
        canvas.SaveLayer(light);
        using (var shape = new SKPaint { ColorFilter = solid }) DrawAt(Outline, shape);
        using (var rest = new SKPaint { ColorFilter = solid, BlendMode = SKBlendMode.DstOut }) DrawAt(Outline + Width, rest);
        using (var thick = new SKPaint { ColorFilter = solid, BlendMode = SKBlendMode.DstIn }) DrawAt(-Thinnest, thick);
        canvas.Restore();

        void DrawAt(float way, SKPaint paint)
        {
            canvas.Save();
            canvas.Translate(inwards.X * way, inwards.Y * way);
            canvas.DrawPicture(picture, paint);
            canvas.Restore();
        }
    }
}
