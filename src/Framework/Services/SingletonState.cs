/*
 * Keeps one service class's instance and waiting callbacks for the singleton base classes: their
 * Create calls BeginCreation, stores Instance, then calls RunCreateListeners, and Clear resets it
 * all so that the service can be made anew.
 */
namespace Farmstead.Services;

/// <summary>What a service's class remembers between its instances.</summary>
internal sealed class SingletonState<T> where T : class
{
    private bool _isDebugCreated;

    public T? Instance { get; set; }

    public bool IsStarted { get; set; }

    public Action? CreateListeners { get; set; }

    public void AddCreateListener(Action? callback, bool isCreated)
    {
        if (isCreated) callback?.Invoke();
        else CreateListeners += callback;
    }

    /// <summary>
    /// True says only that the service did not exist yet, even if the callback was never added.
    /// </summary>
    public bool RemoveCreateListener(Action? callback, bool isCreated)
    {
        if (!isCreated) CreateListeners -= callback;
        return !isCreated;
    }

    /// <summary>Complains when a service is made while it is being made.</summary>
    public void BeginCreation(Type type)
    {
        ServiceList.Report(type);
        if (_isDebugCreated) Log.Error($"SINGLETON: {type.FullName} already created!");
        _isDebugCreated = true;
    }

    public void RunCreateListeners()
    {
        var listeners = CreateListeners;
        // Emptied before the calls, so that a callback added to the list meanwhile is not wiped.
        CreateListeners = null;
        Listeners.Tell(listeners, typeof(T));
    }

    public void Clear()
    {
        Instance = null;
        IsStarted = false;
        CreateListeners = null;
        _isDebugCreated = false;
    }
}
