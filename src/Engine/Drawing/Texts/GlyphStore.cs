using SkiaSharp;

namespace Farmstead.Engine;

/// <summary>
/// Which pixels of a letter are wanted: a shape at a size in pixels, made wider by a stroke for outlines and bold letters.
/// </summary>
/// <param name="Shift">How far right of a whole pixel the letter starts, 0 to 1.</param>
internal readonly record struct GlyphKey(Font Font, ushort Id, float PixelSize, float Stroke, float Shift = 0)
{
    private const float SmallSize = 28;
    private const int Steps = 4;

    /// <summary>
    /// Finds the drawing of a letter that is to begin between two pixels, and the whole pixel from which it is drawn. Small
    /// letters would stand unevenly if each kept to whole pixels.
    /// </summary>
    public GlyphKey At(float x, out float start)
    {
        var rounded = PixelSize < SmallSize ? MathF.Round(x * Steps) / Steps : MathF.Round(x);
        start = MathF.Floor(rounded);
        return this with { Shift = rounded - start };
    }
}

/// <summary>A letter's pixels.</summary>
/// <param name="Place">None for a letter without ink.</param>
/// <param name="Offset">From the letter's start on the base line to the quad's upper left corner, in pixels, y down.</param>
internal readonly record struct GlyphRaster(AtlasPlace? Place, Vector2 Offset, Vector2 Size);

/// <summary>The pixels of all letters that were drawn: white, so that any colour can tint them.</summary>
internal sealed class GlyphStore(Atlas shared)
{
    private const int FallbackPageSize = 512;

    private readonly Dictionary<GlyphKey, GlyphRaster> _rasters = [];
    private readonly Dictionary<Font, Atlas> _fallbacks = [];
    private readonly HashSet<GlyphKey> _missing = [];

    /// <summary>
    /// Finds the pixels of a letter; false while they are missing: then the frame is drawn again after <see
    /// cref="MakeMissing"/>.
    /// </summary>
    public bool TryGet(in GlyphKey key, out GlyphRaster raster)
    {
        if (_rasters.TryGetValue(key, out raster)) return true;
        _missing.Add(key);
        return false;
    }

    public bool MakeMissing()
    {
        if (_missing.Count == 0) return false;
        Make([.. _missing]);
        _missing.Clear();
        return true;
    }

    private void Make(GlyphKey[] keys)
    {
        var blocks = new PixelBlock[keys.Length];
        Parallel.For(0, keys.Length, i => blocks[i] = Draw(keys[i]));
        for (var i = 0; i < keys.Length; i++)
        {
            using var block = blocks[i];
            _rasters[keys[i]] = Place(AtlasOf(keys[i].Font), block);
        }
    }

    public void Clear()
    {
        _rasters.Clear();
        foreach (var atlas in _fallbacks.Values) atlas.Clear();
        _fallbacks.Clear();
    }

    public void Forget(Font font)
    {
        foreach (var key in _rasters.Keys)
            if (key.Font == font) _rasters.Remove(key);
        if (_fallbacks.Remove(font, out var atlas)) atlas.Clear();
    }

    private static GlyphRaster Place(Atlas atlas, PixelBlock block)
    {
        if (block.Width == 0) return default;
        return new GlyphRaster(
            atlas.Add(block), new Vector2(block.Left - Atlas.Border, block.Top - Atlas.Border),
            new Vector2(block.Width + 2 * Atlas.Border, block.Height + 2 * Atlas.Border));
    }

    private static PixelBlock Draw(GlyphKey key)
    {
        using var font = new SKFont(key.Font.Typeface, key.PixelSize)
        {
            Hinting = SKFontHinting.None,
            Subpixel = true,
            LinearMetrics = true,
        };
        using var path = font.GetGlyphPath(key.Id);
        if (path is null || path.IsEmpty) return PixelBlock.Draw(default, static _ => { });
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        if (key.Stroke > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = key.Stroke;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        path.Transform(SKMatrix.CreateTranslation(key.Shift, 0));
        var bounds = path.Bounds;
        bounds.Inflate(key.Stroke / 2 + 1, key.Stroke / 2 + 1);
        return PixelBlock.Draw(SKRectI.Ceiling(bounds, outwards: true), canvas => canvas.DrawPath(path, paint));
    }

    /// <summary>Fallback fonts keep to pages of their own, since they can be large and are forgotten as a whole.</summary>
    private Atlas AtlasOf(Font font)
    {
        if (font == Font.Main) return shared;
        if (!_fallbacks.TryGetValue(font, out var atlas)) _fallbacks.Add(font, atlas = new Atlas(FallbackPageSize));
        return atlas;
    }
}
