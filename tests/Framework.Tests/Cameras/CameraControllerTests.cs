/*
 * Checks that a camera takes the place of a view chosen by name and returns to it after a shake.
 * The views are set while the camera's object is inactive, so that the controller finds them when
 * it is switched on. All changes of view are forced, so the place is right without waiting for the
 * camera to follow.
 */
using Farmstead.Cameras;
using Farmstead.Life;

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
            new() { Type = "Level", PositionOffset = new Vector3(0, 0, 5), UpdateType = EngineUpdateType.None },
        });
        camera.Active = true;
        // No view has this name, and the camera stays at depth 0.
        controller.SetNewCameraInfo("Far", isForce: true);
        Assert.Equal(0, camera.Transform.Position.Z);
        controller.SetNewCameraInfo("Near", isForce: true);
        Assert.Equal(new Vector3(0, 0, 5), camera.Transform.Position);

        // Both views have the same place, but Level is never updated on its own, so there the
        // shake itself has to bring the camera back.
        foreach (var view in (string[])["Near", "Level"])
        {
            controller.SetNewCameraInfo(view, isForce: true);
            var isOver = false;
            controller.Shake(CameraShakeInfo.Default, () => isOver = true);
            game.Step();
            // One frame in, the camera must have moved, but by no more than 0.1.
            Assert.InRange(Vector3.Distance(new Vector3(0, 0, 5), camera.Transform.Position), 0.0001f, 0.1f);
            game.Step(4);
            Assert.Equal((true, true), (isOver, Vector3.Distance(new Vector3(0, 0, 5), camera.Transform.Position) < 1e-5f));
        }
    }
}
