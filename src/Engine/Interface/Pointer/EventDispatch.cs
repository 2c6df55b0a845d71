namespace Farmstead.Engine;

/// <summary>Finds the components that handle an event and calls them. Components that are switched off hear nothing.</summary>
public static class EventDispatch
{
    /// <summary>Calls every handler of an event on an object; false when there is none.</summary>
    public static bool Send<THandler, TEvent>(SceneObject? target, TEvent happened, Action<THandler, TEvent> call)
        where THandler : class
    {
        if (!target.Exists()) return false;
        var handled = false;
        for (var i = 0; i < target.Components.Count; i++)
        {
            if (target.Components[i] is not THandler handler || !target.Components[i].IsRunning) continue;
            handled = true;
            try
            {
                call(handler, happened);
            }
            catch (Exception exception)
            {
                Failures.Report(handler, exception, handler);
            }
        }
        return handled;
    }

    /// <summary>
    /// Sends an event to the nearest object that handles it, from <paramref name="start"/> upwards, and gives that object.
    /// </summary>
    public static SceneObject? SendUp<THandler, TEvent>(SceneObject? start, TEvent happened, Action<THandler, TEvent> call)
        where THandler : class
    {
        var handler = FindHandler<THandler>(start);
        Send(handler, happened, call);
        return handler;
    }

    /// <summary>The nearest object that handles an event, from <paramref name="start"/> upwards.</summary>
    public static SceneObject? FindHandler<THandler>(SceneObject? start) where THandler : class
    {
        for (var candidate = start.Exists() ? start : null; candidate is not null; candidate = candidate.Parent)
            for (var i = 0; i < candidate.Components.Count; i++)
                if (candidate.Components[i] is THandler && candidate.Components[i].IsRunning) return candidate;
        return null;
    }
}
