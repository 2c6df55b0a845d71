namespace Farmstead.Engine;

/// <summary>
/// Fades a thing of many parts as one picture: its parts are painted into a page of their own, which is then shown as a whole.
/// Otherwise what the parts hide would show through them. Pages serve again in every frame.
/// </summary>
internal sealed class OnePicture
{
    private const int Step = 64;

    private readonly DrawList _parts = new();
    private readonly SkiaRenderer _renderer = new();
    private readonly List<TexturePage> _pages = [];
    private readonly Painter _painter;
    private int _used;

    public OnePicture(PictureStore pictures) => _painter = new Painter(pictures, _parts);

    /// <summary>The frame is painted from the beginning.</summary>
    public void Begin() => _used = 0;

    public void Draw(Painter painter, float opacity, Action<Painter> drawParts)
    {
        // Once to see how far the parts reach, and once more in their place on the page.
        List(painter, Vector2.Zero, drawParts);
        if (_parts.QuadCount == 0) return;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (ref readonly var vertex in _parts.Vertices)
        {
            min = Vector2.Min(min, vertex.Position);
            max = Vector2.Max(max, vertex.Position);
        }
        var corner = new Vector2(MathF.Floor(min.X), MathF.Floor(min.Y));
        List(painter, corner, drawParts);

        var page = TakePage((int)MathF.Ceiling(max.X - corner.X), (int)MathF.Ceiling(max.Y - corner.Y));
        page.Replace(_renderer.Render(_parts, page.Width, page.Height).GetPixelSpan());
        painter.Quad(
            page, new Matrix3x2(1, 0, 0, -1, corner.X, corner.Y + page.Height), new Area(0, 0, page.Width, page.Height),
            new Area(0, 0, 1, 1), Color.White.WithAlpha(opacity));
    }

    private void List(Painter painter, Vector2 corner, Action<Painter> drawParts)
    {
        _parts.Clear();
        _painter.Frame = painter.Frame;
        _painter.Begin(
            painter.ToPixels * Matrix3x2.CreateTranslation(-corner), clip: null, alpha: 1, Color.White, painter.Filter);
        drawParts(_painter);
    }

    private TexturePage TakePage(int width, int height)
    {
        if (_used == _pages.Count) _pages.Add(new TexturePage(Step, Step));
        var page = _pages[_used];
        if (page.Width < width || page.Height < height)
        {
            page.Drop();
            page = _pages[_used] = new TexturePage(RoundUp(Math.Max(width, page.Width)), RoundUp(Math.Max(height, page.Height)));
        }
        _used++;
        return page;

        static int RoundUp(int size) => (size + Step - 1) / Step * Step;
    }
}
