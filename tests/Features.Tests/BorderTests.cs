using System.Text.RegularExpressions;

namespace Farmstead.Features.Tests;

/// <summary>
/// The build keeps the farm from knowing a feature. Features know each other by these lists, as do the subjects of the farm.
/// </summary>
public sealed partial class BorderTests
{
    [Fact]
    public void FeaturesKnowNoOthersButThese() =>
        // What starts the game knows all features, and the farm has a namespace of that name as well.
        Assert.Equal(["Account knows Consent", "Cards knows Competitions, Perks"], FindKnown("Features", "Start"));

    /// <summary>Most subjects of the farm know each other. A name that is new here makes it harder to change one alone.</summary>
    [Fact]
    public void SubjectsOfTheFarmKnowNoOthersButThese() => Assert.Equal(
        [
            "Cafe knows Economy, Levels, Money, Rewards, Skins, Tasks",
            "Economy knows Cafe, Levels, Money, Offers, Rewards, Skins, Start, Tasks",
            "Levels knows Cafe, Economy, Money, Offers, Rewards, Settings, Skins, Start, Tasks",
            "Money knows Levels, Offers, Rewards, Start",
            "Offers knows Economy, Levels, Money, Rewards, Start",
            "Rewards knows Economy, Levels, Money, Offers, Skins, Start, Tasks",
            "Settings knows Money",
            "Skins knows Cafe, Economy, Levels, Money, Rewards, Start, Tasks",
            "Start knows Levels",
            "Tasks knows Cafe, Economy, Levels, Money, Offers, Rewards",
        ],
        FindKnown("Game", "DebugMenu"));

    /// <param name="free">A folder that may know all others, and be known.</param>
    private static IEnumerable<string> FindKnown(string project, string free)
    {
        var sources = Path.Combine(TestHost.GameContent, "../src", project);
        var subjects = Directory.GetDirectories(sources).Select(static folder => Path.GetFileName(folder)).Except([free, "obj", "bin"]).ToHashSet();
        return from subject in subjects.Order()
            let others = Directory.GetFiles(Path.Combine(sources, subject), "*.cs", SearchOption.AllDirectories)
                .SelectMany(static file => Uses().Matches(File.ReadAllText(file))).Select(static use => use.Groups[1].Value)
                .Where(other => other != subject && subjects.Contains(other)).Distinct().Order()
            where others.Any()
            select $"{subject} knows {string.Join(", ", others)}";
    }

    [GeneratedRegex(@"\bFarmstead\.(\w+)")]
    private static partial Regex Uses();
}
