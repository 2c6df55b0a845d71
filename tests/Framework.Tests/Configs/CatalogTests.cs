using Farmstead.Configs;

namespace Farmstead.Framework.Tests.Configs;

[Collection(RunningGame.Name)]
public sealed class CatalogTests
{
    private sealed class Recipe : ConfigAsset;

    [Theory]
    [InlineData("{ \"class\": \"CatalogTests.Recipe\" }", 0)]
    [InlineData("", 1)]
    public void ItHoldsWhatCodeAsksForByItsClass(string configs, int complaints)
    {
        using var content = new TestContent().With("_ConfigsCatalog", $$"""{ "class": "GameConfigsCatalog", "configs": [ {{configs}} ] }""");
        var mistakes = new ContentChecker(content.Game.Host.Content).FindMistakes();
        Assert.Equal(complaints, mistakes.Count(static line => line.EndsWith("error: The game looks here for a Recipe and finds none.", StringComparison.Ordinal)));
        Assert.Equal(complaints == 0, GameConfigsProvider.Instance.GetConfig<Recipe>() is not null);
        content.Game.TakeErrors();
    }
}
