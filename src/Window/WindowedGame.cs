using System.Diagnostics;
using System.Runtime.InteropServices;
using Farmstead.Outside;
using Farmstead.Saving;
using SDL;
using static SDL.SDL3;

namespace Farmstead.Window;

/// <summary>The running game with its window, loudspeaker and player.</summary>
public sealed unsafe class WindowedGame : IDisposable
{
    /// <summary>The most threads that take part in the first picture.</summary>
    private const int Workers = 6;

    private const double SecondsPerTimeZone = 60;

    private readonly WindowEvents _events;
    private readonly FramePace _pace;
    private readonly Border _border;
    private readonly PosixSignalRegistration[] _signals;
    private readonly LoudSpeaker _speaker = new();
    private readonly GamepadHaptics _gamepads = new();
    private readonly ManualResetEventSlim _hasEnded = new();
    private readonly long _start = Stopwatch.GetTimestamp();
    private bool _isComplete;
    private double _nextTimeZone = SecondsPerTimeZone;

    /// <summary>The window's size for which the first frame was taken; none once that frame was shown.</summary>
    private Vector2? _firstSize;

    /// <summary>The frame that another thread takes behind the first picture, beside all that could wait for that.</summary>
    private Task? _ahead;

    /// <param name="prepare">Is called once the engine is set up, before the first frame.</param>
    public WindowedGame(StartRequest request, string dataFolder, Action? prepare = null)
    {
        StartWorkers();
        var platform = new DesktopPlatform(dataFolder);
        // To wake the graphics interface takes longest, and it has to happen on this thread. The game begins beside it.
        var size = new Signal<Vector2>();
        var start = Task.Run(() => Begin(request, dataFolder, platform, size.Task, prepare));
        Window = new GameWindow(dataFolder, size.Set);
        Host = start.GetAwaiter().GetResult();
        Host.GoOnHere();
        // Only a player has something to save. A measure ends at once, wherever it is.
        PosixSignal[] heard = request.IsPlay ? [PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP] : [];
        _signals = Array.ConvertAll(heard, signal => PosixSignalRegistration.Create(signal, AskToEnd));
        _events = new WindowEvents(Window, Host);
        _events.FrameWanted += StepWhileResizing;
        _border = new Border(request.ContentFolder);
        _pace = new FramePace(Window.RefreshRate);
        _events.DisplayChanged += () => _pace.DisplayRate = Window.RefreshRate;
        _pace.Resume(Now);
    }

    public EngineHost Host { get; }

    public GameWindow Window { get; }

    /// <summary>How many pictures the window has shown.</summary>
    public int Pictures { get; private set; }

    private double Now => Stopwatch.GetElapsedTime(_start).TotalSeconds;

    /// <summary>Takes the next frame when it is due. False when the game should end.</summary>
    public bool RunFrame()
    {
        if (Host.Application.IsPaused)
        {
            _events.Wait();
            _pace.Resume(Now);
        }
        var isDrawn = _pace.Begin(Now, Host.Application.HasFocus);
        if (!Step(_pace.Delta, isDrawn)) return false;
        if (GameStart.IsPlayable) Host.Drawing.Pictures.DrawAhead();
        if (_pace.Rest(Now, Host.Application.TargetFrameRate) is > 0 and var seconds) SDL_DelayNS((ulong)(seconds * 1e9));
        return true;
    }

    /// <summary>Runs one frame of the game, as if the given seconds had passed. False when the game should end.</summary>
    public bool Step(double delta, bool isDrawn = true)
    {
        if (_isComplete) _speaker.LookForDevice();
        else if (Pictures > 0) Complete();
        EndFrameAhead();
        _events.Collect();
        if (_events.EndWasAsked || Host.Application.QuitWasAsked) return false;
        if (Host.Application.IsPaused) return true;
        ReadTimeZone();
        // The first frame waits to be shown, unless the window has got another size since then.
        if (_firstSize != Host.Screen.WindowSize) TakeFrame(Host, delta, isDrawn);
        _firstSize = null;
        if (isDrawn) Show();
        if (Pictures == 1 && !_isComplete && !GameStart.IsPlayable) _ahead = Task.Run(TakeFrameAhead);
        Window.SyncEvery(Host.Application.VSyncCount);
        return true;
    }

