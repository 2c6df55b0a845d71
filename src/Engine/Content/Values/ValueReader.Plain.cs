/*
 * Reads values that consist of one text, number or flag, or of a few numbers. TryReadPlain first
 * deals with class names and enums, which need the class list or their own messages, then takes a
 * reader from Special or falls back to Convert. Those readers give null for a node that does not
 * fit, and TryReadPlain turns that null into a refusal in one place. Only the instance methods add
 * mistakes; the static ones just return a result.
 */
using System.Globalization;

namespace Farmstead.Engine;

// Values that are written as one text, number or flag, or as a few numbers.
internal sealed partial class ValueReader
{
    /// <summary>
    /// Types whose written form needs its own parsing; a type without an entry goes to Convert. For
    /// a Vector3, rest holds what follows x and y: none makes z 0, one is z, and more give null.
    /// </summary>
    private static readonly Dictionary<Type, Func<Node, object?>> Special = new()
    {
        [typeof(Color)] = static node => node is TextNode { Text: var text } && Color.TryParse(text, out var color) ? color : null,
        [typeof(TimeSpan)] = static node => node is TextNode { Text: var text } ? ReadTime(text) : null,
        [typeof(Vector2)] = static node => Numbers(node) is [var x, var y] ? new Vector2(x, y) : null,
        [typeof(Vector3)] = static node => Numbers(node) is [var x, var y, .. var rest] && rest.Length < 2 ? new Vector3(x, y, rest is [var z] ? z : 0) : null,
        [typeof(Vector4)] = static node => Numbers(node) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : null,
        [typeof(Curve)] = static node => ReadCurve(node),
        [typeof(Gradient)] = static node => ReadGradient(node),
        [typeof(Version)] = static node => node is TextNode { Text: var text } && Version.TryParse(text, out var version) ? version : null,
        [typeof(DateTime)] = static node => node is TextNode { Text: var text }
            && DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var date) ? date : null,
    };

    /// <summary>
    /// Has to agree with what TryReadPlain can read: a type added to Special is covered at once,
    /// while a new case in Convert has to be named here too.
    /// </summary>
    private static bool IsPlain(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(decimal) || type == typeof(Type) || Special.ContainsKey(type);

    private bool TryReadPlain(Node node, Type type, in Site site, out object? value)
    {
        value = null;
        // A name that is not found returns false directly, without passing through Refuse.
        if (type == typeof(Type) && node is TextNode name) return (value = classes.FindAny(name)) is not null;
        if (type.IsEnum && node is TextNode choice) return TryReadEnum(choice, type, out value);
        // The check only adds a mistake. The text is still read and returned as it stands.
        if (type == typeof(string) && site.IsText && node is TextNode shown) CheckText(shown);
        value = Special.TryGetValue(type, out var read) ? read(node) : Convert(node, type);
        return value is not null || Refuse(node, type);
    }

    private static object? Convert(Node node, Type type)
    {
        if (type == typeof(string)) return (node as TextNode)?.Text;
        if (type == typeof(bool)) return node is FlagNode flag ? flag.Value : null;
        // From here on only numbers count, so a number in quotes is not accepted for a numeric
        // type.
        if (node is not NumberNode number) return null;
        // Float and double are dealt with before the decimal is parsed, because they reach
        // further: 1e40 is a valid double but too large for a decimal.
        if (type == typeof(float)) return (float)number.Value;
        if (type == typeof(double)) return number.Value;
        // Starts again from the written digits, as a double cannot hold every long:
        // 9007199254740993 would turn into 9007199254740992.
        if (!decimal.TryParse(number.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var exact)) return null;
        if (type == typeof(decimal)) return exact;
        try
        {
            // For a byte, 2.0 gives 2, 1.5 gives null, and 300 overflows and gives null too.
            return decimal.IsInteger(exact) ? System.Convert.ChangeType(exact, type, CultureInfo.InvariantCulture) : null;
        }
        catch (OverflowException)
        {
            return null;
        }
    }

    private bool TryReadEnum(TextNode node, Type type, out object? value)
    {
        value = null;
        // Numbers would be understood as well, but say nothing to a reader.
        foreach (var name in node.Text.Split(',', StringSplitOptions.TrimEntries))
        {
            // Each part has to be a known name, in any case of letters, so that Enum.Parse below
            // cannot fail. An empty part, as after the comma in "A,", is reported like a wrong
            // name.
            if (Enum.GetNames(type).Contains(name, StringComparer.OrdinalIgnoreCase)) continue;
            mistakes.Add(node, $"{Words.Name(type)} has no \"{name}\".{Nearest.Hint(name, Enum.GetNames(type))}");
            return false;
        }
        // Enum.Parse would combine several names for any enum, with or without the attribute:
        // values 1 and 2 would become 3, which may be no member at all.
        if (node.Text.Contains(',') && !type.IsDefined(typeof(FlagsAttribute), false))
        {
            mistakes.Add(node, $"Only one {Words.Name(type)} can stand here.");
            return false;
        }
        value = Enum.Parse(type, node.Text, ignoreCase: true);
        return true;
    }

    /// <summary>Small words joined by _ are keys of the language files.</summary>
    private void CheckText(TextNode node)
    {
        // "barn_door_2" counts as a key and has to exist, while "Barn door" or "Barn_door" is
        // taken as text to show and not looked up.
        var isKey = node.Text.Contains('_') && !node.Text.StartsWith('_') && node.Text.All(c => c is '_' or (>= 'a' and <= 'z') or (>= '0' and <= '9'));
        if (isKey && !Texts.Has(node.Text)) mistakes.Add(node, $"No language file has the text \"{node.Text}\".{Nearest.Hint(node.Text, Texts.Keys)}");
    }

    /// <summary>Reads "1d2h30m5s"; any part can be left out.</summary>
    private static object? ReadTime(string text)
    {
        const string units = "dhms";
        ReadOnlySpan<double> seconds = [86400, 3600, 60, 1];
        double sum = 0;
        int start = 0, next = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (char.IsAsciiDigit(text[i]) || text[i] == '.') continue;
            var unit = units.IndexOf(text[i]);
            // Since next is one past the last unit, a repeated, misplaced or unknown unit is
            // refused. So is a unit without a number, like the m in "2hm". "2h30m" gives 7200 +
            // 1800 = 9000 seconds.
            if (unit < next || !double.TryParse(text.AsSpan(start, i - start), CultureInfo.InvariantCulture, out var number)) return null;
            sum += number * seconds[unit];
            (start, next) = (i + 1, unit + 1);
        }
        // Fails when digits without a unit remain at the end, as in "90".
        return start == text.Length && text.Length > 0 ? TimeSpan.FromSeconds(sum) : null;
    }

    private static Curve? ReadCurve(Node node)
    {
        if (node is not ListNode { Items: { Count: > 0 } rows }) return null;
        var keys = new List<CurveKey>();
        foreach (var row in rows)
        {
            // Rows hold two or four numbers. Any other row makes the whole curve null, so no key
            // is silently dropped.
            if (Numbers(row) is [var time, var value, .. var slopes] && slopes.Length is 0 or 2)
                keys.Add(slopes.Length == 0 ? new CurveKey(time, value) : new CurveKey(time, value, slopes[0], slopes[1]));
            else return null;
        }
        return new Curve(keys);
    }

    /// <summary>Colours at equal distances, or each with its place before it.</summary>
    private static Gradient? ReadGradient(Node node)
    {
        if (node is not ListNode { Items: { Count: > 0 } items }) return null;
        var keys = new List<GradientKey>();
        foreach (var item in items)
        {
            // An item is a colour alone or a pair such as [0.3, colour]. A colour alone gets its
            // index divided by the last index: the second of five lies at 0.25. With one item the
            // divisor is 1, not 0.
            var (place, name) = item is ListNode { Items: [NumberNode time, var last] } ? ((float)time.Value, last) : (keys.Count / Math.Max(items.Count - 1f, 1), item);
            if (name is not TextNode { Text: var text } || !Color.TryParse(text, out var color)) return null;
            keys.Add(new GradientKey(place, color));
        }
        return new Gradient(keys);
    }

    /// <summary>
    /// One item that is not a number makes the result null, which matches none of the list patterns
    /// above. An empty list gives an empty array.
    /// </summary>
    private static float[]? Numbers(Node node) =>
        node is ListNode list && list.Items.All(i => i is NumberNode) ? [.. list.Items.Select(i => (float)((NumberNode)i).Value)] : null;
}
