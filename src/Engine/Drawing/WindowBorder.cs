namespace Farmstead.Engine;

/// <summary>What is seen beside the virtual screen where the window is wider: a colour with a pattern that repeats.</summary>
/// <param name="Tile">Its pivot is its lower left corner, and nothing in it touches the edges.</param>
public sealed record WindowBorder(Color Color, Sprite Tile)
{
    private const float ShadowWidth = 36;

    private static readonly Color Shadow = Color.Black.WithAlpha(0.3f);

    internal void Draw(Painter painter, ScreenMetrics screen)
    {
        var (corner, end) = (screen.Corner, screen.Corner + screen.Size * screen.Scale);
        Fill(painter, screen, Area.Between(Vector2.Zero, new Vector2(corner.X, screen.WindowSize.Y)), -1);
        Fill(painter, screen, Area.Between(new Vector2(end.X, 0), screen.WindowSize), 1);
        Fill(painter, screen, Area.Between(new Vector2(corner.X, 0), new Vector2(end.X, corner.Y)), 0);
        Fill(painter, screen, Area.Between(new Vector2(corner.X, end.Y), new Vector2(end.X, screen.WindowSize.Y)), 0);
    }

    /// <summary>Fills one side. Tiles start at the corner of the virtual screen, so that they do not move with the window.</summary>
    private void Fill(Painter painter, ScreenMetrics screen, Area side, int direction)
    {
        if (side.Width < 1 || side.Height < 1) return;
        painter.Begin(Matrix3x2.Identity, side, 1);
        painter.Fill(side, Color);
        var size = Tile.Size * screen.Scale;
        var (first, last) = (Floor((side.Min - screen.Corner) / size), Floor((side.Max - screen.Corner) / size));
        for (var y = first.Y; y <= last.Y; y++)
        for (var x = first.X; x <= last.X; x++)
        {
            // Window pixels point down, pictures up.
            var corner = screen.Corner + new Vector2(x, y + 1) * size;
            painter.Picture(Tile, new Matrix3x2(screen.Scale, 0, 0, -screen.Scale, corner.X, corner.Y), Color.White);
        }
        var edge = direction < 0 ? side.Max.X : side.Min.X;
        if (direction != 0) painter.Shade(new Vector2(edge, side.Min.Y), new Vector2(direction * ShadowWidth * screen.Scale, side.Height), Shadow);
    }

    private static Vector2 Floor(Vector2 point) => new(MathF.Floor(point.X), MathF.Floor(point.Y));
}
