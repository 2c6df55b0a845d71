using System.Globalization;
using System.Text.RegularExpressions;

namespace Farmstead.Trials;

/// <summary>One measure of how the game goes forward, and between which values it should lie.</summary>
/// <param name="Value">None when the game did not come so far.</param>
/// <param name="Most">Left out, any value will do.</param>
internal sealed partial record Bar(
    string Name, double? Value, string Unit, double Least = 0, double Most = double.PositiveInfinity)
{
    /// <summary>
    /// The unit of a measured value that does not have to be right in every test game, but in a share of these games.
    /// </summary>
    public const string OfGames = "of games";

    /// <summary>A value counts as it is written: the frames of a minute add up to a hair more or less.</summary>
    public bool IsKept => Value is not { } reached || (Math.Round(reached, 3) >= Least && Math.Round(reached, 3) <= Most);

    public static void Print(string name, double? value, string unit, double least, double most) =>
        Console.WriteLine(new Bar(name, value, unit, least, most));

    /// <summary>Prints what belongs to the bar above, for each place that the player has seen.</summary>
    public static void PrintPlaces(IEnumerable<string> places) => Console.WriteLine($"By places: {string.Join(", ", places)}");

    public override string ToString()
    {
        if (Value is not { } reached) return $"-      {Name}: not reached";
        var text = Invariant($"{Name,-66} {reached,9:0.###} {Unit,-8}");
        return double.IsInfinity(Most) ? $"       {text.TrimEnd()}"
            : Invariant($"{(IsKept ? "ok   " : "short")}  {text} {Least} to {Most}");
    }

    /// <summary>Reads a measured value of the game's balance from a line that another run of the game has written.</summary>
    /// <returns>None for a line that is no measure with a value.</returns>
    public static Bar? Read(string line)
    {
        if (Line().Match(line) is not { Success: true, Groups: var parts }) return null;
        var bar = new Bar(parts[1].Value.TrimEnd(), Number(parts[2]), parts[3].Value);
        return parts[4].Success ? bar with { Least = Number(parts[4]), Most = Number(parts[5]) } : bar;
    }

    private static double Number(Group part) => double.Parse(part.Value, CultureInfo.InvariantCulture);

    [GeneratedRegex(@"^(?:ok   |short|     )  (\S.{65,}?) +(-?[\d.E+-]+) (\S+(?: \S+)?)(?: +(-?[\d.E+-]+) to ([\d.E+-]+))?$")]
    private static partial Regex Line();
}
