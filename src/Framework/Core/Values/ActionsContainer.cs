using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Core;

/// <summary>
/// Callbacks whose order stays well defined while they run: one that is added during a pass is still called in it, none is
/// skipped or called twice when others come or go, and a list that is invoked by its own callback ends the outer pass.
/// </summary>
public abstract class ActionsContainerBase<T> where T : Delegate
{
    private readonly List<T> _actions = new(1);
    private Dictionary<Action, T>? _noArguments;
    private int _invokeIndex;
    private uint _invokeId;

    /// <summary>
    /// Adds a callback at the end of the list, or at its beginning with any other index than -1. The same one may be there
    /// several times.
    /// </summary>
    public void Add(T callback, int index = -1)
    {
        if (index == -1)
        {
            _actions.Add(callback);
            return;
        }
        _actions.Insert(0, callback);
        _invokeIndex++;
    }

    /// <summary>Takes the first callback out of the list that is the same as this one, if there is one.</summary>
    public void Remove(T callback)
    {
        var index = _actions.IndexOf(callback);
        if (index < 0) return;
        _actions.RemoveAt(index);
        if (index <= _invokeIndex) _invokeIndex--;
    }

    /// <summary>
    /// Lets a function without an argument listen to an event that has one, by way of a wrapper; the function may be there only
    /// once at a time.
    /// </summary>
    public void AddNoArgs(T wrapper, Action callback, int index = -1)
    {
        _noArguments ??= [];
        if (!_noArguments.TryAdd(callback, wrapper))
            throw new InvalidOperationException($"{callback.Method.Name} of {callback.Target} listens already; remove it first.");
        Add(wrapper, index);
    }

    public void RemoveNoArgs(Action callback)
    {
        if (_noArguments is not null && _noArguments.Remove(callback, out var wrapper)) Remove(wrapper);
    }

    /// <summary>
    /// Starts a round of calls to all callbacks and numbers it: <see cref="TryNext"/> can tell whether another round has begun.
    /// </summary>
    protected uint BeginPass()
    {
        _invokeIndex = -1;
        return ++_invokeId;
    }

    protected bool TryNext(uint pass, [NotNullWhen(true)] out T? callback)
    {
        callback = _invokeId == pass && ++_invokeIndex < _actions.Count ? _actions[_invokeIndex] : null;
        return callback is not null;
    }
}

/// <summary>A list of callbacks that are called without an argument.</summary>
public sealed class ActionsContainer : ActionsContainerBase<Action>
{
    public static ActionsContainer operator +(ActionsContainer list, Action callback)
    {
        list.Add(callback);
        return list;
    }

    public static ActionsContainer operator -(ActionsContainer list, Action callback)
    {
        list.Remove(callback);
        return list;
    }

    public void Invoke()
    {
        var pass = BeginPass();
        while (TryNext(pass, out var callback)) callback();
    }

    /// <summary>
    /// Invokes the callbacks as <see cref="Invoke"/> does, but a listener that fails is reported and the next ones still have
    /// their turn.
    /// </summary>
    internal void InvokeAll()
    {
        var pass = BeginPass();
        while (TryNext(pass, out var callback)) Listeners.Tell(callback, this);
    }
}

/// <summary>
/// A list of functions that are called with a value. Those that do not care about the value may leave the argument out.
/// </summary>
public sealed class ActionsContainer<T> : ActionsContainerBase<Action<T>>
{
    public static ActionsContainer<T> operator +(ActionsContainer<T> list, Action<T> callback)
    {
        list.Add(callback);
        return list;
    }

    public static ActionsContainer<T> operator -(ActionsContainer<T> list, Action<T> callback)
    {
        list.Remove(callback);
        return list;
    }

    public static ActionsContainer<T> operator +(ActionsContainer<T> list, Action callback)
    {
        list.AddNoArgs(_ => callback(), callback);
        return list;
    }

    public static ActionsContainer<T> operator -(ActionsContainer<T> list, Action callback)
    {
        list.RemoveNoArgs(callback);
        return list;
    }

    public void Invoke(T value)
    {
        var pass = BeginPass();
        while (TryNext(pass, out var callback)) callback(value);
    }

    /// <summary>
    /// Invokes the callbacks as <see cref="Invoke"/> does, but a listener that fails is reported and the next ones still have
    /// their turn.
    /// </summary>
    internal void InvokeAll(T value)
    {
        var pass = BeginPass();
        while (TryNext(pass, out var callback)) Listeners.Tell(callback, value, this);
    }
}
