using System.Collections.Concurrent;

namespace Farmstead.Engine;

/// <summary>
/// All pictures by path, and their pixels. A picture is rasterised on worker threads when it is first drawn: everything that
/// is new in a frame at once.
/// </summary>
public sealed class PictureStore
{
    /// <summary>
    /// The most pixels that the atlas keeps, times the square of the window's scale: with more, large pictures that are out of
    /// sight go. Where that does not help, everything is thrown out, and what is still seen is made again.
    /// </summary>
    private const long MostPixels = 16_000_000;

    private const int FramesUntilResting = 8;

    private readonly string _folder;
    private readonly Dictionary<string, SvgFile> _files = [];
    private readonly Dictionary<(SvgFile File, SpriteLook Look), Sprite> _sprites = [];
    private readonly List<(Sprite Sprite, SpriteRaster Raster, TexturePage Page)> _large = [];
    private readonly List<(Sprite Sprite, int Step)> _missing = [];
    private readonly List<Task> _jobs = [];
    private readonly ConcurrentQueue<Finished> _finished = new();
    private readonly PictureCache _cache;

    /// <summary>
    /// Those that the game knows of but has never shown. They are drawn ahead while there is nothing else to do.
    /// </summary>
    private readonly Queue<Sprite> _foreseen = [];

    private Task _keeping = Task.CompletedTask;
    private Task _drawingAhead = Task.CompletedTask;
    private long _mostPixels;
    private int _framesAtScale;
    private int _lastFrame;
    private float _windowScale;

    internal PictureStore(string folder, string? cacheFolder)
    {
        _cache = new PictureCache(cacheFolder);
        _folder = folder;
        Glyphs = new GlyphStore(Atlas);
    }

    /// <summary>
    /// Whether one frame is looked at for long, as in a picture file, and not followed by others: then it waits until all its
    /// pictures are sharp.
    /// </summary>
    public bool IsStill { get; set; }

    /// <summary>The room that all textures, those of letters too, take in the graphics card.</summary>
    public long TextureBytes => Atlas.PixelCount * 4;

    internal Atlas Atlas { get; } = new();

    internal GlyphStore Glyphs { get; }

    internal AtlasPlace White => Atlas.White;

    /// <summary>Pixels of the window for each unit of the screen, as the pictures were rasterised.</summary>
    internal float Scale { get; private set; } = 1;

    /// <summary>
    /// The picture of a path below the content folder, without ending. One that cannot be read shows a striped square.
    /// </summary>
    public Sprite Get(string path)
    {
        if (!_files.TryGetValue(path, out var file)) _files.Add(path, file = new SvgFile(_folder, path));
        return Get(file, default);
    }

    /// <summary>A drawing that is written in code, in place of a file.</summary>
    /// <param name="name">What the picture is called in the log.</param>
    /// <param name="pivot">The drawing's pivot, as a share of the size from the lower left.</param>
    internal SvgFile Make(string name, string source, Vector2 pivot) => new(_folder, name, source, pivot);

    internal Sprite Get(SvgFile file, SpriteLook look)
    {
        if (!_sprites.TryGetValue((file, look), out var sprite))
        {
            _sprites.Add((file, look), sprite = new Sprite(this, file, look));
            _foreseen.Enqueue(sprite);
        }
        return sprite;
    }

    /// <summary>Waits until all are kept in files: nobody may write once the host has ended.</summary>
    internal void Close() => Task.WaitAny(Task.WhenAll(_keeping, _drawingAhead));

    /// <summary>
    /// Draws one that was never seen, on a worker thread, and keeps it in a file: a window that opens for the first time would
    /// have to wait for all of its pictures at once. To be called now and then while there is nothing else to do.
    /// </summary>
    public void DrawAhead()
    {
        if (!_drawingAhead.IsCompleted || _jobs.Count > 0) return;
        while (_foreseen.TryDequeue(out var sprite))
        {
            if (sprite.Rasters.Any) continue;
            var scale = Scale;
            _drawingAhead = Task.Run(() => KeepUnseen(sprite, scale));
            return;
        }
    }

    /// <summary>Gives back the memory of large pictures that are out of sight. They are made again when they are seen.</summary>
    public void ForgetUnseen() => DropUnseen(0);

    /// <summary>Takes the window's new scale over and throws everything away when too much has piled up.</summary>
    internal void BeginFrame(float scale)
    {
        // While a window is dragged to another size, the old pixels are stretched.
        _framesAtScale = scale == _windowScale ? _framesAtScale + 1 : 0;
        _windowScale = scale;
        // The warm-up of the drawing library waits for the second frame: the first picture should not share the machine with
        // it.
        if (Atlas.Any) SvgRaster.WarmUp();
        if (_mostPixels > 0) DropUnseen(_mostPixels);
        var isResting = _framesAtScale >= FramesUntilResting || scale > Scale * 2 || scale < Scale / 2 || !Atlas.Any;
        if ((scale != Scale && isResting) || (_mostPixels > 0 && Atlas.PixelCount > _mostPixels)) Clear(scale);
        // The shared texture has room for twice the pixels that are needed at first: else the pictures of a single frame would
        // be thrown out at once.
        else if (_mostPixels == 0) _mostPixels = Math.Max((long)(MostPixels * Math.Max(1, scale * scale)), Atlas.PixelCount * 2);
        Deliver();
    }

