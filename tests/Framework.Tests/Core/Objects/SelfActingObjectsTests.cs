/*
 * Tests objects that act without being told each frame: turning, following, facing a target,
 * vanishing after a time, hiding part of a figure and changing the fog. Each test starts a game of
 * its own, sets the objects up and then steps the clock by tenths of a second. The results are
 * read from transforms, from the number of quads drawn or from the current fog.
 */
using Farmstead.Cameras;
using Farmstead.Core;
using Farmstead.Effects;

namespace Farmstead.Framework.Tests.Core;

[Collection(RunningGame.Name)]
public sealed class SelfActingObjectsTests
{
    [Fact]
    public void ThingsTurnFollowAndGoByThemselves()
    {
        using var game = new TestHost();
        var leader = new SceneObject("leader");
        leader.Add<RotatableObject>().SetRotateVector(new Vector3(0, 0, 90));
        var follower = new SceneObject("follower").Add<AttachedObject>();
        follower.SetTarget(leader.Transform);
        var visitor = new SceneObject("visitor");
        visitor.Add<AutoDestroyObject>().With("destroyTime", 0.5f);
        leader.Transform.Position = Vector3.UnitX;

        // After 0.3 seconds the visitor, with 0.5 to live, still exists; ten more steps take it
        // past its time. The follower must match the leader's place and turn in the same step.
        game.Step(3);
        Assert.Equal((Vector3.UnitX, leader.Transform.Rotation, true), (follower.Transform.Position, follower.Transform.Rotation, visitor.Exists()));
        Assert.NotEqual(Quaternion.Identity, leader.Transform.Rotation);
        game.Step(10);
        Assert.False(visitor.Exists());
    }

    [Theory]
    [InlineData(1, 3, 0, 0)]
    [InlineData(1, 0, 2, 2)]
    [InlineData(-1, -1, 1, 4)]
    public void SomethingTurnsItsFrontOrItsBackToATarget(float multiplier, float x, float y, float z)
    {
        using var game = new TestHost();
        var target = new SceneObject("target");
        target.Transform.Position = new Vector3(x, y, z);
        var looker = new SceneObject("looker").Add<LookAtCameraObject>().With("lookTarget", target).With("directionMultiplier", multiplier);
        game.Step(2);
        var front = Vector3.Transform(Vector3.UnitZ, looker.Transform.Rotation);
        // The looker stands at the origin, so the target's position is also the direction to it.
        // The dot product is 1 when the front faces the target and -1 when the back does.
        Assert.Equal(multiplier, Vector3.Dot(front, Vector3.Normalize(target.Transform.Position)), 0.001f);
    }

    [Fact]
    public void AFigureCanLeaveSomethingOff()
    {
        using var game = new TestHost(TestHost.GameContent);
        new SceneObject("camera").Add<Camera>();
        var figure = new SceneObject("figure").Add<Skeleton>();
        figure.Rig = Content.Load<Rig>("Rigs/Villager");
        // The full figure has to be counted before the hiding component is added, since it serves
        // as the measure: one hidden slot takes away one quad.
        var whole = Draw();
        figure.Object.Add<HideSkeletalAttachment>().With("skeletonGraphic", figure).With("slots", new List<string> { "head" });
        Assert.Equal(whole - 1, Draw());

        // Steps the game with drawing on and returns the quads of that frame.
        int Draw()
        {
            game.Host.Step(0.1, draw: true);
            return game.Host.Drawing.List.QuadCount;
        }
    }

    /// <summary>The density of the fog at once and half a second later.</summary>
    [Theory]
    [InlineData(true, true, 1, 0, 0.5)]
    [InlineData(true, true, 0, 1, 1)]
    [InlineData(false, true, 1, 1, 1)]
    public void FogThickensButRisesAtOnce(bool wasFoggy, bool isFoggy, float seconds, float first, float later)
    {
        using var game = new TestHost();
        RendererUtils.Apply(new Fog { IsOn = wasFoggy });
        // Thickening over one second is half done after five steps. Without a duration, or when
        // there was no fog before, the full density of 1 applies at once.
        RendererUtils.Apply(new Fog { IsOn = isFoggy, Density = 1 }, seconds);
        Assert.Equal(first, RendererUtils.CurrentFogConfiguration.Density);
        game.Step(5);
        Assert.Equal(later, RendererUtils.CurrentFogConfiguration.Density, 0.001f);
        // A change without a duration also ends a running one: five steps later the density is
        // still exactly 0.1.
        RendererUtils.Apply(new Fog { IsOn = true, Density = 0.1f });
        game.Step(5);
        Assert.Equal(0.1f, RendererUtils.CurrentFogConfiguration.Density);
    }
}
