using Farmstead.Cameras;

namespace Farmstead.Framework.Tests.Cameras;

[Collection(RunningGame.Name)]
public sealed class CameraControllerTests
{
    [Fact]
    public void ACameraGoesToAViewByNameAndRestsThereAfterAShock()
    {
        using var game = new TestHost();
        var camera = new SceneObject("camera") { Active = false };
        camera.Add<Camera>();
        var controller = camera.Add<CameraController>().With("cameraInfos", new List<CameraInfo>
        {
            new() { FollowSpeed = 10 },
            new() { Type = "Near", PositionOffset = new Vector3(0, 0, 5), FollowSpeed = 10 },
        });
        camera.Active = true;
        controller.SetNewCameraInfo("Far", isForce: true);
        Assert.Equal(0, camera.Transform.Position.Z);
        controller.SetNewCameraInfo("Near", isForce: true);
        Assert.Equal(new Vector3(0, 0, 5), camera.Transform.Position);

        var isOver = false;
        controller.Shake(CameraShakeInfo.Default, () => isOver = true);
        game.Step();
        Assert.InRange(Vector3.Distance(new Vector3(0, 0, 5), camera.Transform.Position), 0.0001f, 0.1f);
        game.Step(4);
        Assert.Equal((true, new Vector3(0, 0, 5)), (isOver, camera.Transform.Position));
    }
}
