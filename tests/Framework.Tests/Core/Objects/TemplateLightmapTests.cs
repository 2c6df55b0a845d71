/*
 * Checks that placing copies of a template brings its baked light into the lightmap list and mode
 * of the host's drawing state. The three templates come from one in-memory content set, and Place
 * instantiates one and then reads its picture's index beside that shared state. Since the state
 * outlives each placement, the asserts depend on their order.
 */
namespace Farmstead.Framework.Tests.Core;

[Collection(RunningGame.Name)]
public sealed class TemplateLightmapTests
{
    [Fact]
    public void CopiesShareTheLightThatTheirTemplateBrings()
    {
        using var content = new TestContent().With("Art/Dusk.svg", Drawing).With("Art/Lamp.svg", Drawing).With("Huts", """
            { "assets": {
              "Hut": { "with": [ "Picture", { "class": "TemplateLightmapBakeData", "rendererInfos": [ { "renderer": "#", "lightmapIndex": 1 } ],
                "lightmapDatas": [ { "lightmap": "@Art/Dusk", "lightmapDir": "@Art/Dusk" }, { "lightmap": "@Art/Lamp", "lightmapDir": "@Art/Dusk" } ] } ] },
              "Tent": { "with": [ "Picture", { "class": "TemplateLightmapBakeData", "rendererInfos": [ { "renderer": "#" } ], "lightmapDatas": [ { "lightmap": "@Art/Dusk" } ] } ] },
              "Stone": { "with": [ "Picture", { "class": "TemplateLightmapBakeData", "lightmapDatas": [ { "lightmap": "@Art/Lamp" } ] } ] },
            } }
            """);
        var look = content.Game.Host.Drawing.Look;
        // Stone lists a lightmap but no renderer, so its picture stays at -1 and the list stays
        // empty. Placed after Hut it would see a count of 2.
        Assert.Equal((-1, 0, LightmapsMode.NonDirectional), Place("Stone"));
        Assert.Equal((1, 2, LightmapsMode.CombinedDirectional), Place("Hut"));
        // A second copy finds the two maps already listed, so the count stays at 2.
        Assert.Equal((1, 2, LightmapsMode.CombinedDirectional), Place("Hut"));
        // Tent's map has no direction texture, so the shared mode turns back to NonDirectional
        // while Hut's two maps stay listed.
        Assert.Equal((0, 2, LightmapsMode.NonDirectional), Place("Tent"));

        (int Index, int Count, LightmapsMode Mode) Place(string name) =>
            (content.Load<SceneObject>("Huts/" + name).Instantiate().Get<Picture>()!.LightmapIndex, look.Lightmaps.Count, look.LightmapsMode);
    }

    private const string Drawing = """<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>""";
}
