namespace Farmstead.Core;

/// <summary>
/// A change of several values that belong together: all are stored first, and whoever hears of one of them finds the others
/// changed as well. A listener that fails costs nobody else their turn.
/// </summary>
public sealed class WholeChange
{
    private readonly List<Action> _news = [];

    /// <summary>
    /// Changes one of several values that change together. It is stored at once, but its listeners hear of it only after all
    /// changes.
    /// </summary>
    public void Set<T>(ChangeableValue<T> value, T next) where T : struct
    {
        if (value.TryStore(next, out var old)) _news.Add(() => value.Tell(old));
    }

    /// <summary>
    /// Stores the new object of a value at once. The value's listeners hear of it when all values that change together are set.
    /// </summary>
    public void Set<T>(ChangeableValueObject<T> value, T? next) where T : class
    {
        if (value.TryStore(next, out var old)) _news.Add(() => value.Tell(old));
    }

    /// <summary>
    /// Adds a call for when all values that change together are set; such calls run in the order in which they were added.
    /// </summary>
    public void Add(Action news) => _news.Add(news);

    /// <summary>Tells the listeners of all values that belong to this change, now that each value is stored.</summary>
    public void Finish()
    {
        for (var i = 0; i < _news.Count; i++) Listeners.Tell(_news[i], "A change");
        _news.Clear();
    }
}
