using SkiaSharp;

namespace Farmstead.Engine;

/// <summary>
/// Pixels cut out of a larger canvas: red, green, blue, opacity; premultiplied. <see cref="Left"/> and <see cref="Top"/> say
/// where they lay, y down.
/// </summary>
internal sealed record PixelBlock(int Left, int Top, int Width, int Height, byte[] Pixels)
{
    public static readonly PixelBlock Empty = new(0, 0, 0, 0, []);

    /// <summary>Draws into an area of a canvas and cuts away everything around what can be seen.</summary>
    public static PixelBlock Draw(SKRectI area, Action<SKCanvas> draw)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Translate(-area.Left, -area.Top);
        draw(canvas);
        canvas.Flush();
        var block = Trim(bitmap);
        return block with { Left = block.Left + area.Left, Top = block.Top + area.Top };
    }

    private static unsafe PixelBlock Trim(SKBitmap bitmap)
    {
        var (width, height) = (bitmap.Width, bitmap.Height);
        var pixels = (uint*)bitmap.GetPixels();
        var stride = bitmap.RowBytes / 4;
        var top = 0;
        while (top < height && IsEmpty(new ReadOnlySpan<uint>(pixels + top * stride, width))) top++;
        if (top == height) return Empty;
        var bottom = height;
        while (IsEmpty(new ReadOnlySpan<uint>(pixels + (bottom - 1) * stride, width))) bottom--;

        int left = width, right = 0;
        for (var y = top; y < bottom; y++)
        {
            var row = new ReadOnlySpan<uint>(pixels + y * stride, width);
            if (row[..left].IndexOfAnyExcept(0u) is >= 0 and var first) left = first;
            if (row[right..].LastIndexOfAnyExcept(0u) is >= 0 and var last) right += last + 1;
        }

        var cut = new byte[(right - left) * (bottom - top) * 4];
        for (var y = top; y < bottom; y++)
            new ReadOnlySpan<byte>(pixels + y * stride + left, (right - left) * 4).CopyTo(cut.AsSpan((y - top) * (right - left) * 4));
        return new PixelBlock(left, top, right - left, bottom - top, cut);
    }

    private static bool IsEmpty(ReadOnlySpan<uint> row) => row.IndexOfAnyExcept(0u) < 0;
}
