/*
 * Checks what a copy of an object tree shares with its template and what it owns. The tests build
 * templates, mostly outside any scene, instantiate them and compare both sides. No frame is
 * stepped, so each result must hold as soon as the copying call returns.
 */
namespace Farmstead.Engine.Tests.Objects;

[Collection(RunningGame.Name)]
public sealed class CopyTests : IDisposable
{
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ACopyIsItsOwnDownToThePlainObjects()
    {
        var shared = new Recipe { Name = "cheese" };
        var template = new SceneObject("stall", scene: null, onCanvas: false);
        var shelf = new SceneObject("shelf", scene: null, onCanvas: false);
        template.AttachChild(shelf);
        // Is not attached to the template, so the copy must keep pointing to this very object. The
        // shelf is a child, so there the copy must point to its own.
        var guest = new SceneObject("guest", scene: null, onCanvas: false);
        var stall = new Stall { Shelf = shelf, Guest = guest, Recipe = shared, Paint = new Gradient(Color.Black),
            Goods = { new Good { Amount = 3 }, new SpecialGood { Amount = 4, Story = "old" } } };
        template.Attach(stall);
        // Not marked as authored, so the copy starts at 0.
        stall.Served = 12;

        var copy = stall.Instantiate();

        Assert.Equal("stall", copy.Name);
        Assert.Same(copy.Object.Children[0], copy.Shelf);
        Assert.Equal((guest, shared), (copy.Guest, copy.Recipe));
        Assert.Equal(Color.Black, copy.Paint.Evaluate(0));
        Assert.Equal(0, copy.Served);
        // The list items are copied with their runtime type, or the story would be lost with the
        // derived class.
        Assert.Equal("old", Assert.IsType<SpecialGood>(copy.Goods[1]).Story);
        // Changes to the copy's item and list must not reach the template, which keeps 3 and 4.
        copy.Goods[0].Amount = 99;
        copy.Goods.RemoveAt(1);
        Assert.Equal([3, 4], stall.Goods.Select(g => g.Amount));
        // A template without a scene is not active, while its copy joins one and is.
        Assert.False(template.ActiveInHierarchy);
        Assert.True(copy.Object.ActiveInHierarchy);
    }

    [Fact]
    public void ACopyAtAPlaceStandsThereUnderAScaledParent()
    {
        var parent = new SceneObject("parent");
        parent.Transform.LocalScale = new Vector3(2);
        parent.Transform.Position = new Vector3(10, 0, 0);
        var template = new SceneObject("box", scene: null, onCanvas: false);
        var copy = template.Instantiate(new Vector3(1, 2, 3), Quaternion.Identity, parent);
        Assert.Equal(new Vector3(1, 2, 3), copy.Transform.Position);
        // The place given is a world position. Under a parent at 10 with scale 2 the local x is (1
        // - 10) / 2 = -4.5.
        Assert.Equal(new Vector3(-4.5f, 1, 1.5f), copy.Transform.LocalPosition);
    }

    [Fact]
    public void WhatWasDestroyedInThisFrameIsNotCopied()
    {
        var stall = new SceneObject("stall");
        // No step follows, so child and component are only marked as gone when the copy is made.
        new SceneObject("shelf", stall).Destroy();
        stall.Add<Stall>().Destroy();
        var copy = stall.Instantiate();
        Assert.Equal((0, 0), (copy.Children.Count, copy.Components.Count));
    }

    private sealed class Recipe : ConfigAsset;

    [Authored]
    private class Good
    {
        public int Amount { get; set; }
    }

    [Authored]
    private sealed class SpecialGood : Good
    {
        public string Story { get; set; } = "";
    }

    private sealed class Stall : Component
    {
        [Authored] public SceneObject? Shelf { get; set; }

        /// <summary>A guest from another template.</summary>
        [Authored] public SceneObject? Guest { get; set; }

        [Authored] public Recipe? Recipe { get; set; }

        [Authored] public Gradient Paint { get; set; } = new();

        [Authored] public List<Good> Goods { get; set; } = [];

        public int Served { get; set; }
    }
}
