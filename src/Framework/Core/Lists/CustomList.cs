namespace Farmstead.Core;

/// <summary>
/// A list whose array can be read directly. It doubles as it grows, until it is big: then it takes only a few places more.
/// </summary>
public sealed class CustomList<T>
{
    public const int DefaultCapacity = 4;

    private T[] _items = [];

    public CustomList() { }

    public CustomList(int capacity) => Capacity = capacity;

    public CustomList(int capacity, int bigCapacity) : this(capacity) => BigCapacity = bigCapacity;

    public int Count { get; private set; }

    /// <summary>The capacity from which the list grows in small steps instead of doubling.</summary>
    public int BigCapacity { get; } = 10000;

    /// <summary>The array behind the list; only the first <see cref="Count"/> places are in use.</summary>
    public T[] Items => _items;

    public int Capacity
    {
        get => _items.Length;
        set
        {
            value = Math.Max(value, 0);
            ArgumentOutOfRangeException.ThrowIfLessThan(value, Count);
            if (value != Capacity) Array.Resize(ref _items, value);
        }
    }

    public T this[int index]
    {
        get => _items[Check(index)];
        set => _items[Check(index)] = value;
    }

    public void Add(T item)
    {
        EnsureCapacity(Count + 1);
        _items[Count++] = item;
    }

    /// <summary>Empties the list but keeps its memory for the next elements.</summary>
    public void Clear()
    {
        Array.Clear(_items, 0, Count);
        Count = 0;
    }

    public void EnsureCapacity(int min)
    {
        if (Capacity >= min) return;
        var next = Capacity == 0 ? DefaultCapacity : Capacity < BigCapacity ? Capacity * 2 : Capacity + DefaultCapacity;
        Capacity = Math.Max(next, min);
    }

    private int Check(int index) =>
        index >= 0 && index < Count ? index : throw new IndexOutOfRangeException("Out of range in CustomList");
}
