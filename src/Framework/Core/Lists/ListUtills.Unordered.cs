namespace Farmstead.Core;

/// <summary>Knows its place in the one list that holds it, so that it can leave without a search.</summary>
public interface IUnorderedListElement
{
    int ListIndex { get; set; }
}

public static partial class ListUtills
{
    public static void AddUnorderedElement<T>(List<T> list, T element) where T : IUnorderedListElement
    {
        element.ListIndex = list.Count;
        list.Add(element);
    }

    /// <summary>Swaps an element with the one at a place.</summary>
    public static void SetElementToIndex<T>(List<T> list, T element, int newIndex) where T : IUnorderedListElement
    {
        var (oldIndex, other) = (element.ListIndex, list[newIndex]);
        other.ListIndex = oldIndex;
        list[oldIndex] = other;
        element.ListIndex = newIndex;
        list[newIndex] = element;
    }

    /// <summary>Puts the last element into the place that becomes free.</summary>
    public static void RemoveUnorderedElement<T>(List<T> list, T element) where T : IUnorderedListElement
    {
        SetElementToIndex(list, element, list.Count - 1);
        list.RemoveAt(list.Count - 1);
    }

    /// <summary>Keeps the others in their order.</summary>
    public static void RemoveUnorderedElementDefault<T>(List<T> list, T element) where T : class, IUnorderedListElement
    {
        if (!list.Remove(element)) return;
        for (var i = element.ListIndex; i < list.Count; i++) list[i].ListIndex--;
    }
}
