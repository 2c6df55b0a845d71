using SkiaSharp;

namespace Farmstead.Engine;

/// <summary>
/// The pixels of something that was drawn on its own: red, green, blue, opacity; premultiplied. <see cref="Left"/> and <see
/// cref="Top"/> say where it lay, y down. There is at least one transparent pixel around it.
/// </summary>
internal sealed class PixelBlock : IDisposable
{
    /// <summary>
    /// The most pixels that a drawing may have to be drawn at once. Larger ones are done in bands, by several threads.
    /// </summary>
    private const int MostInOnePiece = 500_000;

    private const int BandHeight = 256;

    private readonly SKBitmap _bitmap;
    private bool _isTaken;

    private PixelBlock(SKBitmap bitmap, SKRectI seen, int left, int top)
    {
        _bitmap = bitmap;
        Seen = seen;
        (Left, Top) = (left, top);
    }

    public int Left { get; }

    public int Top { get; }

    public int Width => Seen.Width;

    public int Height => Seen.Height;

    /// <summary>The part of the bitmap of <see cref="TakeBitmap"/> that this block of pixels covers.</summary>
    public SKRectI Seen { get; }

    /// <summary>Draws an area of a canvas. The call may come from several threads at once.</summary>
    public static PixelBlock Draw(SKRectI area, Action<SKCanvas> draw)
    {
        var bitmap = MakeBitmap(area.Width, area.Height);
        if (bitmap.Width * bitmap.Height <= MostInOnePiece) DrawBand(0);
        else Parallel.For(0, (bitmap.Height + BandHeight - 1) / BandHeight, DrawBand);
        var seen = FindSeen(bitmap);
        return new PixelBlock(bitmap, seen, area.Left + seen.Left - 1, area.Top + seen.Top - 1);

        void DrawBand(int band)
        {
            var top = band * BandHeight;
            var height = bitmap.Width * bitmap.Height <= MostInOnePiece
                ? bitmap.Height
                : Math.Min(BandHeight, bitmap.Height - top);
            var info = bitmap.Info.WithSize(bitmap.Width, height);
            using var surface = SKSurface.Create(info, bitmap.GetPixels() + top * bitmap.RowBytes, bitmap.RowBytes);
            var canvas = surface.Canvas;
            canvas.Translate(1 - area.Left, 1 - area.Top - top);
            canvas.ClipRect(area);
            draw(canvas);
            canvas.Flush();
        }
    }

    /// <summary>Makes an empty block of pixels. The calling code fills its rows with a picture.</summary>
    public static PixelBlock Make(int left, int top, int width, int height) =>
        new(MakeBitmap(width, height), new SKRectI(1, 1, 1 + width, 1 + height), left, top);

    public Span<byte> RowOf(int row) =>
        _bitmap.GetPixelSpan().Slice((row + Seen.Top) * _bitmap.RowBytes + Seen.Left * 4, Width * 4);

    /// <summary>
    /// Gives the bitmap with the picture's pixels to a new owner, with <see cref="Seen"/> in it. This block still reads from
    /// it.
    /// </summary>
    public SKBitmap TakeBitmap()
    {
        _isTaken = true;
        return _bitmap;
    }

    public void Dispose()
    {
        if (!_isTaken) _bitmap.Dispose();
    }

    private static SKBitmap MakeBitmap(int width, int height) =>
        new(new SKImageInfo(width + 2, height + 2, SKColorType.Rgba8888, SKAlphaType.Premul));

    private static SKRectI FindSeen(SKBitmap bitmap)
    {
        var pixels = bitmap.GetPixelSpan();
        var seen = new SKRectI(bitmap.Width, bitmap.Height, 0, 0);
        for (var y = 0; y < bitmap.Height; y++)
        {
            var row = pixels.Slice(y * bitmap.RowBytes, bitmap.Width * 4);
            var first = row.IndexOfAnyExcept((byte)0);
            if (first < 0) continue;
            var last = row.LastIndexOfAnyExcept((byte)0);
            seen = new SKRectI(Math.Min(seen.Left, first / 4), Math.Min(seen.Top, y), Math.Max(seen.Right, last / 4 + 1), y + 1);
        }
        return seen.Right == 0 ? SKRectI.Empty : seen;
    }
}
