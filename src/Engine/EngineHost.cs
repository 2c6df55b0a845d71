using System.Reflection;

namespace Farmstead.Engine;

/// <summary>
/// Runs the game: owns every service and takes one frame after the other. The program steps it by the clock on the wall,
/// tests by hand. Making a host ends the one before.
/// </summary>
public sealed class EngineHost : IDisposable
{
    private static readonly TimeSpan LongestGoodbye = TimeSpan.FromSeconds(2);

    private static EngineHost? _current;

    public EngineHost(HostSettings settings)
    {
        _current?.Dispose();
        _current = this;
        Platform = settings.Platform;
        Assemblies = settings.Assemblies;
        Clock = new FrameClock(settings.Time);
        GoOnHere();
        Routines = new RoutineRunner(Clock);
        Chance = new RandomSource(settings.Seed);
        Disk = settings.Disk ?? new FolderDisk(settings.DataFolder);
        Preferences = new PreferenceStore(Disk);
        Screen = new ScreenMetrics();
        Input = new InputState();
        Texts = new TextStore(settings.ContentFolder);
        Content = new ContentStore(settings.ContentFolder, settings.Assemblies);
        Audio = new SoundMixer(settings.SoundOutput);
        Application = new ApplicationState(Audio);
        Drawing = new FrameDrawing(settings.ContentFolder, settings.PictureCache);
    }

    /// <summary>The engine that runs the game now.</summary>
    public static EngineHost Current =>
        _current ?? throw new InvalidOperationException("No game runs: make an EngineHost first.");

    public static bool IsRunning => _current is not null;

    public IPlatform Platform { get; }

    /// <summary>The compiled code of the game, in which others look for all classes of a kind.</summary>
    public IReadOnlyList<Assembly> Assemblies { get; }

    public FrameClock Clock { get; }

    public RandomSource Chance { get; }

    /// <summary>
    /// Random numbers for things that only adorn the picture, and must not change how a game with the same seed goes on.
    /// </summary>
    public RandomSource ChanceOfLooks { get; } = new(seed: 0);

    public SceneSet Scenes { get; } = new();

    public ContentStore Content { get; }

    public TextStore Texts { get; }

    /// <summary>The disk with the player's data folder.</summary>
    public IDisk Disk { get; }

    public DiskQueue DiskWork { get; } = new();

    /// <summary>Reaches places that may be slow or gone, such as a network drive. Nothing of the game waits behind it.</summary>
    public DiskQueue DistantWork { get; } = new();

    /// <summary>
    /// The end of the game waits at most this long for what is still being saved. Only a disk that hangs needs more.
    /// </summary>
    public TimeSpan LongestSave { get; set; } = TimeSpan.FromSeconds(30);

    public PreferenceStore Preferences { get; }

    public ScreenMetrics Screen { get; }

    public InputState Input { get; }

    public SoundMixer Audio { get; }

    public RoutineRunner Routines { get; }

    public ColliderSet Colliders { get; } = new();

    public TweenRunner Tweens { get; } = new();

    public LayoutQueue Layout { get; } = new();

    public FrameDrawing Drawing { get; }

    internal FrameCallbacks Frame { get; } = new();

    internal AnimationList Animations { get; } = new();

    /// <summary>Objects and components that are to be destroyed in this frame.</summary>
    internal List<EngineObject> Doomed { get; } = [];

    /// <summary>Empty lists of components that <see cref="Lifecycle"/> uses again.</summary>
    internal Stack<List<Component>> SpareLists { get; } = [];

    /// <summary>Tells whether the game is paused, has the focus, or quits.</summary>
    public ApplicationState Application { get; }

    /// <summary>
    /// Lets the calling thread take the next frames, in place of the one that made the host: tasks of the game then go on there
    /// after each wait.
    /// </summary>
    public void GoOnHere() => SynchronizationContext.SetSynchronizationContext(Clock.Context);

    /// <summary>
    /// Takes one frame of <paramref name="delta"/> real seconds. <paramref name="draw"/> is false where nobody looks:
    /// then layout is still done, but no draw list is made.
    /// </summary>
    public void Step(double delta, bool draw = false)
    {
        if (Application.IsPaused) return;
        Clock.BeginFrame(delta);
        Scenes.Step();
        Content.DeliverLoads();
        Frame.Start();
        Input.Deliver();
        while (Clock.TakeFixedStep())
        {
            Frame.FixedUpdate();
            Colliders.ReportTriggers();
        }
        Frame.Update();
        Tweens.Step();
        Routines.Step();
        Clock.Context.Run();
        Animations.Step();
        Frame.LateUpdate();
        Drawing.Step(draw);
        Routines.EndFrame();
        Bury();
        Audio.Step(Clock.UnscaledDelta);
        Input.EndFrame();
    }

    /// <summary>
    /// Waits until the disk is done, for callers that take frame after frame without a pause: frames take no real time then,
    /// but the disk does.
    /// </summary>
    public void WaitForDisks()
    {
        if (!DiskWork.Idle.Wait(LongestSave) || !DistantWork.Idle.Wait(LongestSave))
            throw new TimeoutException("The disk does not answer.");
    }

    public void Dispose()
    {
        if (_current != this) return;
        Content.Close();
        Scenes.UnloadAll();
        Audio.Dispose();
        if (!DiskWork.Idle.Wait(LongestSave)) Log.Error("The disk does not answer: what was saved last may be lost.");
        if (!DistantWork.Idle.Wait(LongestGoodbye))
            Log.Warning("A distant place did not answer in time for the end of the game.");
        Drawing.Pictures.Close();
        _current = null;
        SynchronizationContext.SetSynchronizationContext(null);
    }

    private void Bury()
    {
        for (var i = 0; i < Doomed.Count; i++) Lifecycle.Bury(Doomed[i]);
        Doomed.Clear();
    }
}
