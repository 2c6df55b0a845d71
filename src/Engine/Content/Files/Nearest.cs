namespace Farmstead.Engine;

/// <summary>Finds the known name that somebody probably meant by a wrong one.</summary>
internal static class Nearest
{
    /// <summary>The end of a complaint about an unknown name: the right name that is most like it, if there are any.</summary>
    public static string Hint(string wrong, IEnumerable<string> right) =>
        Find(wrong, right) is { } nearest ? $" The nearest is \"{nearest}\"." : "";

    /// <summary>
    /// Finds the known path most like a wrong one. The last name of a path counts first: files are moved more often than they
    /// are renamed.
    /// </summary>
    public static string? Find(string wrong, IEnumerable<string> right) =>
        right.MinBy(candidate => (Distance(LastName(wrong), LastName(candidate)), Distance(wrong, candidate)));

    private static ReadOnlySpan<char> LastName(string path) => path.AsSpan(path.LastIndexOf('/') + 1);

    /// <summary>How many letters of a word must be changed, added or left out to get another one.</summary>
    private static int Distance(ReadOnlySpan<char> from, ReadOnlySpan<char> to)
    {
        var row = new int[to.Length + 1];
        for (var i = 0; i < row.Length; i++) row[i] = i;
        foreach (var letter in from)
        {
            var diagonal = row[0]++;
            for (var i = 1; i < row.Length; i++)
            {
                var changed = diagonal + (char.ToLowerInvariant(letter) == char.ToLowerInvariant(to[i - 1]) ? 0 : 1);
                diagonal = row[i];
                row[i] = Math.Min(changed, Math.Min(row[i], row[i - 1]) + 1);
            }
        }
        return row[^1];
    }
}
