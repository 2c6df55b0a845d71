namespace Farmstead.Engine;

/// <summary>Draws a picture that bends in the wind. A gust may have reached only one side of it.</summary>
internal static class SwayingShape
{
    private const int MostColumns = 8;
    private const float ColumnWidth = 120;

    /// <param name="toLevel">Leads from the picture's units to the level, in which the wind blows.</param>
    public static void Draw(Painter painter, AtlasPlace pixels, Area area, Sway sway, in Matrix3x2 toLevel, Color color)
    {
        var columns = Math.Clamp((int)(area.Width / ColumnWidth), 1, MostColumns);
        Span<float> bends = stackalloc float[MostColumns + 1];
        // A mirrored picture bends to the same side of the level.
        var reach = toLevel.M11 < 0 ? -sway.Reach : sway.Reach;
        for (var i = 0; i <= columns; i++)
        {
            var x = area.Min.X + area.Width * i / columns;
            // A flower is so narrow that both its sides bend alike.
            if (i > 0 && area.Width < ColumnWidth) bends[i] = bends[0];
            else bends[i] = reach * Wind.BendAt(x * toLevel.M11 + toLevel.M31, sway.Swing);
        }

        var (tint, toPixels) = (painter.Tint(color), painter.ToPixels);
        for (var row = 1; row < sway.Heights.Length; row++)
        {
            var upper = Math.Min(sway.Heights[row - 1], area.Max.Y);
            var lower = Math.Max(sway.Heights[row], area.Min.Y);
            if (upper <= lower) continue;
            var (upperShare, lowerShare) = (sway.ShareAt(upper), sway.ShareAt(lower));
            for (var i = 0; i < columns; i++)
            {
                var quad = painter.Quad(pixels.Page);
                quad[0] = Corner(i, upper, bends[i] * upperShare);
                quad[1] = Corner(i + 1, upper, bends[i + 1] * upperShare);
                quad[2] = Corner(i, lower, bends[i] * lowerShare);
                quad[3] = Corner(i + 1, lower, bends[i + 1] * lowerShare);
            }
        }

        DrawVertex Corner(int column, float height, float bend)
        {
            var share = new Vector2((float)column / columns, (area.Max.Y - height) / area.Height);
            var place = new Vector2(area.Min.X + area.Width * share.X + bend, height);
            return new DrawVertex(Vector2.Transform(place, toPixels), tint, pixels.Texture.Min + pixels.Texture.Size * share);
        }
    }
}