    /// <summary>
    /// The pixels for showing a picture at <paramref name="scale"/> times its own size. None while it is missing: then the
    /// frame is drawn again after <see cref="MakeMissing"/>.
    /// </summary>
    internal SpriteRaster? Find(Sprite sprite, float scale, int frame)
    {
        var raster = sprite.Rasters.Find(scale, frame, IsStill, out var wanted);
        if (raster is not null) raster.SeenAt = _lastFrame = frame;
        if (wanted is not { } step) return raster;
        if (raster is null || IsStill) _missing.Add((sprite, step));
        else if (!sprite.Rasters.IsUnderWay) Start(sprite, step);
        return raster;
    }

    /// <summary>Rasterises what the last frame could not find. False when nothing was missing.</summary>
    internal bool MakeMissing()
    {
        foreach (var (sprite, step) in _missing)
            if (!sprite.Rasters.IsUnderWay) Start(sprite, step);
        var anyLetter = Glyphs.MakeMissing();
        if (_missing.Count == 0) return anyLetter;
        Task.WaitAll(_jobs);
        Deliver();
        _missing.Clear();
        return true;
    }

    private void Start(Sprite sprite, int step)
    {
        sprite.Rasters.IsUnderWay = true;
        var scale = Scale;
        _jobs.Add(Task.Run(() => _finished.Enqueue(Rasterise(sprite, step, scale))));
    }

    private Finished Rasterise(Sprite sprite, int step, float scale)
    {
        var file = sprite.File;
        var pixelsPerUnit = scale * SpriteRasters.ScaleOf(step);
        try
        {
            if (!file.IsBroken)
            {
                var drawing = file.ReadAll();
                var key = _cache.KeyOf(drawing, sprite.Look, pixelsPerUnit);
                if (_cache.Read(key) is { } kept) return new Finished(sprite, step, scale, kept, null);
                return new Finished(sprite, step, scale, SvgRaster.Draw(file, drawing, sprite.Look, pixelsPerUnit), key);
            }
        }
        catch (Exception exception)
        {
            file.Break(exception.Message);
        }
        return new Finished(sprite, step, scale, SvgRaster.DrawStripes(file.Size, pixelsPerUnit), null);
    }

    private void KeepUnseen(Sprite sprite, float scale)
    {
        var file = sprite.File;
        try
        {
            if (file.IsBroken) return;
            var drawing = file.ReadAll();
            var key = _cache.KeyOf(drawing, sprite.Look, scale);
            if (!_cache.Has(key)) _cache.Keep(key, SvgRaster.Draw(file, drawing, sprite.Look, scale));
        }
        catch (Exception exception)
        {
            file.Break(exception.Message);
        }
    }

    /// <summary>
    /// Places finished pictures, the highest first: they lie closest then, and take the same room whichever was done first.
    /// </summary>
    private void Deliver()
    {
        _jobs.RemoveAll(static j => j.IsCompleted);
        if (_finished.IsEmpty) return;
        var finished = new List<Finished>();
        while (_finished.TryDequeue(out var next)) finished.Add(next);
        foreach (var done in finished.OrderByDescending(static done => done.Block.Height))
        {
            done.Sprite.Rasters.IsUnderWay = false;
            if (done.Scale == Scale) Add(done.Sprite, Place(done.Step, done.Block, mayTake: done.KeepAs is null));
            if (done.KeepAs is { } key) Keep(key, done.Block);
            else done.Block.Dispose();
        }
    }

    /// <summary>
    /// Writes the file. The method stands apart, since its caller runs in every frame and would allocate what the task needs even
    /// without one.
    /// </summary>
    private void Keep(string key, PixelBlock block) =>
        _keeping = Task.WhenAll(_keeping, Task.Run(() => _cache.Keep(key, block)));

    private void Add(Sprite sprite, SpriteRaster raster)
    {
        sprite.Rasters.Add(raster);
        raster.SeenAt = _lastFrame;
        if (raster.Place is { Page: var page } && Atlas.IsOwnPage(page)) _large.Add((sprite, raster, page));
    }

    /// <summary>What was out of sight for the longest time goes first.</summary>
    private void DropUnseen(long mostPixels)
    {
        while (Atlas.PixelCount > mostPixels && _large.Count > 0)
        {
            var (sprite, raster, page) = _large.MinBy(static large => large.Raster.SeenAt);
            if (raster.SeenAt >= _lastFrame) return;
            sprite.Rasters.Remove(raster);
            Atlas.DropOwnPage(page);
            _large.Remove((sprite, raster, page));
        }
    }

    private SpriteRaster Place(int step, PixelBlock block, bool mayTake)
    {
        if (block.Width == 0) return new SpriteRaster(step, null, default);
        var pixelsPerUnit = Scale * SpriteRasters.ScaleOf(step);
        var corner = new Vector2(block.Left - Atlas.Border, block.Top - Atlas.Border);
        var size = new Vector2(block.Width + 2 * Atlas.Border, block.Height + 2 * Atlas.Border);
        return new SpriteRaster(step, Atlas.Add(block, mayTake), new Area(corner / pixelsPerUnit, size / pixelsPerUnit));
    }

    private void Clear(float scale)
    {
        Scale = scale;
        _mostPixels = 0;
        Atlas.Clear();
        _large.Clear();
        Glyphs.Clear();
        _foreseen.Clear();
        foreach (var sprite in _sprites.Values)
        {
            sprite.Rasters.Clear();
            _foreseen.Enqueue(sprite);
        }
    }

    /// <summary>What a worker thread has made.</summary>
    /// <param name="KeepAs">The picture's name in the cache, where it is new there.</param>
    private readonly record struct Finished(Sprite Sprite, int Step, float Scale, PixelBlock Block, string? KeepAs);
}
