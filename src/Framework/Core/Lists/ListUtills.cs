using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Core;

/// <summary>A thing that knows its place in the one list that holds it, so that it can leave without a search.</summary>
public interface IUnorderedListElement
{
    int ListIndex { get; set; }
}

/// <summary>Reading, picking and moving elements of collections.</summary>
public static class ListUtills
{
    /// <summary>The nearest valid index of a list.</summary>
    public static int ClampIndex<T>(this IReadOnlyCollection<T> collection, int index) =>
        index < 0 ? 0 : Math.Min(index, collection.Count - 1);

    /// <summary>Past the end it begins again at the first place, before the start at the last, however far.</summary>
    public static int ClampIndexCircle<T>(this IReadOnlyCollection<T> collection, int index) =>
        index >= collection.Count ? 0 : index < 0 ? collection.Count - 1 : index;

    /// <summary>Takes an index round and round, in the same direction on both sides of 0.</summary>
    public static int ClampIndexByRemainder<T>(this IReadOnlyCollection<T> collection, int index) =>
        collection.Count == 0 ? Math.Abs(index) : Math.Abs(index % collection.Count);

    public static bool IsIndexCorrect<T>(this IReadOnlyCollection<T> collection, int index) =>
        index >= 0 && index < collection.Count;

    /// <summary>The element at the nearest valid index, or at the one that <see cref="ClampIndexCircle"/> gives.</summary>
    public static T GetElementSafeByIndex<T>(this IReadOnlyList<T> list, int index, bool takeNearest) =>
        list[takeNearest ? list.ClampIndex(index) : list.ClampIndexCircle(index)];

    public static T LastItem<T>(this IReadOnlyList<T> list) => list[^1];

    public static T LastItemOrDefault<T>(this IReadOnlyList<T> list, T defaultValue) => list.Count == 0 ? defaultValue : list[^1];

    /// <summary>Takes the last element out of the list.</summary>
    public static T ExtractLastItem<T>(this List<T> list)
    {
        var last = list[^1];
        list.RemoveAt(list.Count - 1);
        return last;
    }

    /// <summary>The first elements as a new list, which is shorter where there are fewer.</summary>
    public static List<T> GetFirstNElements<T>(this List<T> list, int count) => list.GetRange(0, Math.Min(count, list.Count));

    /// <summary>The first element of the wanted class.</summary>
    public static TGet? GetTElement<TGet>(this IReadOnlyList<object> list)
    {
        for (var i = 0; i < list.Count; i++)
            if (list[i] is TGet found) return found;
        return default;
    }

    public static bool TryGetTElement<TGet>(this IReadOnlyList<object> list, [NotNullWhen(true)] out TGet? result)
    {
        result = list.GetTElement<TGet>();
        return result is not null;
    }

    /// <summary>Swaps the elements at two places of a list.</summary>
    public static void SetElementToIndex<T>(this IList<T> list, int oldIndex, int newIndex) =>
        (list[oldIndex], list[newIndex]) = (list[newIndex], list[oldIndex]);

    /// <summary>Swaps the element with the one at a given place; nothing happens when it is not in the list.</summary>
    public static void SetNewIndex<T>(this IList<T> list, T element, int newIndex)
    {
        var oldIndex = list.IndexOf(element);
        if (oldIndex >= 0) list.SetElementToIndex(oldIndex, newIndex);
    }

    /// <summary>Mind the order: the new place comes first.</summary>
    public static void SetNewIndex<T>(this IList<T> list, int newIndex, int oldIndex) =>
        list.SetElementToIndex(oldIndex, newIndex);

    /// <summary>Adds all elements of a collection, in their order.</summary>
    public static void Add<TBase, TMain>(this ICollection<TBase> target, IReadOnlyList<TMain> list) where TMain : TBase
    {
        for (var i = 0; i < list.Count; i++) target.Add(list[i]);
    }

    /// <summary>The value under a key, which is made when it is missing.</summary>
    public static TValue ExtractValue<TKey, TValue>(this IDictionary<TKey, TValue> dict, TKey key) where TValue : new()
    {
        if (!dict.TryGetValue(key, out var value)) dict.Add(key, value = new TValue());
        return value;
    }

