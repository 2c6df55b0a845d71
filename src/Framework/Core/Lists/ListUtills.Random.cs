namespace Farmstead.Core;

public static partial class ListUtills
{
    public static int GetRandomIndex<T>(this IReadOnlyCollection<T> collection) => Chance.Range(0, collection.Count);

    /// <summary>One of the other indexes; 0 when none is left.</summary>
    public static int GetRandomIndex<T>(this IReadOnlyCollection<T> collection, ICollection<int> excludedIndexes) =>
        Enumerable.Range(0, collection.Count).Where(i => !excludedIndexes.Contains(i)).ToArray().GetRandomElement();

    /// <summary>None of an empty collection.</summary>
    public static T? GetRandomElement<T>(this IReadOnlyCollection<T> collection) =>
        collection.Count == 0 ? default : collection.GetRandomElement(out _);

    public static T GetRandomElement<T>(this IReadOnlyCollection<T> collection, out int index) =>
        collection.ElementAt(index = collection.GetRandomIndex());

    public static T? GetRandomElement<T>(this IReadOnlyCollection<T> collection, T excludedElement) =>
        collection.GetRandomElement([excludedElement]);

    /// <summary>One of the other elements; none when none is left.</summary>
    public static T? GetRandomElement<T>(this IReadOnlyCollection<T> collection, ICollection<T> excludedElements) =>
        collection.Where(e => !excludedElements.Contains(e)).ToArray().GetRandomElement();

    /// <summary>So many elements of different places, in a random order.</summary>
    public static List<T> GetRandomElements<T>(this IReadOnlyCollection<T> collection, int count)
    {
        var elements = new List<T>();
        collection.GetRandomElements(elements, count);
        return elements;
    }

    /// <summary>Adds so many elements of different places, in a random order.</summary>
    public static void GetRandomElements<T>(this IReadOnlyCollection<T> collection, List<T> toList, int count)
    {
        var left = collection.ToList();
        for (var i = 0; i < count; i++)
        {
            toList.Add(left.GetRandomElement(out var index));
            left.RemoveAt(index);
        }
    }

    /// <summary>Shuffles the list itself. No extension: the framework has one of this name that returns a new list.</summary>
    public static void Shuffle<T>(IList<T> list) => Chance.Shuffle(list);
}
