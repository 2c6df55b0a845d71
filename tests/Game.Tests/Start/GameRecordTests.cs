/*
 * Finds by reflection the concrete subclasses of StovanicSaveData in three assemblies and sends
 * each through a save and a load. A record is filled with values, written as JSON, read into a
 * second, fresh record and written again; the two texts must be equal. Fill makes a value for a
 * type and FillObject puts content into an object, and they call each other one depth deeper each
 * time.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Saving;
using Farmstead.Start;

namespace Farmstead.Game.Tests.Start;

/// <summary>Every record of the game is filled with something other than its defaults, saved and read back.</summary>
public sealed class GameRecordTests
{
    /// <summary>
    /// Types that contain themselves would recurse without end; at this depth an object is still
    /// created but left empty.
    /// </summary>
    private const int Deepest = 6;

    public static TheoryData<Type> Records =>
        [.. new[] { typeof(GameManager), typeof(LevelSaveData), typeof(GameServices) }
            .SelectMany(static type => type.Assembly.GetTypes())
            .Where(static type => type.IsSubclassOf(typeof(StovanicSaveData)) && !type.IsAbstract)];

    [Theory]
    [MemberData(nameof(Records))]
    public void ItsMembersComeBack(Type type)
    {
        var record = Create(type);
        foreach (var member in record.Fields) member.Set(record.Data, Fill(member.Type, 0));
        var text = record.GetSaveJSON();
        var copy = Create(type);
        using var json = JsonDocument.Parse(text);
        new SaveReader().ReadRecord(copy.Data, copy.Fields, json.RootElement);
        // A member that is not read back keeps its default in the copy, and the second text
        // differs.
        Assert.Equal(text, copy.GetSaveJSON());
    }

    private static StovanicSaveInfo Create(Type type) => new((StovanicSaveData)Activator.CreateInstance(type, nonPublic: true)!);

    private static object? Fill(Type type, int depth)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return "käse";
        if (type == typeof(DateTime)) return new DateTime(2026, 5, 4, 10, 30, 0, DateTimeKind.Utc);
        if (type == typeof(TimeSpan)) return TimeSpan.FromMinutes(1.5);
        // Enum values come sorted by their unsigned size, so the last is nonzero if the enum has
        // such a value.
        if (type.IsEnum) return Enum.GetValues(type).Cast<object>().Last();
        if (type.IsPrimitive) return Convert.ChangeType(1, type, CultureInfo.InvariantCulture);
        // The one element keeps its default, null for a reference type.
        if (type.IsArray) return Array.CreateInstance(type.GetElementType()!, 1);
        var result = Activator.CreateInstance(type, nonPublic: true)!;
        if (depth < Deepest) FillObject(result, depth + 1);
        return result;
    }

    private static void FillObject(object owner, int depth)
    {
        var types = owner.GetType().GetInterfaces()
            .Where(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(ICollection<>));
        // Dictionaries are asked for first, because they are collections of pairs too; the pair's
        // type arguments give the types of key and value.
        if (owner is IDictionary dictionary)
        {
            var pair = types.First().GetGenericArguments()[0].GetGenericArguments();
            dictionary[Fill(pair[0], depth)!] = Fill(pair[1], depth);
        }
        else if (types.FirstOrDefault() is { } list)
        {
            list.GetMethod("Add")!.Invoke(owner, [Fill(list.GetGenericArguments()[0], depth)]);
        }
        else
        {
            foreach (var member in SavedMember.OfObject(owner.GetType())) member.Set(owner, Fill(member.Type, depth));
        }
    }
}
