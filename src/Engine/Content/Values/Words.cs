using System.Collections;

namespace Farmstead.Engine;

/// <summary>Names classes and values in the words of people who write content.</summary>
internal static class Words
{
    private static readonly Dictionary<Type, string> Plain = new()
    {
        [typeof(string)] = "a text",
        [typeof(bool)] = "true or false",
        [typeof(float)] = "a number",
        [typeof(double)] = "a number",
        [typeof(decimal)] = "a number",
        [typeof(Type)] = "a class name",
        [typeof(TimeSpan)] = "a time such as \"1h30m\"",
        [typeof(DateTime)] = "a date such as \"2026-05-31\"",
        [typeof(Version)] = "a version such as \"1.0\"",
        [typeof(Color)] = "a colour such as \"#FFD64A\"",
        [typeof(Gradient)] = "colours such as [\"#FFD64A\", \"#FFFFFF\"]",
        [typeof(Curve)] = "a curve such as [[0, 0], [1, 1]]",
        [typeof(Vector2)] = "two numbers such as [0, 3]",
        [typeof(Vector3)] = "two or three numbers such as [0, 3]",
        [typeof(Vector4)] = "four numbers such as [0, 0, 1, 1]",
        [typeof(Sprite)] = "a picture such as \"@Art/Ui/Panel\"",
        [typeof(SceneObject)] = "an object such as \"#list\"",
    };

    /// <summary>The name of a class as content files write it.</summary>
    public static string Name(Type type)
    {
        if (ClassNames.Simple.FirstOrDefault(s => s.Value == type).Key is { } simple) return simple;
        var name = ClassNames.NameOf(type);
        var generic = name.IndexOf('`');
        return generic < 0 ? name : $"{name[..generic]}<{string.Join(", ", type.GetGenericArguments().Select(Name))}>";
    }

    /// <summary>Says in words what a content file has to give to a field that is never 0 or empty.</summary>
    public static string Needed(Type type) =>
        type.IsValueType ? $"{Expected(type)} above 0"
            : type == typeof(string) || CollectionTypes.ItemOf(type) is null ? Expected(type) : "a list with something in it";

    /// <summary>Says in words which kind of value a content file has to give to a field of this type.</summary>
    public static string Expected(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (Plain.TryGetValue(type, out var plain)) return plain;
        if (type.IsEnum) return $"a {Name(type)}: {string.Join(", ", Enum.GetNames(type))}";
        if (type.IsPrimitive) return "a whole number";
        if (typeof(Component).IsAssignableFrom(type)) return $"an object with {Name(type)}, such as \"#list\"";
        if (typeof(IAssetLink).IsAssignableFrom(type)) return "an asset such as \"@Folder/Name\"";
        if (typeof(ConfigAsset).IsAssignableFrom(type)) return $"a {Name(type)} such as \"@Folder/Name\"";
        if (typeof(IDictionary).IsAssignableFrom(type)) return "an object with a value for each key";
        return type != typeof(string) && typeof(IEnumerable).IsAssignableFrom(type) ? "a list" : Name(type);
    }
}
