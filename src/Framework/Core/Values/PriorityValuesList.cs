namespace Farmstead.Core;

/// <summary>
/// Values that several owners give, each with a priority: the one with the highest priority counts. A second value with the
/// same priority replaces the first.
/// </summary>
public class PriorityValuesList<T> : RefreshedValues<T>
{
    // The values that owners have given stand from the highest priority to the lowest.
    private readonly List<PriorityInfo> _priorityInfos = [];

    /// <summary>
    /// The value that counts: of all that were set by different parts of the game, the one with the highest priority.
    /// </summary>
    public T? MustPriorityValue => _priorityInfos.Count > 0 ? _values[_priorityInfos[0].ValueIndex] : Default;

    /// <summary>The value that a list of values with priorities gives while nobody has put one in.</summary>
    protected virtual T? Default => default;

    public void SetValue(int order, T value)
    {
        if (Find(order) is { } known)
        {
            _values[known.ValueIndex] = value;
        }
        else
        {
            UniqueCount++;
            _values.Add(value);
            _priorityInfos.Add(new PriorityInfo { Order = order, ValueIndex = _values.Count - 1 });
            _priorityInfos.Sort(static (a, b) => b.Order.CompareTo(a.Order));
        }
        Refresh();
    }

    public void RemoveValue(int order)
    {
        if (Find(order) is not { } removed) return;
        _values.RemoveAt(removed.ValueIndex);
        _priorityInfos.Remove(removed);
        foreach (var info in _priorityInfos)
            if (info.ValueIndex > removed.ValueIndex) info.ValueIndex--;
        Refresh();
    }

    public T? GetValue(int order) => Find(order) is { } info ? _values[info.ValueIndex] : Default;

    /// <summary>Of the values that several owners have set, those with the highest priorities, the highest one first.</summary>
    public List<T> ResultPriorityValue(int count = 1) => [.. _priorityInfos.Take(count).Select(info => _values[info.ValueIndex])];

    public override string ToString() => string.Join(",", _values);

    private PriorityInfo? Find(int order) => _priorityInfos.Find(info => info.Order == order);

    private sealed class PriorityInfo
    {
        public int Order { get; init; }

        public int ValueIndex { get; set; }
    }
}
