/*
 * Turns draw lists into SDL calls and keeps a texture on the renderer's side for each texture page
 * it has met. Draw first brings the textures up to date, painting pages made of parts by drawing
 * their own lists into them, then frees dropped ones and draws the runs in order. Nothing is seen
 * until Present. The renderer belongs to this class from construction on: Dispose destroys it.
 */
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Farmstead.Window;

/// <summary>Draws with the machine's graphics interface: one call for each run of quads.</summary>
public sealed unsafe class GraphicsScreen(SDL_Renderer* renderer) : IScreen
{
    /// <summary>
    /// The longest side of a display, in pixels. No window is larger, and no memory holds the pictures for one.
    /// </summary>
    public const int LongestSide = 8192;

    // The level's ground is a picture that reaches a quarter beyond the window.
    private readonly int _longestSide =
        SDL_GetNumberProperty(SDL_GetRendererProperties(renderer), SDL_PROP_RENDERER_MAX_TEXTURE_SIZE_NUMBER, 0)
        is > 0 and var largestTexture ? (int)Math.Min(LongestSide, largestTexture * 3 / 4) : LongestSide;

    /// <summary>
    /// The values are SDL_Texture pointers, held as nint because C# allows no pointer type as a
    /// type argument.
    /// </summary>
    private readonly Dictionary<TexturePage, nint> _textures = [];
    private readonly List<TexturePage> _dropped = [];
    private int[] _indices = [];

    public string Name => SDL_GetRendererName(renderer) ?? "";

    public float Stretch => FindStretch(renderer, _longestSide);

    public SDL_Renderer* Renderer => renderer;

    /// <summary>
    /// Tells how many pixels of the output one unit of a draw list covers. An output 12288 wide
    /// with a longest side of 8192 gives 1.5; smaller ones give 1, never less.
    /// </summary>
    public static float FindStretch(SDL_Renderer* renderer, int longestSide)
    {
        int width, height;
        SDL_GetRenderOutputSize(renderer, &width, &height);
        return Math.Max(1, (float)Math.Max(width, height) / longestSide);
    }

    /// <summary>
    /// Rounds the edges rather than the size, so that areas sharing an edge still meet: 0.4 to 10.6
    /// becomes 0 to 11, and a neighbour from 10.6 begins at 11. An area turned inside out gets the
    /// size 0.
    /// </summary>
    public static SDL_Rect ToPixels(Area area)
    {
        var (left, top) = ((int)MathF.Round(area.Min.X), (int)MathF.Round(area.Min.Y));
        return new SDL_Rect
        {
            x = left,
            y = top,
            w = Math.Max(0, (int)MathF.Round(area.Max.X) - left),
            h = Math.Max(0, (int)MathF.Round(area.Max.Y) - top),
        };
    }

    /// <summary>Makes the indices of so many quads, two triangles for each.</summary>
    public static int[] MakeIndices(int quads)
    {
        ReadOnlySpan<int> corners = [0, 1, 2, 2, 1, 3];
        var indices = new int[quads * 6];
        // Index 8 belongs to the second quad: 8 / 6 * 4 is 4, plus corner 2 makes vertex 6.
        for (var i = 0; i < indices.Length; i++) indices[i] = i / 6 * 4 + corners[i % 6];
        return indices;
    }

    public void Draw(DrawList list)
    {
        // Uploading comes first, since drawing looks up each page's texture without a check. A
        // page that the list still uses must not be dropped, or that lookup would throw.
        Upload(list);
        FreeDropped();
        var stretch = Stretch;
        SDL_SetRenderScale(renderer, stretch, stretch);
        // The window itself is cleared to an opaque colour, whatever the alpha of the background.
        Draw(list, list.Background.Premultiplied with { W = 1 });
    }

    public void Present() => SDL_RenderPresent(renderer);

    /// <summary>
    /// Call it before Present, after which SDL no longer vouches for the picture. The span needs
    /// width * height * 4 bytes, as the rows are written without gaps.
    /// </summary>
    public void Read(int left, int top, int width, int height, Span<byte> pixels)
    {
        var area = new SDL_Rect { x = left, y = top, w = width, h = height };
        var surface = SDL_RenderReadPixels(renderer, &area);
        if (surface == null) throw new InvalidOperationException($"The picture could not be read: {SDL_GetError()}");
        fixed (byte* target = pixels)
            SDL_ConvertPixels(
                width, height, surface->format, surface->pixels, surface->pitch, SDL_PIXELFORMAT_RGBA32, (nint)target, width * 4);
        SDL_DestroySurface(surface);
    }

    /// <summary>
    /// Pages count as unknown afterwards, so the next Draw makes their textures anew and copies all
    /// used rows, not just the changed ones.
    /// </summary>
    public void ForgetTextures()
    {
        foreach (var texture in _textures.Values) SDL_DestroyTexture((SDL_Texture*)texture);
        _textures.Clear();
    }

    public void Dispose()
    {
        // Textures go before the renderer, which they belong to and which would take them with it.
        ForgetTextures();
        SDL_DestroyRenderer(renderer);
    }

