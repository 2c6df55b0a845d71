using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>Hears of events of the game that it was subscribed to by their names.</summary>
public interface IEventHandler
{
    void OnEvent(string key, object[] parameters);
}

/// <summary>Base of the event handlers that are placed in scenes.</summary>
public abstract class EventHandlerBase : Component, IEventHandler
{
    public abstract void OnEvent(string key, object[] parameters);
}

/// <summary>
/// Passes plain text keys from whoever sends them to whoever subscribed: buttons, animations and scenes that know nothing of each
/// other.
/// </summary>
public sealed class EventsManager : Singleton<EventsManager>
{
    private readonly Dictionary<string, List<EventHandlerInfo>> _handlersDictionary = [];

    public void Subscribe(string key, IEventHandler handler, bool shouldAutoUnsubscribe = false) =>
        _handlersDictionary.ExtractValue(key).Add(new EventHandlerInfo(handler, shouldAutoUnsubscribe));

    public void Unsubscribe(string key, IEventHandler handler)
    {
        if (!_handlersDictionary.TryGetValue(key, out var handlers)) return;
        var index = handlers.FindIndex(h => ReferenceEquals(h.Handler, handler));
        if (index >= 0) handlers.RemoveAt(index);
    }

    public void Send(string key, params object[] parameters)
    {
        if (!_handlersDictionary.TryGetValue(key, out var handlers)) return;
        var called = handlers.ToArray();
        foreach (var handler in called) Tell(handler.Handler, key, parameters);
        // Only the handlers that have just heard the event are removed: one that was added meanwhile still waits for its first
        // event.
        foreach (var handler in called)
            if (handler.ShouldAutoUnsubscribe) handlers.Remove(handler);
    }

    /// <summary>An event handler that fails costs nobody else their turn.</summary>
    private static void Tell(IEventHandler handler, string key, object[] parameters)
    {
        try
        {
            handler.OnEvent(key, parameters);
        }
        catch (Exception failure)
        {
            Log.Error(failure, $"{handler.GetType().Name} at the event {key}");
        }
    }

    public sealed class EventHandlerInfo(IEventHandler handler, bool shouldAutoUnsubscribe)
    {
        public IEventHandler Handler { get; } = handler;

        public bool ShouldAutoUnsubscribe { get; } = shouldAutoUnsubscribe;
    }
}
