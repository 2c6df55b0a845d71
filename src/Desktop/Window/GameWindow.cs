using SDL;
using static SDL.SDL3;

namespace Farmstead.Desktop;

/// <summary>The game's window and what draws into it. It is shown with its first finished picture.</summary>
internal sealed unsafe class GameWindow : IDisposable
{
    private readonly SDL_Window* _window;

    public GameWindow(WindowPlace? place = null)
    {
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        SDL_SetAppMetadata("Farmstead Café", null, "farmstead.cafe");
        Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO), "There is no display");
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        var size = place?.Size ?? WindowPlace.FirstSize();
        _window = SDL_CreateWindow("Farmstead Café", size.Width, size.Height, flags);
        Check(_window != null, "No window could be opened");
        SDL_SetWindowMinimumSize(_window, 270, 480);
        Screen = CreateScreen();
    }

    public IScreen Screen { get; }

    /// <summary>The inside of the window in real pixels.</summary>
    public Vector2 PixelSize
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(_window, &width, &height);
            return new Vector2(Math.Max(1, width), Math.Max(1, height));
        }
    }

    /// <summary>Real pixels for each unit in which the system reports the mouse.</summary>
    public float PixelDensity => SDL_GetWindowPixelDensity(_window) is > 0 and var density ? density : 1;

    public bool IsFullScreen => SDL_GetWindowFlags(_window).HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);

    public void Show()
    {
        SDL_ShowWindow(_window);
        SDL_StartTextInput(_window);
    }

    public void ToggleFullScreen() => SDL_SetWindowFullscreen(_window, !IsFullScreen);

    public void Dispose()
    {
        Screen.Dispose();
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private static void Check(bool worked, string what)
    {
        if (!worked) throw new InvalidOperationException($"{what}: {SDL_GetError()}");
    }

    /// <summary>The library's own drawing in memory tears turned pictures apart, so ours takes its place.</summary>
    private IScreen CreateScreen()
    {
        var renderer = SDL_CreateRenderer(_window, (byte*)null);
        Check(renderer != null, "Nothing can draw into the window");
        SDL_SetRenderVSync(renderer, 1);
        return SDL_GetRendererName(renderer) == "software" ? new MemoryScreen(renderer) : new GraphicsScreen(renderer);
    }
}
