using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Services;

/// <summary>
/// A service that lives on a scene object of its own, which survives scene loads. It is stored before
/// <see cref="Initialize"/>, so its own <see cref="Instance"/> answers there.
/// </summary>
public abstract class SingletonComponentBase<T, TCreator> : Component, IInitable, IGameInitializeEntity, IFollower
    where T : SingletonComponentBase<T, TCreator>, new()
    where TCreator : SingletonCreator<T>, new()
{
    private static readonly PerHost<SingletonState<T>> Kept = new();

    /// <summary>Raised once when the service's instance has been made.</summary>
    public static event Action? OnInstanceCreateEvent
    {
        add => Kept.Value.CreateListeners += value;
        remove => Kept.Value.CreateListeners -= value;
    }

    /// <summary>Whether the service's instance exists; not when its object was destroyed by other means.</summary>
    public static bool IsCreated => Kept.Value.Instance.Exists();

    public static T Instance => Kept.Value.Instance is { } instance && instance.Exists() ? instance : Create();

    /// <summary>Runs the callback at once when the service's instance exists, else once it is made.</summary>
    public static void AddCreateListener(Action? callback) => Kept.Value.AddCreateListener(callback, IsCreated);

    /// <summary>Removes a callback that waits for the service; false when its instance already exists.</summary>
    public static bool RemoveCreateListener(Action? callback) => Kept.Value.RemoveCreateListener(callback, IsCreated);

    public virtual void Initialize() { }

    /// <summary>Makes this very component the one instance of its service when there is none yet.</summary>
    public virtual void CreateInitializeEntity()
    {
        if (IsCreated || this is not T self) return;
        Kept.Value.Instance = self;
        self.FinishCreate();
    }

    protected virtual void DestroyImpl() { }

    /// <summary>Ends this service of the game outside a restart.</summary>
    public void DestroyInstance()
    {
        GameManagerOnGameRestart(GameRestartState.Disposing);
        GameManagerOnGameRestart(GameRestartState.Clear);
    }

    /// <summary>Keeps this service as it is when the game restarts later.</summary>
    public void CancelRestartDestroy() => GameManager.OnGameRestart -= GameManagerOnGameRestart;

    private static T Create()
    {
        var state = Kept.Value;
        state.BeginCreation(typeof(T));
        var instance = new TCreator().Create()
            ?? throw new InvalidOperationException($"{typeof(T).Name} could not be made; the log says what is missing.");
        state.Instance = instance;
        instance.FinishCreate();
        return instance;
    }

    private void FinishCreate()
    {
        GameManager.OnGameRestart += GameManagerOnGameRestart;
        Object.KeepThroughScenes();
        Initialize();
        Kept.Value.RunCreateListeners();
    }

    private void GameManagerOnGameRestart(GameRestartState phase)
    {
        var state = Kept.Value;
        if (!state.Instance.Exists()) return;
        if (phase == GameRestartState.Disposing)
        {
            state.Instance.StopFollowing();
            state.Instance.DestroyImpl();
        }
        if (phase is GameRestartState.Prepare or GameRestartState.Disposing) state.Instance.Enabled = false;
        if (phase != GameRestartState.Clear) return;
        GameManager.OnGameRestart -= GameManagerOnGameRestart;
        state.Instance.Object.Destroy();
        state.Clear();
    }
}

/// <summary>
/// A service that is found in a scene by its class's name, else made from the template of that name, else on a new object.
/// </summary>
public abstract class SingletonComponent<[FoundByName("Prefabs", IsOptional = true)] T>
    : SingletonComponentBase<T, ComponentSingletonCreator<T>>
    where T : SingletonComponent<T>, new();

/// <summary>A service of the game that makes itself, on a new object with the name of its class.</summary>
public abstract class SingletonComponentAutoCreate<T> : SingletonComponentBase<T, ComponentSingletonAutoCreator<T>>
    where T : SingletonComponentAutoCreate<T>, new();

/// <summary>A service that is made from the template "Prefabs/" and its class's name, which must exist.</summary>
public abstract class SingletonComponentResource<[FoundByName("Prefabs")] T>
    : SingletonComponentBase<T, ComponentSingletonResourceCreator<T>>
    where T : SingletonComponentResource<T>, new();
