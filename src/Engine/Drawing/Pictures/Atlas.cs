using SkiaSharp;

namespace Farmstead.Engine;

/// <summary>
/// Where a block of pixels lies: a texture page and the part of it, 0 to 1, with one transparent pixel around the block.
/// </summary>
internal readonly record struct AtlasPlace(TexturePage Page, Area Texture);

/// <summary>
/// Packs pictures and letters into few textures, so that most of a frame is one batch. Each block gets one transparent pixel
/// around it, which smooths the edges of turned quads, and one more as a gap to its neighbour.
/// </summary>
internal sealed class Atlas(int pageSize = 2048)
{
    /// <summary>The pixels by which a picture is drawn beyond its own block of the shared texture.</summary>
    public const int Border = 1;

    /// <summary>
    /// The first texture page is small: the game's first picture fits, and need not wait for memory that comes later.
    /// </summary>
    private const int FirstPageSize = 1024;

    private readonly List<(TexturePage Page, Skyline Free)> _shared = [];
    private readonly List<TexturePage> _own = [];
    private AtlasPlace? _white;

    /// <summary>A white spot in the texture of packed pictures, from which areas of plain colour are drawn.</summary>
    public AtlasPlace White => _white ??= AddWhite();

    public bool Any => PixelCount > 0;

    /// <summary>The number of pixels on all pages of packed pictures.</summary>
    public long PixelCount { get; private set; }

    public IEnumerable<TexturePage> Pages => [.. _shared.Select(static s => s.Page), .. _own];

    /// <param name="mayTake">
    /// Whether the caller no longer needs the pixels: a large block then becomes a texture page as it is.
    /// </param>
    public AtlasPlace Add(PixelBlock block, bool mayTake = false)
    {
        if (Math.Max(block.Width, block.Height) > pageSize / 2) return AddOwnPage(block, mayTake);
        var (width, height) = (block.Width + 2 * Border + 1, block.Height + 2 * Border + 1);
        foreach (var (page, free) in _shared)
            if (free.TryTake(width, height, out var x, out var y)) return Write(page, block, x, y);
        var size = _shared.Count == 0 && Math.Max(width, height) <= FirstPageSize ? Math.Min(FirstPageSize, pageSize) : pageSize;
        var added = (Page: AddPage(new TexturePage(size, size)), Free: new Skyline(size, size));
        _shared.Add(added);
        added.Free.TryTake(width, height, out var left, out var top);
        return Write(added.Page, block, left, top);
    }

    /// <summary>Whether a page of textures holds nothing but one large picture.</summary>
    public bool IsOwnPage(TexturePage page) => _own.Contains(page);

    /// <summary>Forgets the texture of a large picture.</summary>
    public void DropOwnPage(TexturePage page)
    {
        _own.Remove(page);
        PixelCount -= page.Width * page.Height;
        page.Drop();
    }

    /// <summary>Forgets all pictures that are packed into shared textures. Whoever still needs one adds it again.</summary>
    public void Clear()
    {
        foreach (var page in Pages) page.Drop();
        _shared.Clear();
        _own.Clear();
        PixelCount = 0;
        _white = null;
    }

    private static AtlasPlace Write(TexturePage page, PixelBlock block, int x, int y)
    {
        page.Write(x + Border, y + Border, block);
        return PlaceOf(page, x, y, block);
    }

    private static AtlasPlace PlaceOf(TexturePage page, int x, int y, PixelBlock block)
    {
        var size = new Vector2(page.Width, page.Height);
        var covered = new Vector2(block.Width + 2 * Border, block.Height + 2 * Border);
        return new AtlasPlace(page, new Area(new Vector2(x, y) / size, covered / size));
    }

    private AtlasPlace AddOwnPage(PixelBlock block, bool mayTake)
    {
        var page = mayTake
            ? new TexturePage(block.TakeBitmap())
            : new TexturePage(block.Width + 2 * Border, block.Height + 2 * Border);
        _own.Add(AddPage(page));
        if (!mayTake) return Write(page, block, 0, 0);
        return PlaceOf(page, block.Seen.Left - Border, block.Seen.Top - Border, block);
    }

    private TexturePage AddPage(TexturePage page)
    {
        PixelCount += page.Width * page.Height;
        return page;
    }

    private AtlasPlace AddWhite()
    {
        using var block = PixelBlock.Draw(new SKRectI(0, 0, 4, 4), static canvas => canvas.Clear(SKColors.White));
        var place = Add(block);
        // Where plain colour is drawn, only the middle of this white square is used: its edges would fade.
        return place with { Texture = new Area(place.Texture.Center, Vector2.Zero) };
    }
}
