using System.Collections;

namespace Farmstead.Engine;

/// <summary>What a field wants, in the words of people who write content.</summary>
internal static class Words
{
    public static string Of(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return "text";
        if (type == typeof(bool)) return "true or false";
        if (type == typeof(Type)) return "class name";
        if (type == typeof(TimeSpan)) return "time such as \"1h30m\"";
        if (type == typeof(Color)) return "colour such as \"#FFD64A\"";
        if (type == typeof(Sprite)) return "picture such as \"@Art/Ui/Panel\"";
        if (type == typeof(SceneObject)) return "object";
        if (type.IsPrimitive) return type == typeof(float) || type == typeof(double) ? "number" : "whole number";
        if (type.IsGenericType && typeof(IEnumerable).IsAssignableFrom(type))
            return typeof(IDictionary).IsAssignableFrom(type) ? "object with a value for each key" : $"list of {Of(type.GetGenericArguments()[0])}";
        if (type.IsArray) return $"list of {Of(type.GetElementType()!)}";
        var name = ClassNames.NameOf(type);
        var generic = name.IndexOf('`');
        return generic < 0 ? name : $"{name[..generic]}<{string.Join(", ", type.GetGenericArguments().Select(Of))}>";
    }
}
