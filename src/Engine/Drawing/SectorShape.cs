namespace Farmstead.Engine;

/// <summary>Cuts a sector out of a picture, as a clock face that fills.</summary>
internal static class SectorShape
{
    /// <summary>
    /// Draws a sector with one quad for each quarter: its corner lies between the two ends of the arc, or the quad is a
    /// triangle.
    /// </summary>
    public static void Draw(Painter painter, AtlasPlace pixels, Area area, float amount, bool clockwise, Color color)
    {
        var tint = painter.Tint(color);
        for (var quarter = 0; quarter < 4 && amount > quarter / 4f; quarter++)
        {
            var end = Math.Min(amount * 4 - quarter, 1);
            var quad = painter.Quad(pixels.Page);
            quad[0] = Corner(Vector2.Zero);
            quad[1] = Corner(OnEdge(quarter, 0));
            quad[2] = Corner(OnEdge(quarter, end));
            quad[3] = end > 0.5f ? Corner(OnEdge(quarter, 0.5f)) : quad[2];
        }

        DrawVertex Corner(Vector2 direction)
        {
            if (!clockwise) direction.X = -direction.X;
            var share = (direction + Vector2.One) / 2;
            return new DrawVertex(
                Vector2.Transform(area.Min + area.Size * share, painter.ToPixels), tint,
                pixels.Texture.Min + pixels.Texture.Size * new Vector2(share.X, 1 - share.Y));
        }
    }

    /// <summary>
    /// The point on the edge of a square (-1 to 1) up to which a quarter of a clock face, from the top clockwise, is filled to
    /// a share.
    /// </summary>
    private static Vector2 OnEdge(int quarter, float share)
    {
        var angle = share * MathF.PI / 2;
        var point = share <= 0.5f ? new Vector2(MathF.Tan(angle), 1) : new Vector2(1, 1 / MathF.Tan(angle));
        for (var i = 0; i < quarter; i++) point = new Vector2(point.Y, -point.X);
        return point;
    }
}
