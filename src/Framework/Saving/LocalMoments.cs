using System.Globalization;
using System.Text.RegularExpressions;

namespace Farmstead.Saving;

/// <summary>Older versions saved moments as the clock on the wall showed them. They are read as universal ones.</summary>
internal static partial class LocalMoments
{
    /// <summary>The text of a record with all its moments in universal time. Those that stand for never stay as they are.</summary>
    public static string ToUniversal(string record) => Pattern.Replace(record, static moment =>
    {
        var local = DateTime.Parse(moment.ValueSpan.Trim('"'), CultureInfo.InvariantCulture);
        return $"\"{Clock.ToUniversal(local).ToString("O", CultureInfo.InvariantCulture)}\"";
    });

    [GeneratedRegex("""
        "(?!0001-|9999-)\d{4}-[01]\d-[0-3]\dT[0-2]\d:[0-5]\d:[0-5]\d(\.\d{1,7})?"
        """)]
    private static partial Regex Pattern { get; }
}
