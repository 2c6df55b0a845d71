using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Core;

/// <summary>Reading, picking and moving elements of collections.</summary>
public static partial class ListUtills
{
    /// <summary>The nearest index that there is.</summary>
    public static int ClampIndex<T>(this IReadOnlyCollection<T> collection, int index) =>
        index < 0 ? 0 : Math.Min(index, collection.Count - 1);

    /// <summary>Past the end begins again at the first index, before the start at the last, however far.</summary>
    public static int ClampIndexCircle<T>(this IReadOnlyCollection<T> collection, int index) =>
        index >= collection.Count ? 0 : index < 0 ? collection.Count - 1 : index;

    /// <summary>Goes round and round, in the same direction on both sides of 0.</summary>
    public static int ClampIndexByRemainder<T>(this IReadOnlyCollection<T> collection, int index) =>
        collection.Count == 0 ? Math.Abs(index) : Math.Abs(index % collection.Count);

    public static bool IsIndexCorrect<T>(this IReadOnlyCollection<T> collection, int index) =>
        index >= 0 && index < collection.Count;

    /// <summary>The element at the nearest index, or at the one that <see cref="ClampIndexCircle"/> gives.</summary>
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

    /// <summary>A new list; a shorter one where there are fewer.</summary>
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

    /// <summary>Swaps the elements at two places.</summary>
    public static void SetElementToIndex<T>(this IList<T> list, int oldIndex, int newIndex) =>
        (list[oldIndex], list[newIndex]) = (list[newIndex], list[oldIndex]);

    /// <summary>Swaps an element with the one at a place; nothing happens when it is not in the list.</summary>
    public static void SetNewIndex<T>(this IList<T> list, T element, int newIndex)
    {
        var oldIndex = list.IndexOf(element);
        if (oldIndex >= 0) list.SetElementToIndex(oldIndex, newIndex);
    }

    /// <summary>The value under the key, which is made when it is missing.</summary>
    public static TValue ExtractValue<TKey, TValue>(this IDictionary<TKey, TValue> dict, TKey key) where TValue : new()
    {
        if (!dict.TryGetValue(key, out var value)) dict.Add(key, value = new TValue());
        return value;
    }

    public static string ToJoinedString<T>(this IEnumerable<T> sequence, Func<T, object?> result, string separator) =>
        string.Join(separator, sequence.Select(result));

    public static Vector3 Average(this IReadOnlyCollection<Vector3> collection)
    {
        var sum = Vector3.Zero;
        foreach (var point in collection) sum += point;
        return sum / collection.Count;
    }
}
