namespace Farmstead.Core;

/// <summary>
/// The base of all lists that join the values of several owners: every change works out the results at once and then raises
/// <see cref="OnValueRefreshed"/>, so reading a result costs nothing.
/// </summary>
public abstract class RefreshedValues<T>
{
    private protected readonly List<T> _values = [];

    public event Action? OnValueRefreshed;

    /// <summary>The values that several owners add to one result, in the order in which the owners came.</summary>
    public IReadOnlyList<T> Values => _values;

    /// <summary>
    /// How many owners have put a value into this list since it was last cleared, whether or not they have left.
    /// </summary>
    public int UniqueCount { get; private protected set; }

    /// <summary>
    /// Whether a value works out just now what its contributions come to. Those that change meanwhile are part of that and
    /// start nothing new.
    /// </summary>
    protected bool IsChanged { get; private set; }

    /// <summary>Works out what the present contributions of all owners to a value come to.</summary>
    protected virtual void ApplyChanged() { }

    private protected void Refresh()
    {
        if (IsChanged) return;
        IsChanged = true;
        try
        {
            ApplyChanged();
        }
        finally
        {
            IsChanged = false;
        }
        Listeners.Tell(OnValueRefreshed, this);
    }
}
