namespace Farmstead.Engine;

/// <summary>
/// Stretches the middle of a picture and keeps its borders, so that one small drawing serves panels of every size.
/// </summary>
internal static class NineSlice
{
    /// <param name="cover">The part of the picture that its texture holds, in units from the picture's upper left corner, y
    /// down.</param>
    public static void Draw(
        Painter painter, Sprite sprite, Area cover, AtlasPlace pixels, Area area, float borderScale, Area? window, Color color)
    {
        var slice = sprite.Slice;
        Span<Cut> columns = stackalloc Cut[4];
        Span<Cut> rows = stackalloc Cut[4];
        FindCuts(columns, sprite.Size.X, slice.Left, slice.Right, area.Width, borderScale, cover.Min.X, cover.Max.X);
        FindCuts(rows, sprite.Size.Y, slice.Top, slice.Bottom, area.Height, borderScale, cover.Min.Y, cover.Max.Y);

        var texturePerUnit = pixels.Texture.Size / cover.Size;
        for (var row = 0; row < 3; row++)
        for (var column = 0; column < 3; column++)
        {
            var (left, right, top, bottom) = (columns[column], columns[column + 1], rows[row], rows[row + 1]);
            if (right.Source <= left.Source || bottom.Source <= top.Source) continue;
            var target = Area.Between(
                new Vector2(area.Min.X + left.Target, area.Max.Y - bottom.Target),
                new Vector2(area.Min.X + right.Target, area.Max.Y - top.Target));
            if (target.Width <= 0 || target.Height <= 0) continue;
            var source = Area.Between(new Vector2(left.Source, top.Source), new Vector2(right.Source, bottom.Source));
            var texture = new Area(pixels.Texture.Min + (source.Min - cover.Min) * texturePerUnit, source.Size * texturePerUnit);
            painter.Piece(pixels.Page, target, texture, window, color);
        }
    }

    /// <summary>
    /// Finds where a stretched picture is cut along one axis, in the picture and on the screen, both from its start.
    /// </summary>
    internal static void FindCuts(
        Span<Cut> cuts, float size, float first, float last, float targetSize, float borderScale, float coverStart,
        float coverEnd)
    {
        // Where an area is smaller than both borders of the picture that fills it, the borders are squeezed.
        var scale = Math.Min(borderScale, first + last > 0 ? targetSize / (first + last) : borderScale);
        cuts[0] = ToCut(coverStart);
        cuts[1] = ToCut(Math.Clamp(first, coverStart, coverEnd));
        cuts[2] = ToCut(Math.Clamp(size - last, coverStart, coverEnd));
        cuts[3] = ToCut(coverEnd);

        Cut ToCut(float source)
        {
            if (source <= first) return new Cut(source, source * scale);
            if (source >= size - last) return new Cut(source, targetSize - (size - source) * scale);
            var share = (source - first) / (size - first - last);
            return new Cut(source, first * scale + share * (targetSize - (first + last) * scale));
        }
    }

    internal readonly record struct Cut(float Source, float Target);
}
