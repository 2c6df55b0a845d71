namespace Farmstead.Engine;

/// <summary>The last step of what a frame shows: layout until it is clean, callbacks before drawing, the draw list.</summary>
public sealed class FrameDrawing
{
    private readonly Painter _painter;
    private readonly MistBanks _mist;
    private Vector2 _screenSize;
    private Matrix3x2 _toWindow;

    /// <summary>The matrix that leads from the level to the window; all 0 while no camera shows the level.</summary>
    private Matrix3x2 _levelToWindow;
    private Area _window;

    internal FrameDrawing(string contentFolder, string? pictureCache)
    {
        Pictures = new PictureStore(contentFolder, pictureCache);
        _painter = new Painter(Pictures, List);
        _mist = new MistBanks(Pictures, List);
        OnePicture = new OnePicture(Pictures);
    }

    /// <summary>Raised once in every frame when the layout stands; what is changed by then is still shown.</summary>
    public event Action? BeforeDrawing;

    /// <summary>The picture of the last drawn frame.</summary>
    public DrawList List { get; } = new();

    /// <summary>
    /// All visible things from back to front, as they are drawn. Whoever looks for the thing under the pointer starts at the
    /// end.
    /// </summary>
    public DrawOrder Order { get; } = new();

    public PictureStore Pictures { get; }

    /// <summary>The light of the place that is shown.</summary>
    public SceneLook Look { get; } = new();

    /// <summary>Draws things of many parts as one picture, so that they can be faded.</summary>
    internal OnePicture OnePicture { get; }

    /// <summary>The running cameras of the level; the last one shows it.</summary>
    internal List<Camera> LevelCameras { get; } = [];

    internal void Step(bool draw)
    {
        FitCanvases();
        Layout.RebuildAll();
        Listeners.Tell(BeforeDrawing, "Before drawing");
        Layout.RebuildAll();
        if (!draw) return;

        Pictures.BeginFrame(Screen.Scale);
        _painter.Frame = Clock.Frame;
        do Paint();
        while (Pictures.MakeMissing());
    }

    private void FitCanvases()
    {
        if (_screenSize == Screen.Size) return;
        _screenSize = Screen.Size;
        _ = Order.Entries;
        for (var i = 0; i < Order.Canvases.Count; i++) Order.Canvases[i].FitToScreen();
    }

    private void Paint()
    {
        var entries = Order.Entries;
        var camera = Camera.Level;
        _toWindow = new Matrix3x2(
            Screen.Scale, 0, 0, -Screen.Scale, Screen.Corner.X, Screen.Corner.Y + Screen.Size.Y * Screen.Scale);
        _levelToWindow = camera is null ? default : camera.View * _toWindow;
        _window = Screen.ToWindow(Screen.Seen);
        SpreadGroups();
        SpreadClips();

        List.Clear();
        OnePicture.Begin();
        List.Background = camera?.Background ?? Color.Black;
        _mist.Begin(Look.Fog, _levelToWindow, _window);
        foreach (ref readonly var entry in entries)
        {
            _mist.DrawBehind(entry.Place);
            Paint(entry);
        }
    }

    private void Paint(in DrawEntry entry)
    {
        var alpha = entry.Group?.TotalAlpha ?? 1;
        var toPixels = Drawable.DrawnToWorld(entry.Drawable.Transform) * (entry.InLevel ? _levelToWindow : _toWindow);
        if (alpha <= 0 || toPixels.GetDeterminant() == 0) return;
        if (entry is { InLevel: false, Drawable: Graphic graphic }) Snap(ref toPixels, graphic);

        var clip = entry.Clip?.PixelArea ?? _window;
        var (tint, flash, filter) = entry.Drawable.GetLook();
        if (entry is { Canvas: null, Group: { } group })
        {
            tint *= group.TotalLight;
            if (filter == PictureFilter.None) filter = group.TotalFilter;
        }
        _painter.Begin(toPixels, clip, alpha, tint, filter);
        Draw(entry.Drawable);
        if (flash == 0) return;
        _painter.Begin(toPixels, clip, alpha * flash, Color.White, PictureFilter.White);
        Draw(entry.Drawable);
    }

    /// <summary>Moves a picture or text that rests in its own size onto whole pixels, which keeps it sharp.</summary>
    private static void Snap(ref Matrix3x2 toPixels, Graphic graphic)
    {
        if (toPixels.M12 != 0 || Math.Abs(toPixels.M11 - Screen.Scale) > 0.001f) return;
        var area = graphic.Rectangle.Area;
        var corner = Vector2.Transform(new Vector2(area.Min.X, area.Max.Y), toPixels);
        toPixels.Translation += new Vector2(MathF.Round(corner.X), MathF.Round(corner.Y)) - corner;
    }

    private void Draw(Drawable drawable)
    {
        try
        {
            drawable.Draw(_painter);
        }
        catch (Exception exception)
        {
            Failures.Report(drawable, exception, drawable);
        }
    }

    private void SpreadGroups()
    {
        foreach (var group in Order.Groups)
        {
            group.TotalAlpha = group.Alpha * (group.Above?.TotalAlpha ?? 1);
            group.TotalFilter = group.FindFilter();
            group.TotalLight = group is { HasOwnLight: false, Above: { } above } ? group.Light * above.TotalLight : group.Light;
        }
    }

    private void SpreadClips()
    {
        foreach (var clip in Order.Clips)
        {
            var toPixels = Drawable.DrawnToWorld(clip.Transform) * (clip.InLevel ? _levelToWindow : _toWindow);
            clip.PixelArea = clip.Rectangle.Area.Transform(toPixels).Intersect(clip.Above?.PixelArea ?? _window);
        }
    }
}
