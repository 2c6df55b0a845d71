using System.Buffers;
using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Farmstead.Saving;

/// <summary>Writes the members of a saved record as text.</summary>
internal static class SaveWriter
{
    private const string DateForm = "yyyy-MM-ddTHH:mm:ss.FFFFFFFK";

    /// <summary>More characters than any number or moment takes.</summary>
    private const int MostCharacters = 40;

    // A saved record that contains itself has to fail here, where it can still be reported. No proper record is half as deep.
    private static readonly JsonWriterOptions Options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        MaxDepth = SaveReader.MaxDepth,
    };

    // The buffer for the text of saved records is kept, since each save writes dozens of them.
    [ThreadStatic] private static ArrayBufferWriter<byte>? _text;
    [ThreadStatic] private static Utf8JsonWriter? _json;

    /// <param name="last">The text of the last save. Most records have not changed since, and need no new one.</param>
    public static string Write(object owner, IReadOnlyList<SavedMember> members, string last)
    {
        var text = _text ??= new ArrayBufferWriter<byte>();
        var json = _json ??= new Utf8JsonWriter(text, Options);
        text.ResetWrittenCount();
        json.Reset();
        WriteMembers(json, owner, members);
        json.Flush();
        return Ascii.Equals(text.WrittenSpan, last) ? last : Encoding.UTF8.GetString(text.WrittenSpan);
    }

    private static void WriteMembers(Utf8JsonWriter json, object owner, IReadOnlyList<SavedMember> members)
    {
        json.WriteStartObject();
        // An enumerator for each record and each part of it would leave as much garbage as all their numbers.
        for (var i = 0; i < members.Count; i++)
        {
            json.WritePropertyName(members[i].Name);
            WriteMember(json, owner, members[i]);
        }
        json.WriteEndObject();
    }

    private static void WriteMember(Utf8JsonWriter json, object owner, SavedMember member)
    {
        switch (member.PlainGetter)
        {
            case Func<object, bool> get: json.WriteBooleanValue(get(owner)); break;
            case Func<object, int> get: json.WriteNumberValue(get(owner)); break;
            case Func<object, float> get: WriteDecimals(json, get(owner)); break;
            case Func<object, double> get: WriteDecimals(json, get(owner)); break;
            case Func<object, DateTime> get: WriteMoment(json, get(owner), DateForm); break;
            default: WriteValue(json, member.Get(owner)); break;
        }
    }

    private static void WriteValue(Utf8JsonWriter json, object? value)
    {
        switch (value)
        {
            case null: json.WriteNullValue(); break;
            case string or char: json.WriteStringValue(value.ToString()); break;
            case bool flag: json.WriteBooleanValue(flag); break;
            case float number: WriteDecimals(json, number); break;
            case double number: WriteDecimals(json, number); break;
            case int whole: json.WriteNumberValue(whole); break;
            case Enum option: json.WriteRawValue(option.ToString("D")); break;
            case DateTime time: WriteMoment(json, time, DateForm); break;
            case TimeSpan span: WriteMoment(json, span, "c"); break;
            case IDictionary dictionary: WriteDictionary(json, dictionary); break;
            case IEnumerable list: WriteList(json, list); break;
            case EngineObject asset: throw new InvalidOperationException($"{asset} is no data: save a name instead.");
            case IConvertible: json.WriteRawValue(Convert.ToString(value, CultureInfo.InvariantCulture)!); break;
            default: WriteMembers(json, value, SavedMember.OfObject(value.GetType())); break;
        }
    }

    /// <summary>Writes a number always with a fraction or an exponent, so that a reader tells it from a whole one.</summary>
    private static void WriteDecimals<T>(Utf8JsonWriter json, T number) where T : ISpanFormattable
    {
        Span<char> text = stackalloc char[MostCharacters];
        number.TryFormat(text, out var length, "R", CultureInfo.InvariantCulture);
        if (!char.IsAsciiDigit(text[length - 1]))
        {
            json.WriteStringValue(text[..length]);
            return;
        }
        if (!text[..length].ContainsAny('.', 'E'))
        {
            ".0".CopyTo(text[length..]);
            length += 2;
        }
        json.WriteRawValue(text[..length]);
    }

    private static void WriteMoment<T>(Utf8JsonWriter json, T moment, string form) where T : ISpanFormattable
    {
        Span<char> text = stackalloc char[MostCharacters];
        moment.TryFormat(text, out var length, form, CultureInfo.InvariantCulture);
        json.WriteStringValue(text[..length]);
    }

    private static void WriteDictionary(Utf8JsonWriter json, IDictionary dictionary)
    {
        json.WriteStartObject();
        // "foreach" would make an object of each entry.
        for (var entries = dictionary.GetEnumerator(); entries.MoveNext();)
        {
            json.WritePropertyName(Convert.ToString(entries.Key, CultureInfo.InvariantCulture)!);
            WriteValue(json, entries.Value);
        }
        json.WriteEndObject();
    }

    private static void WriteList(Utf8JsonWriter json, IEnumerable list)
    {
        json.WriteStartArray();
        foreach (var item in list) WriteValue(json, item);
        json.WriteEndArray();
    }
}
