using System.Collections;
using System.Globalization;
using System.Text.Json;

namespace Farmstead.Saving;

/// <summary>
/// Sets the members of a record from its text, each by its own type. What cannot be read is logged and left out: the rest of
/// what the player owns stays.
/// </summary>
internal sealed class SaveReader
{
    public const int MaxDepth = 64;

    /// <summary>More letters than any saved text has. Longer ones would hold up the game wherever they are shown.</summary>
    private const int MostLetters = 10_000;

    /// <summary>
    /// Later moments are read as this one, so that nothing leaves what a date can hold when times are added to it. It does not
    /// follow the clock: to one that has lost the time, each saved moment lies far ahead.
    /// </summary>
    private static readonly DateTime LastMoment = new(3000, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private static readonly TimeSpan LongestTime = TimeSpan.FromDays(365_000);

    /// <summary>A part of a saved record could not be read.</summary>
    public bool HasLeftOut { get; private set; }

    /// <summary>
    /// Reads a saved record. Whatever is missing or null in it keeps the value from the constructor, at every depth.
    /// </summary>
    public void ReadRecord(object record, IReadOnlyList<SavedMember> members, JsonElement json)
    {
        foreach (var member in members)
        {
            var isStored = json.TryGetProperty(member.Name, out var stored) && stored.ValueKind != JsonValueKind.Null;
            if (isStored) ReadMember(record, member, stored);
        }
    }

    private void ReadMember(object owner, SavedMember member, JsonElement json) =>
        Try(member.Name, () => member.Set(owner, Read(json, member.Type)));

    private void Try(string name, Action read)
    {
        try
        {
            read();
        }
        catch (Exception failure)
        {
            HasLeftOut = true;
            Log.Warning($"{name} cannot be read from the save and is left out: {failure.Message}");
        }
    }

    private object Read(JsonElement json, Type type)
    {
        if (json.ValueKind == JsonValueKind.Null) throw new JsonException("It is null.");
        type = Nullable.GetUnderlyingType(type) ?? type;
        return Limit(json.ValueKind switch
        {
            JsonValueKind.Array => ReadList(json, type),
            JsonValueKind.Object when typeof(IDictionary).IsAssignableFrom(type) => ReadDictionary(json, type),
            JsonValueKind.Object => ReadObject(json, type),
            JsonValueKind.String => ReadPlain(json.GetString()!, type),
            // Reading a number by way of another type would change the last digit of some.
            JsonValueKind.Number when type == typeof(float) => json.GetSingle(),
            JsonValueKind.Number when type == typeof(double) => json.GetDouble(),
            JsonValueKind.Number => ReadPlain(json.GetDecimal(), type),
            _ => ReadPlain(json.GetBoolean(), type),
        });
    }

    /// <summary>Keeps to what the game can reckon with, whatever a damaged save or a wrong clock has brought.</summary>
    private static object Limit(object value) => value switch
    {
        double number when !double.IsFinite(number) => 0d,
        float number when !float.IsFinite(number) => 0f,
        DateTime moment when moment > LastMoment => LastMoment,
        TimeSpan time when time > LongestTime => LongestTime,
        TimeSpan time when time < -LongestTime => -LongestTime,
        string { Length: > MostLetters } => throw new JsonException("It is too long."),
        _ => value,
    };

    private static object ReadPlain(object plain, Type type)
    {
        var culture = CultureInfo.InvariantCulture;
        if (type.IsEnum && plain is not string) return Enum.ToObject(type, Convert.ToInt64(plain, culture));
        if (type.IsEnum) return Enum.Parse(type, (string)plain);
        if (type == typeof(DateTime)) return DateTime.Parse((string)plain, culture, DateTimeStyles.RoundtripKind);
        return type == typeof(TimeSpan) ? TimeSpan.Parse((string)plain, culture) : Convert.ChangeType(plain, type, culture);
    }

    private object ReadObject(JsonElement json, Type type)
    {
        var members = SavedMember.OfObject(type);
        // An empty one would count as an empty list, and nobody would notice the loss.
        if (typeof(IEnumerable).IsAssignableFrom(type) || (type.IsValueType && members.Count == 0))
            throw new JsonException($"It is an object and no {type.Name}.");
        var result = Activator.CreateInstance(type, nonPublic: true)!;
        ReadRecord(result, members, json);
        return result;
    }

    private IDictionary ReadDictionary(JsonElement json, Type type)
    {
        var result = (IDictionary)Activator.CreateInstance(type, nonPublic: true)!;
        var types = FindArguments(type, typeof(IDictionary<,>));
        foreach (var entry in json.EnumerateObject())
            Try(entry.Name, () => result[ReadPlain(entry.Name, types[0])] = Read(entry.Value, types[1]));
        return result;
    }

    private object ReadList(JsonElement json, Type type)
    {
        if (typeof(IDictionary).IsAssignableFrom(type)) throw new JsonException("It is a list without names.");
        var itemType = type.IsArray ? type.GetElementType()! : FindArguments(type, typeof(ICollection<>))[0];
        var items = new ArrayList();
        foreach (var stored in json.EnumerateArray())
            Try("A list's entry", () => items.Add(Read(stored, itemType)));
        if (type.IsArray) return items.ToArray(itemType);
        var result = Activator.CreateInstance(type, nonPublic: true)!;
        var add = typeof(ICollection<>).MakeGenericType(itemType).GetMethod("Add")!;
        foreach (var item in items) add.Invoke(result, [item]);
        return result;
    }

    private static Type[] FindArguments(Type type, Type definition) =>
        type.GetInterfaces().First(i => i.IsGenericType && i.GetGenericTypeDefinition() == definition).GetGenericArguments();
}
