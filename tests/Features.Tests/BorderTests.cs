using System.Text.RegularExpressions;

namespace Farmstead.Features.Tests;

/// <summary>The build keeps the farm from knowing a feature; features leave each other alone by this list.</summary>
public sealed partial class BorderTests
{
    [Fact]
    public void FeaturesKnowNoOthersButThese()
    {
        var sources = Path.Combine(TestHost.GameContent, "../src/Features");
        // What starts the game knows all features, and the farm has a namespace of that name as well.
        var features = Directory.GetDirectories(sources).Select(static folder => Path.GetFileName(folder)).Except(["Start", "obj", "bin"]).ToHashSet();
        var known =
            from feature in features
            from file in Directory.GetFiles(Path.Combine(sources, feature), "*.cs", SearchOption.AllDirectories)
            from Match use in Uses().Matches(File.ReadAllText(file))
            let other = use.Groups[1].Value
            where other != feature && features.Contains(other)
            select $"{feature} knows {other}";
        Assert.Equal(["Account knows Consent", "Cards knows Competitions", "Cards knows Perks"], known.Distinct().Order());
    }

    [GeneratedRegex(@"\bFarmstead\.(\w+)")]
    private static partial Regex Uses();
}
