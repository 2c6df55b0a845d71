/*
 * Measures which parts of a figure are hidden by counting the quads of a drawn frame. The first
 * count, with nothing worn, is the baseline, and each check compares a new frame with it. The
 * steps build on each other: clothes and hiding components from earlier lines still act in later
 * ones, so their order matters.
 */
using Farmstead.Cafe;
using Farmstead.Effects;
using Farmstead.Skins;

namespace Farmstead.Game.Tests.Cafe;

[Collection(RunningGame.Name)]
public sealed class FigureLookTests
{
    /// <summary>A bathing cap hides the hair. How many parts of the figure less are drawn:</summary>
    [Fact]
    public void WhatIsWornCanHidePartsOfAFigure()
    {
        using var game = new TestHost(TestHost.GameContent);
        new SceneObject("camera").Add<Camera>();
        var figure = new SceneObject("figure").Add<Skeleton>();
        figure.Rig = Content.Load<Rig>("Rigs/Villager");
        // Each kind of skin is tied to one slot of the rig, so a hidden kind costs one quad.
        var looks = figure.Object.Add<CharacterSkinController>().With("skeleton", figure).With("skinContainers", new List<SkinContainerInfo>
        {
            new() { SkinType = SkinType.Head, Slots = ["hair"] }, new() { SkinType = SkinType.Eyes, Slots = ["eyes"] },
        });
        var cap = new CharacterSkinInfo().With("rendererElements", new List<RendererSkinElement> { new() { Type = SkinType.Head, ShouldDisableRenderer = true } });
        var whole = Draw();
        // Without disabling the others only the hair goes; the refresh below leaves two quads
        // missing.
        looks.SetSkin(cap, shouldDisableOther: false);
        Assert.Equal(1, whole - Draw());
        looks.RefreshSkin();
        Assert.Equal(2, whole - Draw());
        // A skin of another kind, which knows nothing of parts.
        looks.SetSkin(new ObjectSkinInfo(), shouldDisableOther: true);
        Assert.Equal(2, whole - Draw());
        looks.ClearSkin();
        Assert.Equal(0, whole - Draw());
        // What is hidden for good does not come back with other clothes.
        figure.Object.Add<HideSkeletalAttachment>().With("skeletonGraphic", figure).With("slots", new List<string> { "eyes" });
        // A frame passes first, so that the new component has run before the clothes are cleared.
        Draw();
        looks.ClearSkin();
        Assert.Equal(1, whole - Draw());
        // Switched off, both parts stay hidden even when clothes are cleared. Switching on again
        // brings back just one, as the eyes remain hidden by the component.
        looks.SwitchAllActivity(false);
        looks.ClearSkin();
        Assert.Equal(2, whole - Draw());
        looks.SwitchAllActivity(true);
        Assert.Equal(1, whole - Draw());

        int Draw()
        {
            game.Host.Step(0.1, draw: true);
            return game.Host.Drawing.List.QuadCount;
        }
    }
}
