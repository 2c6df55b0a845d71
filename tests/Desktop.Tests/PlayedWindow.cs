using System.Diagnostics;
using System.Globalization;
using Farmstead.Start;
using SDL;
using static SDL.SDL3;

namespace Farmstead.Desktop.Tests;

/// <summary>
/// The real game in its real window, with a player's hand. Without a display the window is off-screen and the hand reports its
/// events to the window library; where SDL_VIDEO_DRIVER names a display, it moves that display's own mouse.
/// </summary>
internal sealed unsafe class PlayedWindow : IDisposable
{
    private readonly TestFolder? _ownFolder;
    private readonly List<string> _errors = [];
    private readonly bool _isOnDisplay = Environment.GetEnvironmentVariable("SDL_VIDEO_DRIVER") is not (null or "offscreen");

    /// <param name="folder">Holds the player's files, for a game that goes on later; left out, nothing is kept.</param>
    /// <param name="sound">What plays the sound; "dummy" is a device that nobody hears.</param>
    public PlayedWindow(int width = 540, int height = 960, string? folder = null, string sound = "dummy")
    {
        if (folder is null) folder = (_ownFolder = new TestFolder()).Path;
        Log.ErrorReported += _errors.Add;
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, sound);
        new WindowPlace(0, 0, width, height, WindowState.Normal).Write(folder);
        Game = new WindowedGame(new Request(), folder, FirstStart.Pass);
        for (var i = 0; i < 600 && !GameStart.IsPlayable; i++) Game.Step(0.1, isDrawn: false);
        Assert.True(GameStart.IsPlayable);
        Game.Step(1);
    }

    public WindowedGame Game { get; }

    public void Send(SDL_EventType type)
    {
        var happened = new SDL_Event { type = (uint)type };
        SDL_PushEvent(&happened);
        Game.Step(0.1);
    }

    /// <param name="point">In the window, from its upper left corner.</param>
    public void MoveTo(Vector2 point)
    {
        if (_isOnDisplay) UseMouse(string.Create(CultureInfo.InvariantCulture, $"mousemove {point.X:0} {point.Y:0}"));
        else
        {
            var moved = new SDL_Event { motion = new SDL_MouseMotionEvent { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = point.X, y = point.Y } };
            SDL_PushEvent(&moved);
        }
        StepUntil(() => Vector2.Distance(Game.Host.Screen.ToWindow(Game.Host.Input.Position), point) < 1);
    }

    public void Press(Vector2 point, bool isDown)
    {
        if (_isOnDisplay) UseMouse(isDown ? "mousedown 1" : "mouseup 1");
        else Report(point, isDown, Clock.UnscaledTime);
        StepUntil(() => Game.Host.Input.IsHeld(PointerButton.Left) == isDown);
    }

    /// <param name="time">When the window library says that it happened, in seconds.</param>
    public static void Report(Vector2 point, bool isDown, double time)
    {
        var type = isDown ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP;
        var button = new SDL_MouseButtonEvent { type = type, button = 1, down = isDown, x = point.X, y = point.Y, timestamp = (ulong)(time * 1e9) };
        var pressed = new SDL_Event { button = button };
        SDL_PushEvent(&pressed);
    }

    /// <summary>What the window shows around a point of the virtual screen.</summary>
    public byte[] Look(Area area)
    {
        var corner = Game.Host.Screen.ToWindow(new Vector2(area.Min.X, area.Max.Y));
        var size = area.Size * Game.Host.Screen.Scale;
        var pixels = new byte[(int)size.X * (int)size.Y * 4];
        Game.Window.Screen.Draw(Game.Host.Drawing.List);
        Game.Window.Screen.Read((int)corner.X, (int)corner.Y, (int)size.X, (int)size.Y, pixels);
        return pixels;
    }

    public void Dispose()
    {
        Game.Dispose();
        Log.ErrorReported -= _errors.Add;
        _ownFolder?.Dispose();
        Assert.Empty(_errors);
    }

    /// <summary>A display passes the mouse on when it likes; off-screen the next frame has it.</summary>
    private void StepUntil(Func<bool> hasArrived)
    {
        Game.Step(0.1);
        for (var i = 0; _isOnDisplay && i < 100 && !hasArrived(); i++)
        {
            SDL_WaitEventTimeout(null, 50);
            Game.Step(0.1);
        }
        Assert.True(hasArrived(), $"The mouse did not arrive: it is at {Game.Host.Screen.ToWindow(Game.Host.Input.Position)}.");
    }

    private static void UseMouse(string what)
    {
        using var tool = Process.Start("xdotool", what);
        tool.WaitForExit();
        Assert.Equal(0, tool.ExitCode);
    }
}
