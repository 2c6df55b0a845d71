using Farmstead.Core;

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

        game.Step(3);
        Assert.Equal((Vector3.UnitX, leader.Transform.Rotation, true), (follower.Transform.Position, follower.Transform.Rotation, visitor.Exists()));
        Assert.NotEqual(Quaternion.Identity, leader.Transform.Rotation);
        game.Step(10);
        Assert.False(visitor.Exists());
    }
}
