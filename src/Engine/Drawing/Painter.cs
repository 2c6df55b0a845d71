namespace Farmstead.Engine;

/// <summary>
/// Takes the drawing calls of one frame and writes four-cornered pieces for the graphics card. Sizes are in the drawable's own
/// units, y up: the painter knows the way from there to the window, the clip and the opacity that the groups above ask for.
/// </summary>
public sealed class Painter
{
    private readonly PictureStore _pictures;
    private readonly DrawList _list;
    private Area? _clip;
    private Color _tint;
    private PictureFilter _filter;

    internal Painter(PictureStore pictures, DrawList list)
    {
        _pictures = pictures;
        _list = list;
    }

    /// <summary>The matrix that leads from the drawable's own units to window pixels.</summary>
    public Matrix3x2 ToPixels { get; private set; }

    /// <summary>How the things that are drawn next mix with the colours beneath.</summary>
    public Blending Blending { get; set; }

    internal int Frame { get; set; }

    /// <summary>Window pixels for each unit of the virtual screen.</summary>
    internal float ScreenScale => _pictures.Scale;

    /// <summary>The opacity that the groups above a drawn thing ask for.</summary>
    internal float Alpha { get; private set; }

    internal PictureFilter Filter => _filter;

    /// <summary>
    /// Whether anything drawn in this area could be seen. A drawable that asks beforehand costs nothing outside the screen.
    /// </summary>
    public bool Sees(Area area) => _clip is not { } clip || area.Transform(ToPixels).Overlaps(clip);

    /// <summary>Draws a picture at its own size, with its pivot at 0,0 of <paramref name="place"/>.</summary>
    public void Picture(Sprite sprite, in Matrix3x2 place, Color color)
    {
        var toPixels = place * ToPixels;
        // On the way to the window everything is turned upside down once; what is mirrored besides is not.
        var filter = toPixels.GetDeterminant() > 0 ? _filter.Mirrored() : _filter;
        if (Find(sprite, ScaleOf(toPixels), filter) is not { Place: { } pixels } raster) return;
        Quad(pixels.Page, toPixels, raster.CoverIn(sprite.Area, sprite.Size), pixels.Texture, color);
    }

    /// <summary>Draws a picture at its own size in upright strips side by side, each in a colour of its own.</summary>
    public void Picture(Sprite sprite, IReadOnlyList<Color> strips)
    {
        if (Find(sprite, ScaleOf(ToPixels)) is not { Place: { } pixels } raster) return;
        var size = new Vector2(sprite.Area.Width / strips.Count, sprite.Area.Height);
        for (var i = 0; i < strips.Count; i++)
        {
            var strip = new Area(sprite.Area.Min + new Vector2(i * size.X, 0), size);
            Piece(pixels.Page, raster.CoverIn(sprite.Area, sprite.Size), pixels.Texture, strip, strips[i]);
        }
    }

    /// <summary>Draws a picture at its own size, as the wind bends it at its place in the level.</summary>
    public void Swaying(Sprite sprite, in Matrix3x2 toLevel, Color color)
    {
        if (Find(sprite, ScaleOf(ToPixels)) is { Place: { } pixels } raster)
            SwayingShape.Draw(this, pixels, raster.CoverIn(sprite.Area, sprite.Size), sprite.Sway!, toLevel, color);
    }

    /// <summary>Stretches a picture over an area; its slice borders keep their size.</summary>
    /// <param name="window">An area outside of which nothing of the picture is shown, as in a bar that fills.</param>
    /// <param name="borderScale">Makes the slice borders larger or smaller than drawn.</param>
    public void Picture(Sprite sprite, Area area, Color color, Area? window = null, float borderScale = 1)
    {
        if (area.Width <= 0 || area.Height <= 0) return;
        var isSliced = sprite.Slice != default && area.Size != sprite.Size;
        var scale = isSliced ? ScaleOf(ToPixels) * borderScale : ScaleOver(area, sprite);
        if (Find(sprite, scale) is not { Place: { } pixels } raster) return;
        if (isSliced) NineSlice.Draw(this, sprite, raster.Cover, pixels, area, borderScale, window, color);
        else Piece(pixels.Page, raster.CoverIn(area, sprite.Size), pixels.Texture, window, color);
    }

    /// <summary>Stretches a picture over an area and shows a sector of it, from the top on.</summary>
    public void Sector(Sprite sprite, Area area, float amount, bool clockwise, Color color)
    {
        if (area.Width <= 0 || area.Height <= 0) return;
        if (Find(sprite, ScaleOver(area, sprite)) is not { Place: { } pixels } raster) return;
        SectorShape.Draw(this, pixels, raster.CoverIn(area, sprite.Size), amount, clockwise, color);
    }

    /// <summary>
    /// Fills an area with plain colour except where <paramref name="mask"/>, stretched over the hole, is painted.
    /// </summary>
    public void FillAround(Area area, Sprite mask, Area hole, Color color)
    {
        var raster = Find(mask.With(PictureFilter.Inverse), ScaleOver(hole, mask));
        if (raster is { Place: { } pixels }) HoleShape.Draw(this, pixels, area, hole, color);
    }

