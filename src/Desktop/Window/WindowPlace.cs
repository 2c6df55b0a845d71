using SDL;
using static SDL.SDL3;

namespace Farmstead.Desktop;

/// <summary>Where the window was when the game ended.</summary>
internal sealed record WindowPlace
{
    public (int Width, int Height) Size { get; init; }

    /// <summary>As high as the display allows without covering everything.</summary>
    public static unsafe (int Width, int Height) FirstSize()
    {
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free)) return (540, 960);
        var height = Math.Max(480, free.h * 85 / 100);
        return (height * 9 / 16, height);
    }
}
