/*
 * Checks how configs get from a catalog asset to GameConfigsProvider, which finds them by class.
 * The first test compares a catalog that holds a Recipe with an empty one, both through the
 * content checker and through the provider. The second brings in another catalog by an installer
 * object while the game is running.
 */
using Farmstead.Configs;

namespace Farmstead.Framework.Tests.Configs;

[Collection(RunningGame.Name)]
public sealed class CatalogTests
{
    /// <summary>
    /// The assets below name this class in their text, so the two have to be renamed together.
    /// </summary>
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
        // Takes what has been reported so far, since the empty catalog is meant to raise
        // complaints.
        content.Game.TakeErrors();
    }

    /// <summary>What an object brings along later only replaces the catalog's own where that is wanted.</summary>
    [Theory]
    [InlineData(false, "Old")]
    [InlineData(true, "New")]
    public void AnObjectBringsConfigsOfItsOwn(bool replaces, string expected)
    {
        using var content = new TestContent().With("_ConfigsCatalog", """{ "class": "GameConfigsCatalog", "configs": [ "@Old" ] }""")
            .With("Old", """{ "class": "CatalogTests.Recipe" }""").With("New", """{ "class": "CatalogTests.Recipe" }""")
            .With("More", """{ "class": "GameConfigsCatalog", "configs": [ "@New" ] }""")
            .With("Installer", $$"""{ "with": [ { "class": "GameConfigsInstaller", "catalog": "@More", "replaceRegisteredConfigs": {{(replaces ? "true" : "false")}} } ] }""");
        // The second catalog only comes in with this object. Old is registered by then, so New
        // takes its place only if replacing is allowed.
        content.Load<SceneObject>("Installer").Instantiate();
        Assert.Equal(expected, GameConfigsProvider.Instance.GetConfig<Recipe>()!.Name);
    }
}
