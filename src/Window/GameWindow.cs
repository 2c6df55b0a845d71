using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Farmstead.Window;

/// <summary>
/// The game's window and what draws into it. It opens where it was closed, and is shown with its first picture.
/// </summary>
public sealed unsafe class GameWindow : IDisposable
{
    private const string Title = "Farmstead Café";

    private readonly string _dataFolder;
    private readonly SDL_Window* _window;
    private WindowPlace _place;
    private int _refreshes = 1;

    /// <param name="begin">
    /// Gets the size of the window's inside as soon as it is known, before that is made which draws into it and takes longest.
    /// </param>
    public GameWindow(string dataFolder, Action<Vector2>? begin = null)
    {
        _dataFolder = dataFolder;
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        SDL_SetAppMetadata(Title, null, "farmstead.cafe");
        Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO), "There is no display");
        var kept = WindowPlace.Read(dataFolder)?.Within(FindDesktop());
        _place = kept ?? FirstPlace();
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        _window = SDL_CreateWindow(Title, _place.Width, _place.Height, flags);
        Check(_window != null, "No window could be opened");
        SDL_SetWindowMinimumSize(_window, 270, 480);
        begin?.Invoke(FullPixelSize);
        Screen = CreateScreen();
        // The window is put in its place only now, since making the renderer may create the window anew.
        Restore(isKept: kept is not null);
    }

    public IScreen Screen { get; private set; }

    /// <summary>The inside of the window in the pixels that are drawn.</summary>
    public Vector2 PixelSize => Vector2.Max(Vector2.One, FullPixelSize / Screen.Stretch);

    /// <summary>Drawn pixels for each unit in which the system reports the mouse.</summary>
    public float PixelDensity => (SDL_GetWindowPixelDensity(_window) is > 0 and var density ? density : 1) / Screen.Stretch;

    /// <summary>Pictures a second that the display shows.</summary>
    public float RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
            return mode != null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;
        }
    }

    /// <summary>Lets the system help with typing, with its keyboard on the screen and its windows for other scripts.</summary>
    public bool TakesText
    {
        get => SDL_TextInputActive(_window);
        set
        {
            if (value == TakesText) return;
            if (value) SDL_StartTextInput(_window);
            else SDL_StopTextInput(_window);
        }
    }

    private Vector2 FullPixelSize
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(_window, &width, &height);
            return new Vector2(width, height);
        }
    }

    private SDL_WindowFlags Flags => SDL_GetWindowFlags(_window);

    public void Show() => SDL_ShowWindow(_window);

    /// <summary>
    /// Shows a message in a window of its own, for those who started the game without a console. It may come before the game's
    /// window and after it.
    /// </summary>
    public static void ShowMessage(string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, Title, text, null);

    /// <summary>
    /// Gives the window the game's icon in several sizes, from which the system chooses when it lists its windows.
    /// </summary>
    public void SetIcon(SKPicture picture)
    {
        var icon = DrawIcon(picture, AppIcon.UsualSize);
        foreach (var size in AppIcon.Sizes)
        {
            if (size == AppIcon.UsualSize) continue;
            var other = DrawIcon(picture, size);
            SDL_AddSurfaceAlternateImage(icon, other);
            SDL_DestroySurface(other);
        }
        SDL_SetWindowIcon(_window, icon);
        SDL_DestroySurface(icon);
    }

    /// <summary>The graphics device is gone for good, as when its driver was exchanged: another one takes over.</summary>
    public void RenewScreen()
    {
        Screen.Dispose();
        Screen = CreateScreen();
    }

    /// <summary>Lets each picture wait for a number of refreshes of the display.</summary>
    public void SyncEvery(int refreshes)
    {
        if (refreshes == _refreshes) return;
        _refreshes = refreshes;
        SDL_SetRenderVSync(SDL_GetRenderer(_window), refreshes);
    }

    public bool IsFullScreen => Flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);

    public void SetFullScreen(bool isFull) => SDL_SetWindowFullscreen(_window, isFull);

    /// <summary>
    /// Notes where the game's window is and how large, after a change. For a window that fills the screen, the place that it
    /// had before is kept.
    /// </summary>
    public void NotePlace()
    {
        if (Flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) return;
        var state = IsFullScreen ? WindowState.FullScreen
            : Flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) ? WindowState.Maximized : WindowState.Normal;
        _place = _place with { State = state };
        if (state != WindowState.Normal) return;
        int x, y, width, height;
        SDL_GetWindowPosition(_window, &x, &y);
        SDL_GetWindowSize(_window, &width, &height);
        _place = new WindowPlace(x, y, width, height, state);
    }

    public void Dispose()
    {
        _place.Write(_dataFolder);
        Screen.Dispose();
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private static SDL_Surface* DrawIcon(SKPicture picture, int size)
    {
        using var bitmap = AppIcon.Draw(picture, size);
        var surface = SDL_CreateSurface(size, size, SDL_PIXELFORMAT_RGBA32);
        bitmap.GetPixelSpan().CopyTo(new Span<byte>((void*)surface->pixels, bitmap.ByteCount));
        return surface;
    }

    private static void Check(bool worked, string what)
    {
        if (!worked) throw new CannotStartException($"{what}, so the game cannot start. {SDL_GetError()}");
    }

    /// <summary>
    /// The window's first place: as large as the display allows. On an upright display the game stands upright, too.
    /// </summary>
    private static WindowPlace FirstPlace()
    {
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free))
            return new WindowPlace(0, 0, 540, 960, WindowState.Normal);
        // A maximized window shrinks to this size once the player makes it smaller.
        var height = Math.Max(480, free.h * 85 / 100);
        var width = Math.Max(270, Math.Min(free.w * 95 / 100, height * 16 / 9));
        var state = free.w > free.h ? WindowState.Maximized : WindowState.Normal;
        return new WindowPlace(free.x + (free.w - width) / 2, free.y + (free.h - height) / 2, width, height, state);
    }

    /// <summary>
    /// How large all displays are together: no window needs to be larger. Windows that nobody sees have no limit.
    /// </summary>
    private static (int Width, int Height) FindDesktop()
    {
        var (left, top, right, bottom) = (0, 0, 0, 0);
        using var displays = SDL_GetDisplays();
        if (displays is null || SDL_GetCurrentVideoDriver() == "offscreen") return (int.MaxValue, int.MaxValue);
        for (var i = 0; i < displays.Count; i++)
        {
            SDL_Rect area;
            if (!SDL_GetDisplayBounds(displays[i], &area)) continue;
            (left, top) = (Math.Min(left, area.x), Math.Min(top, area.y));
            (right, bottom) = (Math.Max(right, area.x + area.w), Math.Max(bottom, area.y + area.h));
        }
        return right > left ? (right - left, bottom - top) : (int.MaxValue, int.MaxValue);
    }

    private void Restore(bool isKept)
    {
        // The display where the window stood may be gone; then the system finds it a place.
        var title = new SDL_Point { x = _place.X + _place.Width / 2, y = _place.Y + 10 };
        SDL_Rect display;
        if (isKept && SDL_GetDisplayBounds(SDL_GetDisplayForPoint(&title), &display) && SDL_PointInRect(&title, &display))
            SDL_SetWindowPosition(_window, _place.X, _place.Y);
        if (_place.State == WindowState.Maximized) SDL_MaximizeWindow(_window);
        if (_place.State == WindowState.FullScreen) SDL_SetWindowFullscreen(_window, true);
    }

    /// <summary>
    /// The window library's own drawing in memory tears turned pictures apart, so our own drawing takes its place.
    /// </summary>
    private IScreen CreateScreen()
    {
        var renderer = SDL_CreateRenderer(_window, (byte*)null);
        Check(renderer != null, "Nothing can draw into the window");
        SDL_SetRenderVSync(renderer, _refreshes);
        return SDL_GetRendererName(renderer) == "software" ? new MemoryScreen(renderer) : new GraphicsScreen(renderer);
    }
}