    /// <summary>Calls a function with each element of a sequence and the element's index.</summary>
    public static void Visit<T>(this IEnumerable<T> sequence, Action<T, int> visitor)
    {
        foreach (var (i, element) in sequence.Index()) visitor(element, i);
    }

    public static string ToJoinedString<T>(this IEnumerable<T> sequence, Func<T, object?> result, string separator) =>
        string.Join(separator, sequence.Select(result));

    public static Vector3 Average(this IReadOnlyCollection<Vector3> collection)
    {
        var sum = Vector3.Zero;
        foreach (var point in collection) sum += point;
        return sum / collection.Count;
    }

    public static int GetRandomIndex<T>(this IReadOnlyCollection<T> collection) => Chance.Range(0, collection.Count);

    /// <summary>The number of an element drawn by chance, but none of the excluded ones; 0 when none is left.</summary>
    public static int GetRandomIndex<T>(this IReadOnlyCollection<T> collection, ICollection<int> excludedIndexes) =>
        Enumerable.Range(0, collection.Count).Where(i => !excludedIndexes.Contains(i)).ToArray().GetRandomElement();

    /// <summary>An element drawn by chance; none of an empty collection.</summary>
    public static T? GetRandomElement<T>(this IReadOnlyCollection<T> collection) =>
        collection.Count == 0 ? default : collection.GetRandomElement(out _);

    public static T GetRandomElement<T>(this IReadOnlyCollection<T> collection, out int index) =>
        collection.ElementAt(index = collection.GetRandomIndex());

    public static T? GetRandomElement<T>(this IReadOnlyCollection<T> collection, T excludedElement) =>
        collection.GetRandomElement([excludedElement]);

    /// <summary>An element drawn by chance, but none of the excluded ones; none when none is left.</summary>
    public static T? GetRandomElement<T>(this IReadOnlyCollection<T> collection, ICollection<T> excludedElements) =>
        collection.Where(e => !excludedElements.Contains(e)).ToArray().GetRandomElement();

    /// <summary>Picks some elements, none of them twice, in a random order.</summary>
    public static List<T> GetRandomElements<T>(this IReadOnlyCollection<T> collection, int count)
    {
        var elements = new List<T>();
        collection.GetRandomElements(elements, count);
        return elements;
    }

    /// <summary>Adds so many elements from different places to a list, in a random order.</summary>
    public static void GetRandomElements<T>(this IReadOnlyCollection<T> collection, List<T> toList, int count)
    {
        var left = collection.ToList();
        for (var i = 0; i < count; i++)
        {
            toList.Add(left.GetRandomElement(out var index));
            left.RemoveAt(index);
        }
    }

    /// <summary>
    /// In place. This is no extension method, since the framework has one of this name that returns a new list.
    /// </summary>
    public static void Shuffle<T>(IList<T> list) => Chance.Shuffle(list);

    public static void AddUnorderedElement<T>(List<T> list, T element) where T : IUnorderedListElement
    {
        element.ListIndex = list.Count;
        list.Add(element);
    }

    /// <summary>Swaps an element of a list with the one at a given place.</summary>
    public static void SetElementToIndex<T>(List<T> list, T element, int newIndex) where T : IUnorderedListElement
    {
        var (oldIndex, other) = (element.ListIndex, list[newIndex]);
        other.ListIndex = oldIndex;
        list[oldIndex] = other;
        element.ListIndex = newIndex;
        list[newIndex] = element;
    }

    /// <summary>The last element takes the place that becomes free.</summary>
    public static void RemoveUnorderedElement<T>(List<T> list, T element) where T : IUnorderedListElement
    {
        SetElementToIndex(list, element, list.Count - 1);
        list.RemoveAt(list.Count - 1);
    }

    /// <summary>Removes an element from a list whose elements know their own places; the others keep their order.</summary>
    public static void RemoveUnorderedElementDefault<T>(List<T> list, T element) where T : class, IUnorderedListElement
    {
        if (!list.Remove(element)) return;
        for (var i = element.ListIndex; i < list.Count; i++) list[i].ListIndex--;
    }
}
