/*
 * Tests a component that lets several owners move, scale and hide one object. Each owner sets a
 * value under its own key; positions and scales are added up, while activity needs the consent of
 * every owner. What the object had at the start stays in the sum as a share of its own.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

[Collection(RunningGame.Name)]
public sealed class ComplexTransformTests : IDisposable
{
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheObjectFollowsAllItsOwners()
    {
        var moved = new SceneObject("moved");
        moved.Transform.Position = new Vector3(1, 2, 0);
        var complex = moved.Add<ComplexTransform>();
        Assert.Equal(new Vector3(1, 2, 0), moved.Transform.Position);

        complex.Positions.SetValue("a", Vector3.UnitY);
        complex.Positions.SetValue("b", Vector3.UnitX);
        complex.Scales.SetValue("a", new Vector3(0.5f));
        // The start (1, 2, 0) plus one unit up and one to the right gives (2, 3, 0), and scale 1
        // plus 0.5 gives 1.5.
        Assert.Equal((new Vector3(2, 3, 0), new Vector3(1.5f)), (moved.Transform.Position, moved.Transform.LocalScale));

        // Only x of this owner moves, from 0 to 5, so its share is (5, 1, 0) and the sum (7, 3,
        // 0). The twelve steps outlast the tween.
        complex.TweenMove("a", new Vector3(5, 5, 5), 1, VectorAxis.X);
        _game.Step(12);
        Assert.Equal(new Vector3(7, 3, 0), moved.Transform.Position);
        // Owners go back to zero but the object stays where it is, so the reached place becomes
        // the new base.
        complex.ResetPositions();
        Assert.Equal((new Vector3(7, 3, 0), Vector3.Zero), (moved.Transform.Position, complex.Positions.GetValue("a")));
    }

    [Fact]
    public void OneAxisMovesFromUnitToUnitAndTheOthersKeepTheirPlace()
    {
        var complex = new SceneObject("moved").Add<ComplexTransform>();
        complex.Positions.SetValue("a", new Vector3(0, 0.3f, 0));
        complex.TweenMoveX("a", 4, 1, snapping: true);
        var way = new HashSet<float>();
        // Gathers the places passed on the way; x must take whole values while y keeps 0.3. The
        // loop ends only when the tween arrives.
        while (complex.Position.X < 4)
        {
            _game.Step();
            way.Add(complex.Position.X);
        }
        Assert.Equal([1, 2, 3, 4], way.Except([0]).Order());
        Assert.Equal(0.3f, complex.Position.Y);
    }

    [Fact]
    public void ItCanMoveOneObjectAndHideAnother()
    {
        // The owner stays inactive until both targets are set, so the component first becomes
        // active with them in place.
        SceneObject moved = new("moved"), hidden = new("hidden"), owner = new("owner") { Active = false };
        var complex = owner.Add<ComplexTransform>().With("transform", moved).With("sceneObject", hidden);
        owner.Active = true;
        complex.Positions.SetValue("a", Vector3.UnitX);
        complex.Activity.SetValue("a", false);
        Assert.Equal((Vector3.UnitX, true), (moved.Transform.Position, moved.Active));
        Assert.Equal((Vector3.Zero, false), (hidden.Transform.Position, hidden.Active));
    }

    [Fact]
    public void OneOwnerIsEnoughToHideIt()
    {
        var shown = new SceneObject("shown");
        var votes = shown.Add<ComplexTransform>().Activity;
        votes.SetValue("a", false);
        votes.SetValue("b", true);
        Assert.False(shown.Active);
        votes.RemoveValue("a");
        Assert.True(shown.Active);

        var hidden = new SceneObject("hidden") { Active = false };
        votes = hidden.Add<ComplexTransform>().Activity;
        // The inactive start counts as a refusal under the default key. Another owner's consent
        // cannot outweigh it; the default itself has to change.
        votes.SetValue("a", true);
        Assert.False(hidden.Active);
        votes.SetValue(ComplexTransform.DefaultKey, true);
        Assert.True(hidden.Active);
    }
}
