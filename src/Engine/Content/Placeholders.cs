using System.Text.RegularExpressions;

namespace Farmstead.Engine;

/// <summary>The places of a text where the game puts something in, such as {0}.</summary>
internal static partial class Placeholders
{
    /// <summary>
    /// Finds what stands between the braces of a text, each once, such as the 0 of {0}. The mark for the player's name
    /// is left out, for it may stand in any text.
    /// </summary>
    public static SortedSet<string> FindIn(string text) =>
        new(Pattern().Matches(text.Replace(TextStore.PlayerMark, "", StringComparison.Ordinal)).Select(static match => match.Groups[1].Value), StringComparer.Ordinal);

    public static string Show(IReadOnlyCollection<string> names) =>
        names.Count == 0 ? "nothing to fill in" : string.Join(" and ", names.Select(static name => $"{{{name}}}"));

    [GeneratedRegex(@"\{([^{}:,]*)[^{}]*\}")]
    private static partial Regex Pattern();
}
