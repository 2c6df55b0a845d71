namespace Farmstead.Core;

/// <summary>How the name of a class is written in a list to choose from.</summary>
public enum TypeSorterVisual
{
    Default = 0,

    /// <summary>The type's name with its namespace.</summary>
    Full = 1,

    /// <summary>The type's name as a path through menus: Farmstead/Core/TypeSorter.</summary>
    AssemblySlash = 2,
}

/// <summary>Puts classes in the order of their names.</summary>
public static class TypeSorter
{
    public static void SortTypes(List<Type> types, TypeSorterVisual visual = TypeSorterVisual.Default) =>
        types.Sort(
            (a, b) => string.Compare(TypeStringify(a, visual), TypeStringify(b, visual), StringComparison.InvariantCulture));

    public static string TypeStringify(Type type, TypeSorterVisual visual = TypeSorterVisual.Default) => visual switch
    {
        TypeSorterVisual.Full => type.FullName ?? type.Name,
        TypeSorterVisual.AssemblySlash => TypeStringify(type, TypeSorterVisual.Full).Replace('.', '/'),
        _ => type.Name,
    };
}
