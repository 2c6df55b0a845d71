/*
 * Print takes turns between a whole frame of the game and a bare drawing of one frame copied
 * beforehand, and compares the medians of their times. The constructor makes that copy: the
 * vertices, one call for each run of the draw list, and a texture for each page in use. The
 * textures are made with the renderer of the game's screen, so the measure must be disposed while
 * that renderer still exists.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Farmstead.Trials;

/// <summary>
/// Compares a whole drawn frame of the game with its vertices alone, handed to the window library by the shortest way.
/// </summary>
internal sealed unsafe class DrawingMeasure : IDisposable
{
    private readonly SDL_Renderer* _renderer;
    private readonly List<(nint Texture, int FirstVertex, int Quads, SDL_Rect? Clip)> _calls = [];
    /// <summary>
    /// Runs that share a page share its copy, which this object owns and destroys.
    /// </summary>
    private readonly Dictionary<TexturePage, nint> _textures = [];
    private readonly DrawVertex[] _vertices;
    private readonly int[] _indices;

    private DrawingMeasure(SDL_Renderer* renderer, DrawList list)
    {
        _renderer = renderer;
        // The measure keeps its own vertices, because the game goes on stepping and drawing
        // between the bare frames.
        _vertices = list.Vertices.ToArray();
        _indices = GraphicsScreen.MakeIndices(list.QuadCount);
        foreach (var run in list.Runs)
        {
            // The reference points into the dictionary, so nothing may be added to it before the
            // texture is stored.
            ref var texture = ref CollectionsMarshal.GetValueRefOrAddDefault(_textures, run.Texture, out var isKnown);
            if (!isKnown) texture = (nint)Copy(run.Texture);
            // Four vertices make a quad: a run of 3 quads from quad 10 begins at vertex 40 and has
            // 12 vertices and 18 indices.
            _calls.Add((texture, run.FirstQuad * 4, run.QuadCount, run.Clip is { } clip ? GraphicsScreen.ToPixels(clip) : null));
        }
    }

    public static void Print(WindowedGame game, int frames, string where)
    {
        if (game.Window.Screen is not GraphicsScreen screen)
        {
            Console.WriteLine("-      a drawn frame is not measured: this machine has no graphics interface");
            return;
        }
        game.Step(Bench.FrameSeconds);
        using var bare = new DrawingMeasure(screen.Renderer, game.Host.Drawing.List);
        var pixel = new byte[4];
        var (whole, alone) = (new double[frames], new double[frames]);
        for (var i = 0; i < frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            game.Host.Step(Bench.FrameSeconds, draw: true);
            screen.Draw(game.Host.Drawing.List);
            // A pixel can be read back only once the drawing before it is done, so the time covers
            // more than handing the work over. Both sides pay for the same read.
            screen.Read(0, 0, 1, 1, pixel);
            whole[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

            start = Stopwatch.GetTimestamp();
            bare.Draw();
            screen.Read(0, 0, 1, 1, pixel);
            alone[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        // A whole frame of 3 ms against 2 ms for the vertices gives 1.5, which still meets the
        // bar.
        Bench.Print($"drawn frame, against its vertices alone{where}", Bench.Median(whole) / Bench.Median(alone), "times", 1.5);
    }

    public void Dispose()
    {
        foreach (var texture in _textures.Values) SDL_DestroyTexture((SDL_Texture*)texture);
    }

    private void Draw()
    {
        SDL_SetRenderClipRect(_renderer, null);
        SDL_RenderClear(_renderer);
        fixed (DrawVertex* vertices = _vertices)
        fixed (int* indices = _indices)
        {
            foreach (var (texture, first, quads, clip) in _calls)
            {
                // The renderer keeps its clip from call to call, so a run without one must take
                // away that of the run before.
                if (clip is { } area) SDL_SetRenderClipRect(_renderer, &area);
                else SDL_SetRenderClipRect(_renderer, null);
                // The indices start from zero for each run, so the pointer moves to the run's
                // first vertex and one index array serves all runs.
                var vertex = vertices + first;
                SDL_RenderGeometryRaw(
                    _renderer, (SDL_Texture*)texture, (float*)&vertex->Position, sizeof(DrawVertex), (SDL_FColor*)&vertex->Color,
                    sizeof(DrawVertex), (float*)&vertex->Texture, sizeof(DrawVertex), quads * 4, (nint)indices, quads * 6,
                    sizeof(int));
            }
        }
    }

    private SDL_Texture* Copy(TexturePage page)
    {
        var texture = SDL_CreateTexture(
            _renderer, SDL_PIXELFORMAT_RGBA32, SDL_TextureAccess.SDL_TEXTUREACCESS_STATIC, page.Width, page.Height);
        SDL_SetTextureBlendMode(texture, (SDL_BlendMode)SDL_BLENDMODE_BLEND_PREMULTIPLIED);
        // The last argument is the length of a row in bytes, at four bytes a pixel: 400 for a page
        // 100 pixels wide.
        fixed (byte* pixels = page.Pixels) SDL_UpdateTexture(texture, null, (nint)pixels, page.Width * 4);
        return texture;
    }
}
