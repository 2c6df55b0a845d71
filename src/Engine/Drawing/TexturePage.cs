using SkiaSharp;

namespace Farmstead.Engine;

/// <summary>An image in memory that the renderer keeps a copy of.</summary>
public sealed class TexturePage
{
    private readonly SKBitmap _bitmap;
    private (int First, int End) _changedRows;

    public TexturePage(int width, int height)
    {
        _bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        (Width, Height) = (width, height);
    }

    /// <summary>A page of textures that the renderer paints.</summary>
    internal TexturePage(int width, int height, DrawList parts)
        : this(width, height) => Parts = parts;

    /// <summary>Makes a page of textures from a finished picture, which is taken over as it is.</summary>
    internal TexturePage(SKBitmap bitmap)
    {
        _bitmap = bitmap;
        (Width, Height) = (bitmap.Width, bitmap.Height);
        MarkChanged(0, Height);
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>
    /// What the renderer paints onto this texture page in every frame that shows it, in place of copying pixels.
    /// </summary>
    public DrawList? Parts { get; }

    /// <summary>
    /// The pixels of the texture page: red, green, blue, opacity; premultiplied. They never move in memory; a dropped page has
    /// none.
    /// </summary>
    public Span<byte> Pixels => IsDropped ? [] : _bitmap.GetPixelSpan();

    /// <summary>
    /// The rows of a page of pictures that have changed since the renderer last asked. The renderer sets this back to (0, 0).
    /// </summary>
    public (int First, int End) ChangedRows
    {
        get => _changedRows;
        set
        {
            _changedRows = value;
            UsedHeight = Math.Max(UsedHeight, value.End);
        }
    }

    /// <summary>The row of the texture page below which no pixels were written yet.</summary>
    public int UsedHeight { get; private set; }

    /// <summary>Whether no picture will show this page of textures any more: the renderer can free its copy.</summary>
    public bool IsDropped { get; private set; }

    internal SKBitmap Bitmap => _bitmap;

    /// <summary>Frees the pixels of a page of textures that nothing will show any more.</summary>
    public void Drop()
    {
        IsDropped = true;
        _bitmap.Dispose();
    }

    internal void Write(int x, int y, PixelBlock block)
    {
        var pixels = Pixels;
        for (var row = 0; row < block.Height; row++) block.RowOf(row).CopyTo(pixels[(((y + row) * Width + x) * 4)..]);
        // The empty rows around a picture smooth its edges, so they are copied with it: the renderer's page may hold anything.
        const int around = Atlas.Border + 1;
        MarkChanged(Math.Max(y - around, 0), Math.Min(y + block.Height + around, Height));
    }

    private void MarkChanged(int top, int bottom)
    {
        var (first, end) = ChangedRows;
        ChangedRows = first == end ? (top, bottom) : (Math.Min(first, top), Math.Max(end, bottom));
    }
}
