namespace Farmstead.Core;

/// <summary>A list with places that may be free: they hold a value that stands for nothing.</summary>
public sealed class FlexList<T> : List<T>
{
    private readonly T _defaultElement;

    public FlexList(int capacity, T defaultElement) : base(capacity)
    {
        _defaultElement = defaultElement;
        for (var i = 0; i < capacity; i++) Add(defaultElement);
    }

    /// <summary>Whether the slot at an index of the list is free, in a list that keeps its free slots.</summary>
    public bool IsDefaultAtIndex(int index) => EqualityComparer<T>.Default.Equals(this[index], _defaultElement);

    /// <summary>Puts an item into the first free place of the list, else into a new one at the end.</summary>
    public void AddInDefault(T item)
    {
        var free = IndexOf(_defaultElement);
        if (free < 0) Add(item);
        else this[free] = item;
    }

    /// <summary>Puts an item into a place of the list; whoever is there moves on by one, with all behind.</summary>
    public void AddItemAtIndex(T item, int index)
    {
        if (index < 0 || index >= Count) AddInDefault(item);
        else if (IsDefaultAtIndex(index)) this[index] = item;
        else Insert(index, item);
    }
}
