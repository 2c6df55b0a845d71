using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Core;

/// <summary>
/// Makes the lists that hold an object's extensions, and that create, initialise and dispose them in the usual way.
/// </summary>
public static class ExtController
{
    /// <summary>
    /// Makes the list for those extensions of an object that are parts of it, and are created, initialised and disposed as
    /// such.
    /// </summary>
    public static ExtController<TPart> Of<TPart, TOwner>(TOwner owner) where TPart : OwnedPart<TOwner> =>
        new(part => part.Create(owner), static part => part.Initialize(), static part => part.Dispose());
}

/// <summary>
/// The extensions of one owner, in order. The owner says what creating, initialising and disposing mean and when they happen;
/// an extension that comes later is brought up to date at once.
/// </summary>
public sealed class ExtController<T>(
    Action<T>? createAction = null,
    Action<T>? initializeAction = null,
    Action<T>? disposeAction = null,
    Predicate<T>? getPredicate = null)
    where T : class
{
    private readonly List<T> _exts = [];
    private State _state;

    /// <summary>Raised when an extension was added to an object and is as far initialised as the object's others.</summary>
    public event Action<T>? OnExtAddedEvent;

    /// <summary>Raised when an extension is removed from its owner, while it is still there.</summary>
    public event Action<T>? OnExtRemovedEvent;

    // The states of a list of extensions stand in this order on purpose: in every one after None, the extensions have been
    // created.
    private enum State
    {
        None = 0,
        Created = 1,
        Disposed = 2,
        Initialized = 3,
    }

    public IReadOnlyList<T> Exts => _exts;

    public int Count => _exts.Count;

    public bool IsInitialized => _state == State.Initialized;

    public T this[int index] => _exts[index];

    public void Create() => Run(createAction, State.Created);

    public void Initialize() => Run(initializeAction, State.Initialized);

    public void Dispose() => Run(disposeAction, State.Disposed);

    public void ResetState() => _state = State.None;

    public void AddExt(T ext)
    {
        _exts.Add(ext);
        if (_state > State.None) createAction?.Invoke(ext);
        if (_state == State.Initialized) initializeAction?.Invoke(ext);
        OnExtAddedEvent?.Invoke(ext);
    }

    public void AddExts(IReadOnlyList<T> exts)
    {
        for (var i = 0; i < exts.Count; i++) AddExt(exts[i]);
    }

    /// <summary>Gives an object all extensions of a list whose type may be another one.</summary>
    public void AddExts<TExt>(IReadOnlyList<TExt> exts) where TExt : class
    {
        for (var i = 0; i < exts.Count; i++) AddExt((T)(object)exts[i]);
    }

    public void RemoveExt(T? ext)
    {
        if (ext is null || !_exts.Contains(ext)) return;
        OnExtRemovedEvent?.Invoke(ext);
        _exts.Remove(ext);
        if (_state == State.Initialized) disposeAction?.Invoke(ext);
    }

    public void RemoveExts(IReadOnlyList<T> exts)
    {
        for (var i = 0; i < exts.Count; i++) RemoveExt(exts[i]);
    }

    /// <summary>
    /// The first extension of the given class that passes the owner's filter; none when there is no such extension.
    /// </summary>
    public TExt? GetExt<TExt>() where TExt : class
    {
        for (var i = 0; i < _exts.Count; i++)
            if (_exts[i] is TExt found && getPredicate?.Invoke(_exts[i]) != false) return found;
        return null;
    }

    public bool TryGetExt<TExt>([NotNullWhen(true)] out TExt? ext) where TExt : class
    {
        ext = GetExt<TExt>();
        return ext is not null;
    }

    /// <summary>The object's first extension of exactly this class, also if the filter for extensions leaves it out.</summary>
    public bool TryGetExtByType(Type type, [NotNullWhen(true)] out T? ext)
    {
        ext = _exts.Find(e => e.GetType() == type);
        return ext is not null;
    }

    public bool Contains<TExt>() where TExt : class => GetExt<TExt>() is not null;

    public bool Contains(T ext) => _exts.Contains(ext);

    /// <summary>Swaps the extension with the one at a given place of the list.</summary>
    public void ChangeExtIndex(T ext, int index) => _exts.SetNewIndex(ext, index);

    public override string ToString() => _exts.ToJoinedString(e => e.GetType().Name, ",");

    private void Run(Action<T>? step, State next)
    {
        // The loop over the extensions goes by index, since one of them may add others, which take part in the same loop.
        for (var i = 0; step is not null && i < _exts.Count; i++) step(_exts[i]);
        _state = next;
    }
}
