/*
 * Turns one node of a content file into a value of a plain type and gives null for a node that
 * does not fit. Read looks the type up in Readers and takes any type without an entry for a whole
 * number, so Has tells beforehand which types make sense here. No mistake is reported on the way:
 * whoever calls has to act on the null.
 */
using System.Globalization;

namespace Farmstead.Engine;

/// <summary>Values of content files that are written as one text, number or flag, or as a few numbers.</summary>
internal static class PlainValues
{
    /// <summary>
    /// A list pattern does not match null, so a node that Numbers rejects ends as null here too.
    /// Two numbers are enough for a Vector3, with z as 0: [3, 4] becomes (3, 4, 0).
    /// </summary>
    private static readonly Dictionary<Type, Func<Node, object?>> Readers = new()
    {
        [typeof(string)] = static node => (node as TextNode)?.Text,
        [typeof(bool)] = static node => (node as FlagNode)?.Value,
        [typeof(float)] = static node => (float?)(node as NumberNode)?.Value,
        [typeof(double)] = static node => (node as NumberNode)?.Value,
        [typeof(decimal)] = static node => ReadExact(node),
        [typeof(Color)] = static node => Color.TryParse(TextOf(node), out var color) ? color : null,
        [typeof(TimeSpan)] = static node => ReadTime(TextOf(node)),
        [typeof(DateTime)] = static node => ReadDate(TextOf(node)),
        [typeof(Version)] = static node => Version.TryParse(TextOf(node), out var version) ? version : null,
        [typeof(Vector2)] = static node => Numbers(node) is [var x, var y] ? new Vector2(x, y) : null,
        [typeof(Vector3)] = static node => Numbers(node) switch
        {
            [var x, var y] => new Vector3(x, y, 0),
            [var x, var y, var z] => new Vector3(x, y, z),
            _ => null,
        },
        [typeof(Vector4)] = static node => Numbers(node) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : null,
        [typeof(Curve)] = static node => ReadCurve(node),
        [typeof(Gradient)] = static node => ReadGradient(node),
    };

    /// <summary>
    /// Primitive types such as int have no entry in the table and pass because Read hands them to
    /// ReadWhole.
    /// </summary>
    public static bool Has(Type type) => type.IsPrimitive || Readers.ContainsKey(type);

    /// <summary>Reads a plain value of a content file; none when it means nothing to the type.</summary>
    public static object? Read(Node node, Type type) =>
        Readers.TryGetValue(type, out var read) ? read(node) : ReadWhole(node, type);

    private static string TextOf(Node node) => (node as TextNode)?.Text ?? "";

    private static decimal? ReadExact(Node node)
    {
        // Parses the digits as written, not the double in Value, which would round long numbers.
        // Exponents are allowed, and a number too large for decimal gives null.
        var digits = (node as NumberNode)?.Text;
        return decimal.TryParse(digits, NumberStyles.Float, CultureInfo.InvariantCulture, out var exact) ? exact : null;
    }

    private static object? ReadWhole(Node node, Type type)
    {
        // A fraction is refused instead of rounded: for an int, 2.0 becomes 2 but 1.5 gives null.
        if (ReadExact(node) is not { } exact || !decimal.IsInteger(exact)) return null;
        try
        {
            // Throws when the number is outside the range of the type, such as 300 for a byte,
            // which then counts as unreadable.
            return Convert.ChangeType(exact, type, CultureInfo.InvariantCulture);
        }
        catch (OverflowException)
        {
            return null;
        }
    }

    /// <summary>Reads a time such as "1d2h30m5s"; any part can be left out.</summary>
    private static TimeSpan? ReadTime(string text)
    {
        const string units = "dhms";
        ReadOnlySpan<double> seconds = [86400, 3600, 60, 1];
        double sum = 0;
        int start = 0, next = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (char.IsAsciiDigit(text[i]) || text[i] == '.') continue;
            var unit = units.IndexOf(text[i]);
            // Units must come in the order of the string, each at most once, as next is one past
            // the last unit used. An unknown letter has the index -1 and fails here as well.
            // "1d2h" gives 86400 + 7200 = 93600 seconds, while "2h1d" is refused.
            if (unit < next) return null;
            if (!double.TryParse(text.AsSpan(start, i - start), CultureInfo.InvariantCulture, out var number)) return null;
            sum += number * seconds[unit];
            (start, next) = (i + 1, unit + 1);
        }
        // Digits left without a unit, as in "1h30", keep start short of the end and make the whole
        // text invalid.
        return start == text.Length && text.Length > 0 ? TimeSpan.FromSeconds(sum) : null;
    }

    private static DateTime? ReadDate(string text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var date) ? date : null;

    private static Curve? ReadCurve(Node node)
    {
        if (node is not ListNode { Items: { Count: > 0 } rows }) return null;
        var keys = new List<CurveKey>();
        foreach (var row in rows)
        {
            // A key is a time and a value, or these and two slopes. Three numbers fit neither, and
            // one bad row rejects the whole curve.
            if (Numbers(row) is [var time, var value, .. var slopes] && slopes.Length is 0 or 2)
                keys.Add(slopes.Length == 0 ? new CurveKey(time, value) : new CurveKey(time, value, slopes[0], slopes[1]));
            else return null;
        }
        return new Curve(keys);
    }

    /// <summary>Reads a gradient: colours at equal distances, or each with its place before it.</summary>
    private static Gradient? ReadGradient(Node node)
    {
        if (node is not ListNode { Items: { Count: > 0 } items }) return null;
        var keys = new List<GradientKey>();
        foreach (var item in items)
        {
            // Without a place of its own, a colour is placed by its index: three colours lie at 0,
            // 0.5 and 1. Math.Max keeps a single colour from dividing by zero.
            var (place, name) = item is ListNode { Items: [NumberNode time, var last] } ? ((float)time.Value, last)
                : (keys.Count / Math.Max(items.Count - 1f, 1), item);
            if (!Color.TryParse(TextOf(name), out var color)) return null;
            keys.Add(new GradientKey(place, color));
        }
        return new Gradient(keys);
    }

    private static float[]? Numbers(Node node)
    {
        // An empty list passes and gives an empty array, so callers have to check the count
        // themselves.
        if (node is not ListNode list || !list.Items.All(static i => i is NumberNode)) return null;
        return [.. list.Items.Select(static i => (float)((NumberNode)i).Value)];
    }
}
