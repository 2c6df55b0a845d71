using System.Globalization;

namespace Farmstead.Saving;

/// <summary>
/// The runs in which a farm was played, the latest last, each with how often it has saved. So two copies of a farm know whether
/// one goes on from the other or both were played since they parted, whatever the clocks say.
/// </summary>
internal static class FarmPast
{
    /// <summary>
    /// How many runs of the game a farm's history remembers. A player who was away for longer is asked once too often which
    /// farm to keep.
    /// </summary>
    private const int LongestMemory = 200;

    private const char Separator = ':';

    /// <summary>Notes in the farm's past that this run has saved once more.</summary>
    public static void Add(List<string> past, string run)
    {
        var saves = 0;
        if (past.Count > 0 && Read(past[^1]) is var last && last.Run == run)
        {
            saves = last.Saves;
            past.RemoveAt(past.Count - 1);
        }
        past.Add(string.Create(CultureInfo.InvariantCulture, $"{run}{Separator}{saves + 1}"));
        if (past.Count > LongestMemory) past.RemoveRange(0, past.Count - LongestMemory);
    }

    /// <summary>Whether one farm goes on from the other: its past holds the last run and the last save of that one.</summary>
    public static bool Includes(IReadOnlyList<string> past, IReadOnlyList<string> other)
    {
        if (other.Count == 0) return false;
        var last = Read(other[^1]);
        return past.Any(entry => Read(entry) is var known && known.Run == last.Run && known.Saves >= last.Saves);
    }

    /// <summary>
    /// The history of a farm that goes on from two different saves, after the player has chosen the first of them.
    /// </summary>
    public static List<string> Join(IReadOnlyList<string> chosen, IReadOnlyList<string> other) =>
        [.. other.Except(chosen).TakeLast(LongestMemory / 2), .. chosen.TakeLast(LongestMemory / 2)];

    private static (string Run, int Saves) Read(string entry)
    {
        var parts = entry.Split(Separator);
        return (parts[0], int.TryParse(parts[^1], NumberStyles.None, CultureInfo.InvariantCulture, out var saves) ? saves : 0);
    }
}