    private void Draw(DrawList list, Vector4 background)
    {
        // This may replace the index array, so it has to happen before the array is pinned below.
        GrowIndices(list);
        // Lifts a clip left by an earlier draw, to agree with the null that the loop starts from;
        // otherwise a first run without a clip would be cut.
        SDL_SetRenderClipRect(renderer, null);
        SDL_SetRenderDrawColorFloat(renderer, background.X, background.Y, background.Z, background.W);
        SDL_RenderClear(renderer);

        Area? clip = null;
        fixed (DrawVertex* vertices = list.Vertices)
        fixed (int* indices = _indices)
        {
            foreach (ref readonly var run in list.Runs)
            {
                if (run.Clip != clip) SetClip(clip = run.Clip);
                // The vertex pointer moves to the run's first quad, so the same indices, counted
                // from 0, serve every run. A run that begins at quad 10 starts at vertex 40.
                Draw((SDL_Texture*)_textures[run.Texture], run, vertices + run.FirstQuad * 4, indices);
            }
        }
    }

    private void Draw(SDL_Texture* texture, in DrawRun run, DrawVertex* vertices, int* indices)
    {
        var blending = run.Blending == Blending.Additive ? SDL_BLENDMODE_ADD_PREMULTIPLIED : SDL_BLENDMODE_BLEND_PREMULTIPLIED;
        // The blend mode sticks to the texture, so it is set again for each run: another run may
        // use the same page differently.
        SDL_SetTextureBlendMode(texture, (SDL_BlendMode)blending);
        SDL_RenderGeometryRaw(renderer, texture,
            (float*)&vertices->Position, sizeof(DrawVertex),
            (SDL_FColor*)&vertices->Color, sizeof(DrawVertex),
            (float*)&vertices->Texture, sizeof(DrawVertex),
            run.QuadCount * 4, (nint)indices, run.QuadCount * 6, sizeof(int));
    }

    private void SetClip(Area? clip)
    {
        if (clip is not { } area)
        {
            SDL_SetRenderClipRect(renderer, null);
            return;
        }
        var rectangle = ToPixels(area);
        SDL_SetRenderClipRect(renderer, &rectangle);
    }

    /// <summary>Copies what changed in the texture pages of a draw list, and paints the pages that are made of parts.</summary>
    private void Upload(DrawList list)
    {
        foreach (ref readonly var run in list.Runs)
        {
            var page = run.Texture;
            ref var known = ref CollectionsMarshal.GetValueRefOrAddDefault(_textures, page, out var isKnown);
            if (!isKnown) known = (nint)Create(page);
            // Copied out because the reference points into the dictionary's storage, which may
            // move when Paint uploads further pages.
            var texture = (SDL_Texture*)known;
            if (page.Parts is { } parts) Paint(texture, parts);
            else Copy(page, texture, isKnown ? page.ChangedRows : (0, page.UsedHeight));
        }
    }

    private void Paint(SDL_Texture* texture, DrawList parts)
    {
        // The parts must be uploaded before the target is set: a nested Paint ends by switching
        // back to the window, and the rest would be drawn there.
        Upload(parts);
        SDL_SetRenderTarget(renderer, texture);
        Draw(parts, background: Vector4.Zero);
        SDL_SetRenderTarget(renderer, null);
    }

    private static void Copy(TexturePage page, SDL_Texture* texture, (int First, int End) rows)
    {
        if (rows.First == rows.End) return;
        var area = new SDL_Rect { x = 0, y = rows.First, w = page.Width, h = rows.End - rows.First };
        var pitch = page.Width * 4;
        // For rows 100 to 104 of a page 256 wide, the pitch is 1024 bytes and the copy starts at
        // byte 102400.
        fixed (byte* pixels = page.Pixels) SDL_UpdateTexture(texture, &area, (nint)(pixels + rows.First * pitch), pitch);
        // Further runs with the same page now find nothing to copy.
        page.ChangedRows = (0, 0);
    }

    /// <summary>Frees the renderer's copies of texture pages that nothing shows any more.</summary>
    private void FreeDropped()
    {
        foreach (var page in _textures.Keys)
            if (page.IsDropped) _dropped.Add(page);
        foreach (var page in _dropped)
            if (_textures.Remove(page, out var texture)) SDL_DestroyTexture((SDL_Texture*)texture);
        // The list outlives the frame, and entries left in it would keep dropped pages in memory.
        _dropped.Clear();
    }

    private SDL_Texture* Create(TexturePage page)
    {
        // A page made of parts is drawn on by the renderer, which SDL allows only for target
        // textures.
        var access = page.Parts is null ? SDL_TextureAccess.SDL_TEXTUREACCESS_STATIC : SDL_TextureAccess.SDL_TEXTUREACCESS_TARGET;
        var texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, access, page.Width, page.Height);
        if (texture == null) throw new InvalidOperationException($"No texture of {page.Width} x {page.Height}: {SDL_GetError()}");
        SDL_SetTextureScaleMode(texture, SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
        return texture;
    }

    private void GrowIndices(DrawList list)
    {
        // Rounding up to a power of two keeps a slowly growing list from making a new array each
        // time: 300 quads get room for 512, or 3072 indices.
        if (_indices.Length < list.QuadCount * 6)
            _indices = MakeIndices((int)BitOperations.RoundUpToPowerOf2((uint)list.QuadCount));
    }
}
