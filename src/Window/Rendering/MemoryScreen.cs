using SDL;
using static SDL.SDL3;

namespace Farmstead.Window;

/// <summary>For machines without graphics interface: the picture is drawn in memory and shown as one texture.</summary>
internal sealed unsafe class MemoryScreen(SDL_Renderer* renderer) : IScreen
{
    private readonly SkiaRenderer _painter = new();
    private SDL_Texture* _texture;

    public string Name => "memory";

    public float Stretch => GraphicsScreen.FindStretch(renderer, GraphicsScreen.LongestSide);

    public void Draw(DrawList list)
    {
        int width, height;
        SDL_GetRenderOutputSize(renderer, &width, &height);
        var stretch = Stretch;
        (width, height) = ((int)(width / stretch), (int)(height / stretch));
        var picture = _painter.Render(list, width, height);
        if (_texture == null || _texture->w != width || _texture->h != height)
        {
            ForgetTextures();
            _texture = SDL_CreateTexture(
                renderer, SDL_PIXELFORMAT_RGBA32, SDL_TextureAccess.SDL_TEXTUREACCESS_STREAMING, width, height);
            SDL_SetTextureBlendMode(_texture, SDL_BlendMode.SDL_BLENDMODE_NONE);
        }
        SDL_UpdateTexture(_texture, null, picture.GetPixels(), picture.RowBytes);
        SDL_RenderTexture(renderer, _texture, null, null);
    }

    public void Present() => SDL_RenderPresent(renderer);

    public void Read(int left, int top, int width, int height, Span<byte> pixels)
    {
        var picture = _painter.Bitmap;
        for (var row = 0; row < height; row++)
            picture.GetPixelSpan().Slice((top + row) * picture.RowBytes + left * 4, width * 4)
                .CopyTo(pixels[(row * width * 4)..]);
    }

    public void ForgetTextures()
    {
        if (_texture != null) SDL_DestroyTexture(_texture);
        _texture = null;
    }

    public void Dispose()
    {
        ForgetTextures();
        _painter.Dispose();
        SDL_DestroyRenderer(renderer);
    }
}