    /// <summary>Draws a letter that starts on the base line at <paramref name="place"/>.</summary>
    /// <param name="rasterScale">Pixels for each own unit that the letter was rasterised for.</param>
    internal void Letter(GlyphKey key, Vector2 place, float rasterScale, in TextGradient corners)
    {
        var origin = Vector2.Transform(place, ToPixels);
        var (right, down) = (Vector2.UnitX, Vector2.UnitY);
        // A resting letter is drawn pixel by pixel, or it would be blurred.
        if (ToPixels.M12 == 0 && Math.Abs(ToPixels.M11 - rasterScale) < 0.002f * rasterScale)
        {
            key = key.At(origin.X, out var start);
            origin = new Vector2(start, MathF.Round(origin.Y));
        }
        else
        {
            right = new Vector2(ToPixels.M11, ToPixels.M12) / rasterScale;
            down = new Vector2(-ToPixels.M21, -ToPixels.M22) / rasterScale;
        }
        if (!_pictures.Glyphs.TryGet(key, out var glyph) || glyph.Place is not { } pixels) return;
        Quad(
            pixels.Page, origin + right * glyph.Offset.X + down * glyph.Offset.Y, right * glyph.Size.X, down * glyph.Size.Y,
            pixels.Texture, Tint(corners.TopLeft), Tint(corners.TopRight), Tint(corners.BottomLeft), Tint(corners.BottomRight));
    }

    /// <summary>Fills an area with plain colour.</summary>
    public void Fill(Area area, Color color)
    {
        var white = _pictures.White;
        Quad(white.Page, ToPixels, area, white.Texture, color);
    }

    /// <summary>
    /// How many pixels of the window one unit of a drawing takes, after the matrix has turned it into pixels.
    /// </summary>
    internal static float ScaleOf(in Matrix3x2 toPixels) => MathF.Sqrt(Math.Abs(toPixels.GetDeterminant()));

    internal void Begin(in Matrix3x2 toPixels, Area? clip, float alpha, Color tint, PictureFilter filter)
    {
        (_tint, _filter) = (tint, filter);
        ToPixels = toPixels;
        _clip = clip;
        Alpha = alpha;
        Blending = Blending.Normal;
    }

    /// <summary>Adds a picture's four-cornered area to what is drawn; the calling code places the corners.</summary>
    internal Span<DrawVertex> Quad(TexturePage page) => _list.AddQuad(page, _clip, Blending);

    internal Vector4 Tint(Color color)
    {
        if (_filter != PictureFilter.None) color = _filter.Apply(color);
        color *= _tint;
        return (color with { A = color.A * Alpha }).Premultiplied;
    }

    /// <summary>
    /// An area whose edges are moved to the borders between the window's pixels, so that it is drawn sharp; a turned one stays
    /// as it is.
    /// </summary>
    internal Area OnPixels(Area area)
    {
        var toPixels = ToPixels;
        if (toPixels.M12 != 0 || !Matrix3x2.Invert(toPixels, out var toUnits)) return area;
        return Area.Between(Round(area.Min), Round(area.Max));

        Vector2 Round(Vector2 corner) => Vector2.Transform(Vector2.Round(Vector2.Transform(corner, toPixels)), toUnits);
    }

    /// <summary>Draws the part of a textured area that lies in the window.</summary>
    internal void Piece(TexturePage page, Area area, Area texture, Area? window, Color color)
    {
        if (window is { } seen)
        {
            var cut = area.Intersect(seen);
            if (cut.Width <= 0 || cut.Height <= 0) return;
            var scale = texture.Size / area.Size;
            texture = new Area(
                texture.Min + new Vector2(cut.Min.X - area.Min.X, area.Max.Y - cut.Max.Y) * scale, cut.Size * scale);
            area = cut;
        }
        Quad(page, ToPixels, area, texture, color);
    }

    internal void Quad(TexturePage page, in Matrix3x2 toPixels, Area area, Area texture, Color color)
    {
        var tint = Tint(color);
        Quad(
            page, Vector2.Transform(new Vector2(area.Min.X, area.Max.Y), toPixels),
            new Vector2(toPixels.M11, toPixels.M12) * area.Width,
            new Vector2(toPixels.M21, toPixels.M22) * -area.Height, texture, tint, tint, tint, tint);
    }

    /// <summary>A quad from its upper left corner along two sides, with a colour for each corner in the order of a Z.</summary>
    private void Quad(
        TexturePage page, Vector2 corner, Vector2 right, Vector2 down, Area texture,
        Vector4 first, Vector4 second, Vector4 third, Vector4 fourth)
    {
        var quad = Quad(page);
        quad[0] = new DrawVertex(corner, first, texture.Min);
        quad[1] = new DrawVertex(corner + right, second, texture.Min + new Vector2(texture.Width, 0));
        quad[2] = new DrawVertex(corner + down, third, texture.Min + new Vector2(0, texture.Height));
        quad[3] = new DrawVertex(corner + right + down, fourth, texture.Max);
    }

    /// <summary>Pixels of the window for each unit of a picture that is stretched over an area.</summary>
    private float ScaleOver(Area area, Sprite sprite)
    {
        var stretch = area.Size / sprite.Size;
        return ScaleOf(ToPixels) * Math.Max(stretch.X, stretch.Y);
    }

    private SpriteRaster? Find(Sprite sprite, float pixelsPerUnit) => Find(sprite, pixelsPerUnit, _filter);

    private SpriteRaster? Find(Sprite sprite, float pixelsPerUnit, PictureFilter filter)
    {
        if (sprite.Look.Filter == PictureFilter.None) sprite = sprite.With(filter);
        return _pictures.Find(sprite, pixelsPerUnit / _pictures.Scale, Frame);
    }
}
