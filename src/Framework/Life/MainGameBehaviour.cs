using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Life;

/// <summary>The moment in each frame at which something that works in every frame has its turn.</summary>
public enum EngineUpdateType
{
    Default = 0,
    Late = 1,
    Fixed = 2,
    None = 3,
}

/// <summary>The pulse of the game: frames, timed events, pause and exit, for everything that is no component itself.</summary>
public sealed class MainGameBehaviour : SingletonComponentAutoCreate<MainGameBehaviour>, IConditionController
{
    public const float OftenUpdateTime = 1.0f;
    public const float SometimeUpdateTime = 5.0f;
    public const float RarelyUpdateTime = 30.0f;

    private static readonly PerHost<QuitFlag> Quit = new();

    /// <summary>
    /// The listeners to frames by the number of their phase: a dictionary would allocate until the runtime has optimised it.
    /// </summary>
    private readonly ActionsContainer[] _updates = [new(), new(), new()];

    private double _oftenTimer = -1;
    private double _sometimeTimer = -1;
    private double _rarelyTimer = -1;

    /// <summary>Raised every second of real time.</summary>
    public event Action? OftenUpdateEvent;

    /// <summary>Lets conditions be asked again, right after each <see cref="OftenUpdateEvent"/>.</summary>
    public event Action? OnConditionRefresh;

    /// <summary>Raised every 5 seconds of real time.</summary>
    public event Action? SometimeUpdateEvent;

    /// <summary>Raised every 30 seconds of real time.</summary>
    public event Action? RarelyUpdateEvent;

    public event Action? UpdateEvent;

    public event Action? LateUpdateEvent;

    public event Action? FixedUpdateEvent;

    /// <summary>Raised with true when the game goes to the background, and with false when it is back.</summary>
    public event Action<bool>? ApplicationPauseEvent;

    /// <summary>Raised after the pause event, when the game may not come back.</summary>
    public event Action? ApplicationTryExitEvent;

    /// <summary>Raised last of all when the game ends, so that what the other listeners still changed is saved.</summary>
    public event Action? ApplicationTryExitEventForSaving;

    /// <summary>Whether the program has begun to end: nothing may bring services back to life then.</summary>
    public static bool IsQuiting => Quit.Value.IsSet;

    /// <summary>How outside services know this player.</summary>
    public string UserId { get; private set; } = "";

    public void SetUserId(string id) => UserId = id;

    public void AddUpdater(EngineUpdateType phase, Action callback)
    {
        if (phase != EngineUpdateType.None) _updates[(int)phase].Add(callback);
    }

    public void RemoveUpdater(EngineUpdateType phase, Action callback)
    {
        if (phase != EngineUpdateType.None) _updates[(int)phase].Remove(callback);
    }

    /// <summary>
    /// Raises the three events of the game's clock at once: the clock was moved, and everything timed must look again.
    /// </summary>
    public void UpdateAll()
    {
        Listeners.Tell(OftenUpdateEvent, "Every second");
        Listeners.Tell(SometimeUpdateEvent, "Every 5 seconds");
        Listeners.Tell(RarelyUpdateEvent, "Every 30 seconds");
    }

    protected override void OnCreated()
    {
        Quit.Value.IsSet = false;
        UserId = Platform.DeviceId;
        Application.Paused += OnApplicationPause;
        Application.Quitting += OnApplicationQuit;
        TaskScheduler.UnobservedTaskException += OnUnobservedTaskException;
    }

    protected override void DestroyImpl()
    {
        Application.Paused -= OnApplicationPause;
        Application.Quitting -= OnApplicationQuit;
        TaskScheduler.UnobservedTaskException -= OnUnobservedTaskException;
    }

    protected override void OnUpdate()
    {
        double delta = Clock.UnscaledDelta;
        if (HasPassed(ref _oftenTimer, delta, OftenUpdateTime))
        {
            Listeners.Tell(OftenUpdateEvent, "Every second");
            Listeners.Tell(OnConditionRefresh, "Conditions");
        }
        if (HasPassed(ref _sometimeTimer, delta, SometimeUpdateTime)) Listeners.Tell(SometimeUpdateEvent, "Every 5 seconds");
        if (HasPassed(ref _rarelyTimer, delta, RarelyUpdateTime)) Listeners.Tell(RarelyUpdateEvent, "Every 30 seconds");
        Listeners.Tell(UpdateEvent, "Every frame");
        _updates[(int)EngineUpdateType.Default].InvokeAll();
    }

    protected override void OnLateUpdate()
    {
        Listeners.Tell(LateUpdateEvent, "Late in the frame");
        _updates[(int)EngineUpdateType.Late].InvokeAll();
    }

    protected override void OnFixedUpdate()
    {
        Listeners.Tell(FixedUpdateEvent, "Every fixed step");
        _updates[(int)EngineUpdateType.Fixed].InvokeAll();
    }

    /// <summary>A timer goes off at most once a frame; what it missed carries over.</summary>
    private static bool HasPassed(ref double timer, double delta, float period)
    {
        timer -= delta;
        if (timer > 0) return false;
        timer += period;
        return true;
    }

    private static void OnUnobservedTaskException(object? sender, UnobservedTaskExceptionEventArgs failure) =>
        Log.Error(failure.Exception, "A task that nobody waited for");

    /// <summary>
    /// Tells everybody that the game pauses: a listener that fails here must not cost the player what is saved at the end.
    /// </summary>
    private void OnApplicationPause(bool paused)
    {
        Listeners.Tell(ApplicationPauseEvent, paused, "Pause");
        if (!paused) return;
        Listeners.Tell(ApplicationTryExitEvent, "Exit");
        Listeners.Tell(ApplicationTryExitEventForSaving, "Save at the exit");
    }

    private void OnApplicationQuit() => Quit.Value.IsSet = true;

    private sealed class QuitFlag
    {
        public bool IsSet { get; set; }
    }
}
