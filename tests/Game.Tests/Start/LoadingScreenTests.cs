/*
 * Checks the loading screen in three ways: which background is chosen for a window, how the bar
 * follows the progress, and that the splash screen is drawn above it. The bar is tested on a small
 * screen described in JSON and driven by Loading, which raises progress events by hand. The
 * drawing order is read from the game's own content after its first scene has loaded.
 */
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Start;

[Collection(RunningGame.Name)]
public sealed class LoadingScreenTests
{
    /// <summary>
    /// One image serves as progress bar and as loading sprite, so the test reads both from "bar".
    /// </summary>
    private const string LoadingScreen = """
        { "with": [ "Canvas", { "class": "CommonGameLoadingScreen", "progressElements": [ "#bar" ], "loadingSprite": "#bar" } ],
          "children": [ { "name": "bar", "with": [ { "class": "Image", "fill": "Left" }, "ImageProgressUiElement" ] } ] }
        """;

    /// <summary>
    /// The ratio is height to width: 2340 / 1080 is about 2.17, nearer to 2.2 than to 2. In the
    /// second case 2 lies 0.5 from both, and 1.5 is expected.
    /// </summary>
    [Theory]
    [InlineData(1080, 2340, 2, 2.2f, 2.2f)]
    [InlineData(1000, 2000, 1.5f, 2.5f, 1.5f)]
    public void TheBackgroundFitsTheWindow(int width, int height, float one, float other, float expected)
    {
        LoadingSpriteData[] datas = [new() { AspectRatio = one }, new() { AspectRatio = other }];
        Assert.Equal(expected, LoadingSpriteData.FindNearest(datas, new Vector2(width, height))!.AspectRatio);
    }

    [Fact]
    public void TheBarNeverGoesBackWhileItIsShown()
    {
        using var content = new TestContent().With("LoadingScreen", LoadingScreen)
            .With("Art/Barn.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>""");
        var game = content.Game;
        var screen = game.Host.Content.Load<CommonGameLoadingScreen>("LoadingScreen")!.Instantiate();
        var loading = new Loading();
        var picture = game.Host.Drawing.Pictures.Get("Art/Barn");
        screen.Create();
        screen.Show(new CommonGameLoadingScreenShowInfo { LoadingGameController = loading, LoadingSprite = picture });
        var bar = screen.Object.Find("bar")!.Get<Image>()!;
        Assert.Same(picture, bar.Sprite);
        // The report of 0.04 after 0.05 leaves the bar at 0.05.
        Assert.Equal([0.05f, 0.05f, 0.1f], new[] { 0.05f, 0.04f, 0.1f }.Select(Shown));
        screen.HideScreen(ScreenBaseHideInfo.Force);
        // Once hidden, the screen no longer follows the progress, and the bar stays at 0.1.
        Assert.Equal(0.1f, Shown(0.3f));

        float Shown(float progress)
        {
            loading.Tell(progress);
            return bar.Amount;
        }
    }

    /// <summary>The game's name grows on the first picture: that of the loading screen would be seen beside it.</summary>
    [Fact]
    public void TheFirstPictureCoversTheLoadingScreen()
    {
        using var game = new TestHost(TestHost.GameContent, new MemoryDisk());
        GuidsFile.Write(game.Host.Disk, game.Host.Content);
        game.Host.Scenes.Load(0);
        game.Step(4);
        var splash = game.Host.Scenes.FindAll<CommonGameSplashScreen>()[0].ScreenCanvas;
        Assert.True(splash.SortingOrder > game.Host.Scenes.FindAll<CommonGameLoadingScreen>()[0].ScreenCanvas.Root.SortingOrder);
    }

    /// <summary>
    /// The progress property stays at 0, so just Tell moves the bar, and without a subscriber it
    /// does nothing.
    /// </summary>
    internal sealed class Loading : ILoadingGameController
    {
        public event Action<float>? OnGameLoading;

        public float CurrentGameLoadProgress => 0;

        public void Tell(float progress) => OnGameLoading?.Invoke(progress);
    }
}
