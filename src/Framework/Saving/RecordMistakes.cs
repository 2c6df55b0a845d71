/*
 * Checks record types by reflection alone, without creating a record, and yields a sentence for
 * each mistake. Find first groups the types by saved name, then has FindForgotten look through
 * each type and its base classes for unmarked state. Both are iterators, so nothing is checked
 * until the caller enumerates the result.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json.Serialization;

namespace Farmstead.Saving;

/// <summary>Finds records that would lose what the player has without a word.</summary>
public static class RecordMistakes
{
    private const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>All records of the running game.</summary>
    public static IEnumerable<Type> GetSaveTypes() => EngineHost.Current.Assemblies.Append(typeof(StovanicSaveData).Assembly).Distinct()
        .SelectMany(static assembly => assembly.GetTypes())
        .Where(static type => type.IsSubclassOf(typeof(StovanicSaveData)) && !type.IsAbstract && !type.ContainsGenericParameters);

    public static IEnumerable<string> Find(IEnumerable<Type> records)
    {
        var all = records.ToList();
        // Save records are told apart by the last part of their names, which is all that the player's account keeps.
        foreach (var same in all.GroupBy(NameOf, StringComparer.OrdinalIgnoreCase).Where(static same => same.Count() > 1))
        {
            var names = string.Join(" and ", same.Select(static type => type.Name));
            yield return $"{names} are saved under one name, \"{same.Key}\": one would replace the other.";
        }
        foreach (var type in all)
            foreach (var member in FindForgotten(type))
                yield return $"{type.Name}.{member} keeps a value, but is never saved: mark it with [StovanicSave], or with [JsonIgnore] when that is meant.";
    }

    /// <summary>
    /// "Stovanic.Save.OwnStovanicSaveData" gives "OwnStovanicSaveData"; without the attribute, the
    /// type's own name counts.
    /// </summary>
    private static string NameOf(Type record) =>
        record.GetCustomAttribute<SaveNameAttribute>()?.Name.Split('.')[^1] ?? record.Name;

    /// <summary>
    /// An auto-property has a hidden field of this name; a computed one has none, and so nothing to
    /// save.
    /// </summary>
    private static bool KeepsValue(MemberInfo property) =>
        property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", Declared) is not null;

    private static IEnumerable<string> FindForgotten(Type record)
    {
        // Reflection leaves out private fields of base classes, so each level is asked for its
        // own. The record must derive from StovanicSaveData, or the walk runs past object into
        // null.
        for (var level = record; level != typeof(StovanicSaveData); level = level.BaseType!)
        {
            foreach (var member in level.GetFields(Declared).Concat<MemberInfo>(level.GetProperties(Declared)))
            {
                if (member.IsDefined(typeof(StovanicSaveAttribute)) || member.IsDefined(typeof(JsonIgnoreAttribute))) continue;
                // Skips the hidden fields of auto-properties, which are judged below as
                // properties.
                if (member.IsDefined(typeof(CompilerGeneratedAttribute))) continue;
                if (typeof(Delegate).IsAssignableFrom((member as FieldInfo)?.FieldType)) continue;
                // A readonly field, such as _run in OwnStovanicSaveData, passes; a get-only
                // auto-property is still reported.
                if (member is FieldInfo { IsInitOnly: false } || (member is PropertyInfo && KeepsValue(member)))
                    yield return member.Name;
            }
        }
    }
}
