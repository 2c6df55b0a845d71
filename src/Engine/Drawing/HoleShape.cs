namespace Farmstead.Engine;

/// <summary>Fills an area except where a picture leaves a hole in it, as the dark cover of a tutorial does.</summary>
internal static class HoleShape
{
    public static void Draw(Painter painter, AtlasPlace pixels, Area area, Area hole, Color color)
    {
        // If the hole's edges lay between pixels, two pieces of the cover would both darken the pixels on their seam.
        hole = painter.OnPixels(hole);
        var inner = area.Intersect(hole);
        Span<Area> around =
        [
            Area.Between(area.Min, new Vector2(area.Max.X, inner.Min.Y)),
            Area.Between(new Vector2(area.Min.X, inner.Max.Y), area.Max),
            Area.Between(new Vector2(area.Min.X, inner.Min.Y), new Vector2(inner.Min.X, inner.Max.Y)),
            Area.Between(new Vector2(inner.Max.X, inner.Min.Y), new Vector2(area.Max.X, inner.Max.Y)),
        ];
        foreach (var side in around)
            if (side.Width > 0 && side.Height > 0) painter.Fill(side, color);

        // The picture of the hole in a cover is drawn without its faded border, or a light line would frame the hole.
        var border = new Vector2((Atlas.Border + 0.5f) / pixels.Page.Width, (Atlas.Border + 0.5f) / pixels.Page.Height);
        painter.Piece(pixels.Page, hole, new Area(pixels.Texture.Min + border, pixels.Texture.Size - 2 * border), area, color);
    }
}
