/*
 * Loads four start entities written as JSON and checks which services each one brings to life. The
 * content holds a farm with a Barn service at its root and a Mill service on its child. Every case
 * goes the same way: load, initialize, listen, try to load, step the game, then compare the
 * created services and the reported errors.
 */
using Farmstead.App;
using Farmstead.Core;

namespace Farmstead.Game.Tests.App.Start;

[Collection(RunningGame.Name)]
public sealed class TemplateEntityTests
{
    private const string Start = """
        { "assets": {
            "None": { "class": "AssetGameInitializeEntity", "initializeEntitySearchType": "None", "asset": "@Farm" },
            "Root": { "class": "TemplateGameInitializeEntity", "template": "@Farm" },
            "Child": { "class": "AssetGameInitializeEntity", "initializeEntitySearchType": "Child", "asset": "@Farm" },
            "Empty": { "class": "AssetGameInitializeEntity" },
        } }
        """;

    [Theory]
    [InlineData("None", "")]
    [InlineData("Root", "barn")]
    [InlineData("Child", "barn mill")]
    [InlineData("Empty", "")]
    public void TheServicesOfATemplateComeWithIt(string asset, string services)
    {
        // The farm puts Barn on the root and Mill on a child, so the two tell how deep a search
        // went: "Root" creates barn, "Child" creates both, "None" neither.
        using var content = new TestContent().With("Start", Start)
            .With("Farm", """{ "with": [ "TemplateEntityTests.Barn" ], "children": [ { "name": "mill", "with": [ "TemplateEntityTests.Mill" ] } ] }""");
        var entity = content.Game.Host.Content.Load<GameInitializeEntityBase>($"Start/{asset}")!;
        entity.Initialize();
        var isLoaded = false;
        // The listener is attached before TryLoad, so that a load that ends within the call is
        // noticed too.
        entity.OnLoaded += _ => isLoaded = true;
        _ = entity.TryLoad();
        content.Game.Step(3);
        Assert.True(isLoaded);
        Assert.Equal(services, string.Join(' ', new[] { Barn.IsCreated ? "barn" : "", Mill.IsCreated ? "mill" : "" }.Where(s => s != "")));
        // An entity without an asset still has to report that it is loaded, but leaves one error
        // behind. TakeErrors has to come back empty in the other cases.
        Assert.Equal(asset == "Empty" ? ["Asset is empty in Empty"] : [], content.Game.TakeErrors());
    }

    private sealed class Barn : SingletonComponent<Barn>;

    private sealed class Mill : SingletonComponent<Mill>;
}
