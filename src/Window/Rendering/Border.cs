/*
 * Fills the strips of the window beside or above and below the game's picture with tiled boards,
 * and sets posts along its left and right edges. AddTo finds the strips, Cover and AddPosts lay
 * out the tiles, and Fill writes the corners of each quad. Both pictures are turned into texture
 * pages for the window's scale, which are kept until that scale changes.
 */
using SkiaSharp;

namespace Farmstead.Window;

/// <summary>The quiet wall of boards around the game, in a window wider or taller than any that the game fills.</summary>
public sealed class Border(string contentFolder)
{
    private readonly BorderPicture _boards = new(Path.Combine(contentFolder, "Art", "Window", "Boards.svg"));
    private readonly BorderPicture _post = new(Path.Combine(contentFolder, "Art", "Window", "Post.svg"));

    /// <summary>Draws the wall of boards around a finished picture of the game, where the window is larger than that.</summary>
    public void AddTo(DrawList list, ScreenMetrics screen)
    {
        var (game, window) = (screen.ToWindow(screen.Seen), screen.WindowSize);
        // Margins of less than a pixel count as none. The pictures are not even read until a
        // window gets past this line.
        if (game.Min.X < 1 && game.Min.Y < 1) return;
        var boards = _boards.At(screen.Scale);
        var isBeside = game.Min.X >= 1;
        if (isBeside)
        {
            Cover(list, new Area(0, 0, game.Min.X, window.Y), boards);
            Cover(list, new Area(game.Max.X, 0, window.X - game.Max.X, window.Y), boards);
            AddPosts(list, game, _post.At(screen.Scale));
        }
        else
        {
            Cover(list, new Area(0, 0, window.X, game.Min.Y), boards);
            Cover(list, new Area(0, game.Max.Y, window.X, window.Y - game.Max.Y), boards);
        }
    }

    /// <summary>Fills an area of the window with the boards of a wall, which seems to go on behind the game.</summary>
    private static void Cover(DrawList list, Area area, TexturePage boards)
    {
        // Tiles are counted from the window's corner, not the area's, so the boards on both sides
        // of the game line up. For an area from 1700 to 1920 and boards 256 wide, the tiles at
        // 1536 and 1792 are kept, since the one at 1280 ends at 1536.
        for (var y = 0; y < area.Max.Y; y += boards.Height)
            for (var x = 0; x < area.Max.X; x += boards.Width)
                if (x + boards.Width > area.Min.X && y + boards.Height > area.Min.Y)
                    Fill(list.AddQuad(boards, area), new Area(x, y, boards.Width, boards.Height), 0, 1);
    }

    private static void AddPosts(DrawList list, Area game, TexturePage post)
    {
        // Whole pixels keep the posts sharp. The left post ends at the game's edge and the right
        // one begins there, mirrored by swapping the texture's sides.
        var (left, right) = (MathF.Round(game.Min.X), MathF.Round(game.Max.X));
        for (var y = 0; y < game.Max.Y; y += post.Height)
        {
            Fill(list.AddQuad(post), new Area(left - post.Width, y, post.Width, post.Height), 0, 1);
            Fill(list.AddQuad(post), new Area(right, y, post.Width, post.Height), 1, 0);
        }
    }

    /// <summary>
    /// The corners go top left, top right, bottom left, bottom right, as GraphicsScreen.MakeIndices
    /// expects them. White leaves the texture's colours as they are.
    /// </summary>
    private static void Fill(Span<DrawVertex> quad, Area area, float left, float right)
    {
        quad[0] = new DrawVertex(area.Min, Vector4.One, new Vector2(left, 0));
        quad[1] = new DrawVertex(new Vector2(area.Max.X, area.Min.Y), Vector4.One, new Vector2(right, 0));
        quad[2] = new DrawVertex(new Vector2(area.Min.X, area.Max.Y), Vector4.One, new Vector2(left, 1));
        quad[3] = new DrawVertex(area.Max, Vector4.One, new Vector2(right, 1));
    }

    /// <summary>One of the pictures in the border around the game, turned into pixels for the window's scale.</summary>
    private sealed class BorderPicture(string path)
    {
        private static readonly SKColor Plain = new(0x74, 0x49, 0x2E);

        private readonly Lazy<SKPicture?> _picture = new(() => WindowArt.Read(path));
        private TexturePage? _page;
        private float _scale;

        public TexturePage At(float scale)
        {
            if (_page is not null && scale == _scale) return _page;
            // Only one page is kept for each picture; the one for the old scale is given up before
            // the new one is drawn.
            _page?.Drop();
            return _page = Draw(_scale = scale);
        }

        private unsafe TexturePage Draw(float scale)
        {
            var size = _picture.Value?.CullRect.Size ?? new SKSize(100, 100);
            // A page has at least one pixel each way, or the loops that step by its width and
            // height would never end.
            var page = new TexturePage(
                Math.Max(1, (int)MathF.Round(size.Width * scale)), Math.Max(1, (int)MathF.Round(size.Height * scale)));
            fixed (byte* pixels = page.Pixels)
            {
                // Skia draws straight into the page's memory, so the surface must be flushed and
                // gone before the pixels are unpinned.
                using var surface = SKSurface.Create(
                    new SKImageInfo(page.Width, page.Height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)pixels);
                surface.Canvas.Clear(_picture.Value is null ? Plain : SKColor.Empty);
                // The rounded page size decides the scale, so that the drawing reaches every edge
                // and tiles meet without a seam: 101 wide at 1.25 gives 126 pixels and a scale of
                // 126 / 101.
                surface.Canvas.Scale(page.Width / size.Width, page.Height / size.Height);
                if (_picture.Value is { } picture) surface.Canvas.DrawPicture(picture);
                surface.Canvas.Flush();
            }
            page.ChangedRows = (0, page.Height);
            return page;
        }
    }
}
