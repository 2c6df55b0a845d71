using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Services;

/// <summary>A service that can be set up after it was made.</summary>
public interface IInitable
{
    void Initialize();
}

/// <summary>A component that is made at the start of the game, so that the service that it is exists.</summary>
public interface IGameInitializeEntity
{
    void CreateInitializeEntity();
}

/// <summary>
/// A service that exists once, from its first use until a restart clears it. It is stored after <see cref="Initialize"/>:
/// work that leads back to its own <see cref="Instance"/> belongs into <see cref="PostInitialize"/>.
/// </summary>
public abstract class Singleton<T> : IInitable, IGameInitializeEntity, IFollower where T : Singleton<T>, new()
{
    private static readonly PerHost<SingletonState<T>> State = new();

    /// <summary>Raised once, when the only object of a service's class has been made.</summary>
    public static event Action? OnInstanceCreateEvent
    {
        add => State.Value.CreateListeners += value;
        remove => State.Value.CreateListeners -= value;
    }

    public static bool IsCreated => State.Value.Instance is not null;

    /// <summary>Whether the service is there and nothing failed at its start: the game goes on without some that do.</summary>
    public static bool IsStarted => State.Value.IsStarted;

    public static T Instance => State.Value.Instance ?? Create();

    /// <summary>Runs a callback at once if the only object of a service's class exists, else as soon as it is made.</summary>
    public static void AddCreateListener(Action? callback) => State.Value.AddCreateListener(callback, IsCreated);

    /// <summary>Takes back a callback that waits until a service is made; false when the service is there already.</summary>
    public static bool RemoveCreateListener(Action? callback) => State.Value.RemoveCreateListener(callback, IsCreated);

    public virtual void Initialize() { }

    public virtual void CreateInitializeEntity() => _ = Instance;

    protected virtual void PostInitialize() { }

    protected virtual void DestroyImpl() { }

    /// <summary>Ends this service of the game outside a restart.</summary>
    public void DestroyInstance()
    {
        GameManagerOnGameRestart(GameRestartState.Disposing);
        GameManagerOnGameRestart(GameRestartState.Clear);
    }

    /// <summary>Keeps this service of the game alive through later restarts.</summary>
    public void CancelRestartDestroy() => GameManager.OnGameRestart -= GameManagerOnGameRestart;

    private static T Create()
    {
        var state = State.Value;
        state.BeginCreation(typeof(T));
        var instance = new T();
        GameManager.OnGameRestart += instance.GameManagerOnGameRestart;
        instance.Initialize();
        state.Instance = instance;
        instance.PostInitialize();
        state.IsStarted = true;
        state.RunCreateListeners();
        return instance;
    }

    private void GameManagerOnGameRestart(GameRestartState phase)
    {
        var state = State.Value;
        if (state.Instance is not { } instance) return;
        if (phase == GameRestartState.Disposing)
        {
            instance.StopFollowing();
            instance.DestroyImpl();
        }
        if (phase != GameRestartState.Clear) return;
        GameManager.OnGameRestart -= GameManagerOnGameRestart;
        state.Clear();
    }
}