    public void Dispose()
    {
        EndFrameAhead();
        Host.Application.Quit();
        Host.Dispose();
        // Everything is saved, so the system may hear of the game's end now. On Windows, the window cannot close before the
        // signal's handler has returned.
        _hasEnded.Set();
        _events.Dispose();
        _gamepads.Dispose();
        Window.Dispose();
        foreach (var signal in _signals) signal.Dispose();
    }

    /// <summary>
    /// Starts the threads that take part in the first picture. While the system loads what draws into the window, none can start,
    /// and the picture would wait for that.
    /// </summary>
    private static void StartWorkers()
    {
        var awaited = new CountdownEvent(Math.Min(Workers, Environment.ProcessorCount));
        for (var i = awaited.InitialCount; i > 0; i--)
            Task.Run(() =>
            {
                awaited.Signal();
                awaited.Wait();
            });
    }

    private static void TakeFrame(EngineHost host, double delta, bool isDrawn)
    {
        var wasPlayable = GameStart.IsPlayable;
        host.Step(delta, isDrawn);
        GameStart.Continue(host, wasPlayable);
    }

    /// <summary>Sets the engine up and takes the first frame, while another thread opens the window.</summary>
    private EngineHost Begin(StartRequest request, string dataFolder, IPlatform platform, Task<Vector2> size, Action? prepare)
    {
        var host = GameStart.CreateHost(request, dataFolder, platform, _speaker);
        OutsideServices.Current.Haptics = _gamepads;
        prepare?.Invoke();
        host.Screen.Fit(size.Result);
        TakeFrame(host, 0, isDrawn: true);
        _firstSize = size.Result;
        return host;
    }

    /// <summary>Takes the second frame, which reads most of the content and is not drawn.</summary>
    private void TakeFrameAhead()
    {
        Host.GoOnHere();
        TakeFrame(Host, 0, isDrawn: false);
    }

    private void EndFrameAhead()
    {
        var ahead = _ahead;
        _ahead = null;
        ahead?.GetAwaiter().GetResult();
    }

    /// <summary>
    /// Handles the system's signal to end, on a thread of the system: the window's own events carry the wish to the game, and
    /// wake it.
    /// </summary>
    private void AskToEnd(PosixSignalContext signal)
    {
        signal.Cancel = true;
        var end = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_QUIT };
        SDL_PushEvent(&end);
        // Windows ends a program whose console was closed as soon as this handler returns, saved or not.
        if (OperatingSystem.IsWindows()) _hasEnded.Wait();
    }

    /// <summary>Does everything at the start of the game that the first picture did not have to wait for.</summary>
    private void Complete()
    {
        _isComplete = true;
        GameStart.OpenFont();
        Log.Info($"Drawing with {Window.Screen.Name}.");
        _speaker.Open();
        AppIcon.ShowIn(Window, Host.Content.Folder).Forget();
        // The saves look for their records among all classes, which the runtime has to load for that.
        var records = RecordMistakes.GetSaveTypes();
        Task.Run(() => records.Count()).Forget();
    }

    /// <summary>
    /// Lets the game notice now and then that a laptop has travelled with it: by itself, the runtime keeps the time zone of the
    /// start.
    /// </summary>
    private void ReadTimeZone()
    {
        if (Host.Clock.UnscaledTime < _nextTimeZone) return;
        _nextTimeZone = Host.Clock.UnscaledTime + SecondsPerTimeZone;
        TimeZoneInfo.ClearCachedData();
    }

    private void StepWhileResizing()
    {
        EndFrameAhead();
        if (Host.Application.IsPaused) return;
        Host.Screen.Fit(Window.PixelSize);
        _pace.Begin(Now, hasFocus: true);
        Host.Step(_pace.Delta, draw: true);
        Show();
    }

    private void Show()
    {
        _border.AddTo(Host.Drawing.List, Host.Screen);
        Window.Screen.Draw(Host.Drawing.List);
        if (Pictures++ == 0) Window.Show();
        Window.Screen.Present();
    }
}
