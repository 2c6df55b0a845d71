/*
 * Runs the game in real time: it owns the window and the host and joins them to input, frame
 * timing and the signals of the system. The caller repeats RunFrame until it returns false and
 * then disposes of the object. A frame collects events, steps the host, draws if the pace asks for
 * it, and sleeps for the time left.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Farmstead.Desktop;

/// <summary>The running game with its window, loudspeaker and player.</summary>
internal sealed unsafe class WindowedGame : IDisposable
{
    private readonly GameWindow _window;
    private readonly WindowEvents _events;
    private readonly FramePace _pace;
    /// <summary>
    /// Held so that the handlers stay registered until Dispose.
    /// </summary>
    private readonly PosixSignalRegistration[] _signals;
    private readonly long _start = Stopwatch.GetTimestamp();
    private bool _isShown;

    public WindowedGame(string contentFolder, string dataFolder)
    {
        _signals = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(s => PosixSignalRegistration.Create(s, AskToEnd))];
        _window = new GameWindow(dataFolder);
        Host = GameStart.CreateHost(contentFolder, dataFolder, new DesktopPlatform(dataFolder), LoudSpeaker.Open());
        _events = new WindowEvents(_window, Host);
        _pace = new FramePace(_window.RefreshRate);
        // Starts the timing only now, so that loading does not count as part of the first frame.
        _pace.Resume(Now);
        Log.Info($"Drawing with {_window.Screen.Name}.");
    }

    public EngineHost Host { get; }

    private double Now => Stopwatch.GetElapsedTime(_start).TotalSeconds;

    /// <summary>Takes one frame in real time. False when the game should end.</summary>
    public bool RunFrame()
    {
        // Read before the events are collected, because they may end the pause. A paused game
        // waits for events instead of spinning, and the pace resumes afterwards so that the pause
        // is not played as one long frame.
        var wasPaused = Host.Application.IsPaused;
        _events.Collect(wait: wasPaused);
        if (_events.EndWasAsked || Host.Application.QuitWasAsked) return false;
        if (Host.Application.IsPaused) return true;
        if (wasPaused) _pace.Resume(Now);

        var isDrawn = _pace.Begin(Now, Host.Application.HasFocus);
        // The game steps even when no picture is drawn.
        Host.Step(_pace.Delta, isDrawn);
        if (isDrawn) Show();
        // The clock is read again because the step took time. Only a positive rest is slept: 0.004
        // s becomes 4,000,000 ns.
        if (_pace.Rest(Now) is > 0 and var seconds) SDL_DelayNS((ulong)(seconds * 1e9));
        return true;
    }

    /// <summary>
    /// Quits while host and window still exist, then releases things in the reverse order of their
    /// creation.
    /// </summary>
    public void Dispose()
    {
        Host.Application.Quit();
        Host.Dispose();
        _window.Dispose();
        foreach (var signal in _signals) signal.Dispose();
    }

    /// <summary>Called on a thread of the system: the window's own events carry the wish to the game, and wake it.</summary>
    private static void AskToEnd(PosixSignalContext signal)
    {
        // Keeps the system from ending the process at once, so that the loop can finish and
        // Dispose runs.
        signal.Cancel = true;
        var end = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_QUIT };
        SDL_PushEvent(&end);
    }

    private void Show()
    {
        _window.Screen.Draw(Host.Drawing.List);
        // The window is created hidden and appears only once the first picture is drawn.
        if (!_isShown) _window.Show();
        _isShown = true;
        _window.Screen.Present();
    }
}
