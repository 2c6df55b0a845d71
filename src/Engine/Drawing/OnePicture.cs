namespace Farmstead.Engine;

/// <summary>
/// Fades a thing of many parts as one picture: its parts are painted into a page of their own, which is then shown as a whole.
/// Otherwise what the parts hide would show through them. Pages serve again in every frame.
/// </summary>
internal sealed class OnePicture(PictureStore pictures)
{
    private readonly List<Layer> _layers = [];
    private int _used;

    /// <summary>Begins a frame, in which everything that is half faded is painted anew.</summary>
    public void Begin() => _used = 0;

    public void Draw(Painter painter, float opacity, Action<Painter> drawParts)
    {
        if (_used == _layers.Count) _layers.Add(new Layer(pictures));
        var layer = _layers[_used];
        if (!layer.List(painter, drawParts, out var corner)) return;
        _used++;
        var page = layer.Page;
        painter.Quad(
            page, new Matrix3x2(1, 0, 0, -1, corner.X, corner.Y + page.Height), new Area(0, 0, page.Width, page.Height),
            new Area(0, 0, 1, 1), Color.White.WithAlpha(opacity));
    }

    /// <summary>
    /// A page on which a half-transparent object of many parts is painted as a whole, before it is drawn faded.
    /// </summary>
    private sealed class Layer
    {
        private const int Step = 64;

        private readonly DrawList _parts = new();
        private readonly Painter _painter;

        public Layer(PictureStore pictures)
        {
            _painter = new Painter(pictures, _parts);
            Page = new TexturePage(Step, Step, _parts);
        }

        public TexturePage Page { get; private set; }

        /// <summary>Collects the parts of an object that fades as one picture. False when there are none.</summary>
        /// <param name="corner">The window's pixel at which the page begins.</param>
        public bool List(Painter painter, Action<Painter> drawParts, out Vector2 corner)
        {
            _parts.Clear();
            _painter.Frame = painter.Frame;
            _painter.Begin(painter.ToPixels, clip: null, alpha: 1, Color.White, painter.Filter);
            drawParts(_painter);
            corner = default;
            if (_parts.QuadCount == 0) return false;
            var reach = _parts.FindReach();
            corner = new Vector2(MathF.Floor(reach.Min.X), MathF.Floor(reach.Min.Y));
            _parts.Move(-corner);
            Grow(reach.Max - corner);
            return true;
        }

        private void Grow(Vector2 size)
        {
            if (Page.Width >= size.X && Page.Height >= size.Y) return;
            Page.Drop();
            Page = new TexturePage(RoundUp(Math.Max(size.X, Page.Width)), RoundUp(Math.Max(size.Y, Page.Height)), _parts);

            static int RoundUp(float size) => (int)MathF.Ceiling(size / Step) * Step;
        }
    }
}
