using System.Text.RegularExpressions;
using SkiaSharp;
using Svg.Skia;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>Knows where a picture is painted and where one looks through it.</summary>
internal sealed partial class Paint
{
    /// <summary>Pixels for each unit of a picture.</summary>
    private const float Scale = 0.5f;

    private readonly Dictionary<string, SKBitmap> _pictures = [];

    /// <param name="sprite">The picture.</param>
    /// <param name="point">In the picture's own units, from its pivot, y up.</param>
    public bool IsAt(Sprite sprite, Vector2 point)
    {
        var area = sprite.Area;
        if (!area.Contains(point)) return false;
        if (!_pictures.TryGetValue(sprite.AssetPath, out var picture)) _pictures.Add(sprite.AssetPath, picture = Draw(sprite));
        var pixel = new Vector2(point.X - area.Min.X, area.Max.Y - point.Y) * Scale;
        return picture.GetPixel((int)pixel.X, (int)pixel.Y).Alpha > 128;
    }

    private static SKBitmap Draw(Sprite sprite)
    {
        var source = File.ReadAllText(Path.Combine(TestHost.GameContent, sprite.AssetPath + ".svg"));
        // Colours that figures change; the drawing library knows none of them.
        while (ChangeableColor().IsMatch(source)) source = ChangeableColor().Replace(source, "$1");
        using var drawing = new SKSvg();
        var picture = drawing.FromSvg(source)!;
        var bitmap = new SKBitmap((int)(sprite.Size.X * Scale) + 1, (int)(sprite.Size.Y * Scale) + 1);
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(sprite.Size.X * Scale / picture.CullRect.Width, sprite.Size.Y * Scale / picture.CullRect.Height);
        canvas.Translate(-picture.CullRect.Left, -picture.CullRect.Top);
        canvas.DrawPicture(picture);
        return bitmap;
    }

    [GeneratedRegex(@"var\(--[\w-]+,\s*([^()]+)\)")]
    private static partial Regex ChangeableColor();
}
