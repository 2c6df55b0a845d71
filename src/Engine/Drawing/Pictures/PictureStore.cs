using System.Collections.Concurrent;

namespace Farmstead.Engine;

/// <summary>
/// All pictures by path, and their pixels. A picture is rasterised on worker threads when it is first drawn: everything that
/// is new in a frame at once.
/// </summary>
public sealed class PictureStore
{
    /// <summary>So many pixels in the atlas, times the square of the window's scale, and what is not seen any more is thrown out.</summary>
    private const long MostPixels = 32_000_000;

    private readonly string _folder;
    private readonly Dictionary<string, SvgFile> _files = [];
    private readonly Dictionary<(SvgFile File, string? Style), Sprite> _sprites = [];
    private readonly List<(Sprite Sprite, int Step)> _missing = [];
    private readonly List<Task> _jobs = [];
    private readonly ConcurrentQueue<(Sprite Sprite, int Step, float Scale, PixelBlock Block)> _finished = new();

    internal PictureStore(string folder)
    {
        _folder = folder;
        Glyphs = new GlyphStore(Atlas);
    }

    internal Atlas Atlas { get; } = new();

    internal GlyphStore Glyphs { get; }

    internal AtlasPlace White => Atlas.White;

    /// <summary>Grows when everything in the atlas was thrown away.</summary>
    internal int Generation { get; private set; }

    /// <summary>Pixels of the window for each unit of the screen, as the pictures were rasterised.</summary>
    internal float Scale { get; private set; } = 1;

    /// <summary>The picture of a path below the content folder, without ending. One that cannot be read shows a striped square.</summary>
    public Sprite Get(string path)
    {
        if (!_files.TryGetValue(path, out var file)) _files.Add(path, file = new SvgFile(_folder, path));
        return Get(file, style: null);
    }

    /// <summary>A picture that is written in code, in place of a file.</summary>
    /// <param name="name">What it is called in the log.</param>
    /// <param name="pivot">As a share of the size from the lower left.</param>
    internal Sprite Make(string name, string source, Vector2 pivot) => Get(new SvgFile(_folder, name, source) { Pivot = pivot }, style: null);

    internal Sprite Get(SvgFile file, IReadOnlyDictionary<string, Color> colors) =>
        Get(file, $"svg{{{string.Concat(colors.OrderBy(static c => c.Key, StringComparer.Ordinal).Select(static c => $"--{c.Key}:{c.Value};"))}}}");

    internal void Prepare(Sprite sprite)
    {
        if (sprite.Rasters is { Any: false, IsUnderWay: false }) Start(sprite, 0);
    }

    /// <summary>Takes the window's new scale over and throws everything away when too much has piled up.</summary>
    internal void BeginFrame(float scale)
    {
        if (scale != Scale || Atlas.PixelCount > MostPixels * Math.Max(1, scale * scale)) Clear(scale);
        Deliver();
    }

    /// <summary>
    /// The pixels for showing a picture at <paramref name="scale"/> times its own size. None while it is missing: then the
    /// frame is drawn again after <see cref="MakeMissing"/>.
    /// </summary>
    internal SpriteRaster? Find(Sprite sprite, float scale, int frame)
    {
        var raster = sprite.Rasters.Find(scale, frame, out var wanted);
        if (wanted is not { } step) return raster;
        if (raster is null) _missing.Add((sprite, step));
        else if (!sprite.Rasters.IsUnderWay) Start(sprite, step);
        return raster;
    }

    /// <summary>Rasterises what the frame could not find. False when nothing was missing.</summary>
    internal bool MakeMissing()
    {
        var anyLetter = Glyphs.MakeMissing();
        if (_missing.Count == 0) return anyLetter;
        foreach (var (sprite, step) in _missing)
            if (!sprite.Rasters.IsUnderWay) Start(sprite, step);
        Task.WaitAll(_jobs);
        Deliver();
        _missing.Clear();
        return true;
    }

    private Sprite Get(SvgFile file, string? style)
    {
        if (!_sprites.TryGetValue((file, style), out var sprite)) _sprites.Add((file, style), sprite = new Sprite(this, file, style));
        return sprite;
    }

    private void Start(Sprite sprite, int step)
    {
        sprite.Rasters.IsUnderWay = true;
        var scale = Scale;
        _jobs.Add(Task.Run(() => _finished.Enqueue((sprite, step, scale, Rasterise(sprite, scale * SpriteRasters.ScaleOf(step))))));
    }

    private static PixelBlock Rasterise(Sprite sprite, float pixelsPerUnit)
    {
        var file = sprite.File;
        try
        {
            if (!file.IsBroken) return SvgRaster.Draw(file, sprite.Style, pixelsPerUnit);
        }
        catch (Exception exception)
        {
            file.Break(exception.Message);
        }
        return SvgRaster.DrawStripes(file.Size, pixelsPerUnit);
    }

    private void Deliver()
    {
        while (_finished.TryDequeue(out var done))
        {
            done.Sprite.Rasters.IsUnderWay = false;
            if (done.Scale == Scale) done.Sprite.Rasters.Add(Place(done.Step, done.Block));
        }
        _jobs.RemoveAll(static j => j.IsCompleted);
    }

    private SpriteRaster Place(int step, PixelBlock block)
    {
        if (block.Width == 0) return new SpriteRaster(step, null, default);
        var pixelsPerUnit = Scale * SpriteRasters.ScaleOf(step);
        var cover = new Area(block.Left - Atlas.Border, block.Top - Atlas.Border, block.Width + 2 * Atlas.Border, block.Height + 2 * Atlas.Border);
        return new SpriteRaster(step, Atlas.Add(block), new Area(cover.Min / pixelsPerUnit, cover.Size / pixelsPerUnit));
    }

    private void Clear(float scale)
    {
        Scale = scale;
        Generation++;
        Atlas.Clear();
        Glyphs.Clear();
        foreach (var sprite in _sprites.Values) sprite.Rasters.Clear();
    }
}
