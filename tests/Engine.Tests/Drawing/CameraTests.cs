/*
 * Checks the way from a point of the level to the screen and back, and how the interface follows
 * the shape of the window.
 */
namespace Farmstead.Engine.Tests.Drawing;

[Collection(RunningGame.Name)]
public sealed class CameraTests : IDisposable
{
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(1080, 1920, 9.6f, 740, 1060)]
    [InlineData(1080, 1920, 4.8f, 940, 1160)]       // half the size shows everything twice as large
    [InlineData(540, 1200, 9.6f, 740, 1300)]        // a longer screen shows more, at the same scale
    public void ACameraShowsItsPlaceInTheMiddle(int width, int height, float size, float x, float y)
    {
        _game.Host.Screen.Fit(new Vector2(width, height));
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Transform.Position = new Vector3(1, -3, -10);
        camera.Size = size;

        // On the first screen, half the height over the size, 960 / 9.6, gives 100 per unit of the
        // level. The point lies 2 to the right of the camera and 1 above it: 540 + 200 = 740, 960
        // + 100 = 1060, and 10 in depth.
        var point = new Vector3(3, -2, 0);
        Assert.Equal(0, Vector3.Distance(new Vector3(x, y, 10), camera.WorldToScreen(point)), 0.001f);
        Assert.Equal(0, Vector3.Distance(point, camera.ScreenToWorld(camera.WorldToScreen(point))), 0.001f);
    }

    [Fact]
    public void TheInterfaceFollowsTheScreen()
    {
        var canvas = Canvas.Create("main");
        var corner = new SceneObject("corner", canvas.Object).Rectangle!;
        corner.AnchorMin = corner.AnchorMax = Vector2.One;
        Assert.Equal(new Vector3(1080, 1920, 0), corner.Position);

        _game.Host.Screen.Fit(new Vector2(500, 1050));
        _game.Step();
        // The width stays 1080, so the height becomes 1050 * 1080 / 500 = 2268.
        Assert.Equal(new Vector3(1080, 2268, 0), corner.Position);
    }
}
