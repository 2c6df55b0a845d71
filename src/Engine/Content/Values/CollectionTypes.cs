using System.Collections;

namespace Farmstead.Engine;

/// <summary>Knows lists and dictionaries by their types, and makes them.</summary>
internal static class CollectionTypes
{
    private static readonly HashSet<Type> Lists =
        [typeof(IList<>), typeof(IReadOnlyList<>), typeof(ICollection<>), typeof(IReadOnlyCollection<>), typeof(IEnumerable<>)];

    private static readonly HashSet<Type> Dictionaries = [typeof(IDictionary<,>), typeof(IReadOnlyDictionary<,>)];

    /// <summary>The type that a list or an array holds; none for any other type.</summary>
    public static Type? ItemOf(Type type)
    {
        if (type.IsArray) return type.GetElementType();
        if (type.IsInterface) return IsOneOf(type, Lists) ? type.GetGenericArguments()[0] : null;
        if (!typeof(IList).IsAssignableFrom(type)) return null;
        return type.GetInterfaces().First(i => IsOneOf(i, Lists)).GetGenericArguments()[0];
    }

    /// <summary>The types of a dictionary's keys and values; none for any other type.</summary>
    public static (Type Key, Type Value)? EntryOf(Type type)
    {
        var dictionary = type.IsInterface ? (IsOneOf(type, Dictionaries) ? type : null)
            : typeof(IDictionary).IsAssignableFrom(type) ? type.GetInterfaces().First(i => IsOneOf(i, Dictionaries)) : null;
        return dictionary?.GetGenericArguments() is [var key, var value] ? (key, value) : null;
    }

    /// <summary>An empty list to be filled with what a content file lists, also for an array.</summary>
    public static IList MakeList(Type type, Type item) =>
        (IList)Activator.CreateInstance(type.IsArray || type.IsInterface ? typeof(List<>).MakeGenericType(item) : type)!;

    public static IDictionary MakeDictionary(Type type, Type key, Type value) =>
        (IDictionary)Activator.CreateInstance(type.IsInterface ? typeof(Dictionary<,>).MakeGenericType(key, value) : type)!;

    private static bool IsOneOf(Type type, HashSet<Type> generics) =>
        type.IsGenericType && generics.Contains(type.GetGenericTypeDefinition());
}
