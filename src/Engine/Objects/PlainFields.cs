using System.Collections.Concurrent;
using System.Reflection;

namespace Farmstead.Engine;

/// <summary>Copies everything that an object holds, but not the listeners to its events.</summary>
public static class PlainFields
{
    private const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Known = new();

    /// <summary>
    /// Gives one object the very same values and objects as another one, as far as the two have a class in common.
    /// </summary>
    public static void Copy(object source, object target) => Copy(source, target, static value => value);

    internal static void Copy(object source, object target, Func<object?, object?> copy)
    {
        foreach (var field in Known.GetOrAdd(source.GetType(), Find))
            if (field.DeclaringType!.IsInstanceOfType(target)) field.SetValue(target, copy(field.GetValue(source)));
    }

    private static FieldInfo[] Find(Type type)
    {
        var fields = new List<FieldInfo>();
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
            fields.AddRange(level.GetFields(Declared).Where(f => !typeof(Delegate).IsAssignableFrom(f.FieldType)));
        return [.. fields];
    }
}
