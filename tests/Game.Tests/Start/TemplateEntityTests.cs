/*
 * Loads initialize entities that point to a prefab and checks which services of that prefab exist
 * afterwards. Each case picks an asset from Start, runs Initialize and TryLoad on it, and compares
 * the created singletons and the logged error. Farm carries Barn at its root and Mill on a child,
 * while Bare has no components, which provokes the complaints.
 */
using Farmstead.Services;
using Farmstead.Start;

namespace Farmstead.Game.Tests.Start;

[Collection(RunningGame.Name)]
public sealed class TemplateEntityTests
{
    private const string Start = """
        { "assets": {
            "None": { "class": "AssetGameInitializeEntity", "initializeEntitySearchType": "None", "asset": "@Farm" },
            "Root": { "class": "TemplateGameInitializeEntity", "template": "@Farm" },
            "Child": { "class": "AssetGameInitializeEntity", "initializeEntitySearchType": "Child", "asset": "@Farm" },
            "Empty": { "class": "AssetGameInitializeEntity" },
            "RootOfBare": { "class": "TemplateGameInitializeEntity", "template": "@Bare" },
            "ChildOfBare": { "class": "TemplateGameInitializeEntity", "initializeEntitySearchType": "Child", "template": "@Bare" },
        } }
        """;

    [Theory]
    [InlineData("None", "")]
    [InlineData("Root", "barn")]
    [InlineData("Child", "barn mill")]
    [InlineData("Empty", "", "Asset is empty in Empty")]
    [InlineData("RootOfBare", "", "Prefab Bare should have component which nested from IGameInitializeEntity")]
    [InlineData("ChildOfBare", "", "In prefab Bare not found any IGameInitializeEntity")]
    public void TheServicesOfATemplateComeWithIt(string asset, string services, string? complaint = null)
    {
        using var content = new TestContent().With("Start", Start).With("Bare", "{}")
            .With("Farm", """{ "with": [ "TemplateEntityTests.Barn" ], "children": [ { "name": "mill", "with": [ "TemplateEntityTests.Mill" ] } ] }""");
        var entity = content.Game.Host.Content.Load<GameInitializeEntityBase>($"Start/{asset}")!;
        entity.Initialize();
        var isLoaded = false;
        // Attached before TryLoad, so that an entity that finishes at once is heard too. Loading
        // must end even in the cases with a complaint, so a bad template does not hold up the
        // start.
        entity.OnLoaded += _ => isLoaded = true;
        _ = entity.TryLoad();
        content.Game.Step(3);
        Assert.True(isLoaded);
        Assert.Equal(services, string.Join(' ', new[] { Barn.IsCreated ? "barn" : "", Mill.IsCreated ? "mill" : "" }.Where(s => s != "")));
        // Without an expected complaint this demands an empty error list; SingleOrDefault throws
        // if there is more than one error.
        Assert.Equal(complaint, content.Game.TakeErrors().SingleOrDefault());
    }

    private sealed class Barn : SingletonComponent<Barn>;

    private sealed class Mill : SingletonComponent<Mill>;
}
