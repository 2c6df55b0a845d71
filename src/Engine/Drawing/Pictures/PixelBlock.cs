using SkiaSharp;

namespace Farmstead.Engine;

/// <summary>
/// What can be seen of something that was drawn on its own: red, green, blue, opacity; premultiplied. <see cref="Left"/> and
/// <see cref="Top"/> say where it lay, y down.
/// </summary>
internal sealed class PixelBlock : IDisposable
{
    /// <summary>Drawings with more pixels are done in bands, by several threads.</summary>
    private const int MostInOnePiece = 500_000;

    private const int BandHeight = 256;

    private readonly SKBitmap _bitmap;
    private readonly SKRectI _seen;

    private PixelBlock(SKBitmap bitmap, SKPointI corner)
    {
        _bitmap = bitmap;
        _seen = FindSeen();
        (Left, Top) = (corner.X + _seen.Left, corner.Y + _seen.Top);
    }

    public int Left { get; }

    public int Top { get; }

    public int Width => _seen.Width;

    public int Height => _seen.Height;

    /// <summary>Draws an area of a canvas. The call may come from several threads at once.</summary>
    public static PixelBlock Draw(SKRectI area, Action<SKCanvas> draw)
    {
        var bitmap = new SKBitmap(new SKImageInfo(Math.Max(area.Width, 1), Math.Max(area.Height, 1), SKColorType.Rgba8888, SKAlphaType.Premul));
        if (bitmap.Width * bitmap.Height <= MostInOnePiece) DrawBand(0, bitmap.Height);
        else Parallel.For(0, (bitmap.Height + BandHeight - 1) / BandHeight, band => DrawBand(band * BandHeight, Math.Min(BandHeight, bitmap.Height - band * BandHeight)));
        return new PixelBlock(bitmap, area.Location);

        void DrawBand(int top, int height)
        {
            using var surface = SKSurface.Create(bitmap.Info.WithSize(bitmap.Width, height), bitmap.GetPixels() + top * bitmap.RowBytes, bitmap.RowBytes);
            surface.Canvas.Clear();
            surface.Canvas.Translate(-area.Left, -area.Top - top);
            draw(surface.Canvas);
            surface.Canvas.Flush();
        }
    }

    public void CopyRow(int row, Span<byte> target) => RowOf(row + _seen.Top)[(_seen.Left * 4)..(_seen.Right * 4)].CopyTo(target);

    public void Dispose() => _bitmap.Dispose();

    private unsafe ReadOnlySpan<byte> RowOf(int y) => new((byte*)_bitmap.GetPixels() + y * _bitmap.RowBytes, _bitmap.Width * 4);

    private SKRectI FindSeen()
    {
        var seen = new SKRectI(_bitmap.Width, _bitmap.Height, 0, 0);
        for (var y = 0; y < _bitmap.Height; y++)
        {
            var row = RowOf(y);
            var first = row.IndexOfAnyExcept((byte)0);
            if (first < 0) continue;
            var last = row.LastIndexOfAnyExcept((byte)0);
            seen = new SKRectI(Math.Min(seen.Left, first / 4), Math.Min(seen.Top, y), Math.Max(seen.Right, last / 4 + 1), y + 1);
        }
        return seen.Right == 0 ? SKRectI.Empty : seen;
    }
}
