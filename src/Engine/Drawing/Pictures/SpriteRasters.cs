namespace Farmstead.Engine;

/// <summary>A picture's pixels at one size.</summary>
/// <param name="Step">The size as a step of <see cref="SpriteRasters"/>; 0 is the picture's own size.</param>
/// <param name="Place">None for a picture in which nothing is seen.</param>
/// <param name="Cover">
/// What the quad covers, in units from the picture's upper left corner, y down. It is a little larger than what is seen.
/// </param>
internal sealed record SpriteRaster(int Step, AtlasPlace? Place, Area Cover)
{
    /// <summary>The number of the last frame in which this rasterised copy of a picture was seen.</summary>
    public int SeenAt { get; set; }

    /// <summary>
    /// The area, y up, of the quad that shows this raster when the whole picture is stretched over <paramref name="target"/>.
    /// </summary>
    public Area CoverIn(Area target, Vector2 pictureSize)
    {
        var stretch = target.Size / pictureSize;
        var size = Cover.Size * stretch;
        return new Area(
            new Vector2(target.Min.X + Cover.Min.X * stretch.X, target.Max.Y - Cover.Min.Y * stretch.Y - size.Y), size);
    }
}

/// <summary>
/// The sizes at which a picture lies in the atlas. Its own size comes first; a picture that is shown smaller or larger for a
/// while gets a raster for that size, so that it is sharp. One that only passes through a size, as in a tween, is stretched.
/// </summary>
internal sealed class SpriteRasters
{
    private const int StepsPerDoubling = 3;
    private const int Smallest = -9;
    private const int Largest = 6;
    private const int FramesUntilSteady = 12;

    private readonly List<SpriteRaster> _rasters = [];
    private int _wanted;
    private int _wantedFrames;
    private int _lastFrame;

    /// <summary>Whether a worker thread rasterises this picture now.</summary>
    public bool IsUnderWay { get; set; }

    public bool Any => _rasters.Count > 0;

    public static float ScaleOf(int step) => MathF.Pow(2, (float)step / StepsPerDoubling);

    /// <summary>
    /// Which of a picture's ready-made sizes is best shown at <paramref name="scale"/> times the picture's own size: one that
    /// is shrunk, not stretched.
    /// </summary>
    public static int StepFor(float scale) =>
        Math.Clamp((int)MathF.Ceiling(MathF.Log2(Math.Max(scale, 0.01f)) * StepsPerDoubling - 0.15f), Smallest, Largest);

    public void Add(SpriteRaster raster) => _rasters.Add(raster);

    public void Remove(SpriteRaster raster) => _rasters.Remove(raster);

    public void Clear()
    {
        _rasters.Clear();
        _wantedFrames = 0;
    }

    /// <summary>
    /// The best rasterised copy of a picture that there is. <paramref name="missing"/> is a step in size worth making, once it
    /// was asked for long enough.
    /// </summary>
    /// <param name="isStill">Whether the picture keeps its size, instead of passing through it.</param>
    public SpriteRaster? Find(float scale, int frame, bool isStill, out int? missing)
    {
        missing = null;
        var step = scale is > 0.98f and < 1.02f ? 0 : StepFor(scale);
        SpriteRaster? best = null;
        foreach (var raster in _rasters)
        {
            if (raster.Step == step) return raster;
            // A picture that was drawn too large for its place looks better than one that was drawn too small.
            var isBetter = best is null
                || (best.Step < step ? raster.Step > best.Step : raster.Step > step && raster.Step < best.Step);
            if (isBetter) best = raster;
        }
        if (best is null) missing = Math.Max(step, 0);
        else if (IsSteady(step, frame) || isStill) missing = step;
        return best;
    }

    private bool IsSteady(int step, int frame)
    {
        if (step != _wanted || frame > _lastFrame + 1) _wantedFrames = 0;
        else if (frame != _lastFrame) _wantedFrames++;
        _wanted = step;
        _lastFrame = frame;
        return _wantedFrames >= FramesUntilSteady;
    }
}
