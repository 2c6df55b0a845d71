/*
 * Plays a clip of two pictures through a UiVideoPlayer and checks that the image shows them in
 * turn, starts over after the last and is empty once the player is disposed.
 */
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

[Collection(RunningGame.Name)]
public sealed class VideoPlayerTests : IDisposable
{
    /// <summary>
    /// Runs on the game's own content, since the film is made of two pictures from it.
    /// </summary>
    private readonly TestHost _game = new(TestHost.GameContent);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AFilmBeginsAgainAtItsEndAndEndsWithItsOwner()
    {
        var first = _game.Host.Drawing.Pictures.Get("Art/Ui/Star")!;
        var second = _game.Host.Drawing.Pictures.Get("Art/Ui/StarEmpty")!;
        var film = new PictureClip().With("Pictures", new List<Sprite> { first, second });
        var image = Hand.MakeArea("film", Hand.MakeCanvas(), new Vector2(400, 400)).Add<Image>();
        var player = image.Object.Add<UiVideoPlayer>().With("image", image);
        player.Initialize();
        Assert.Null(image.Sprite);

        player.SetClip(film);
        // If both were the same picture, the alternation below would prove nothing.
        Assert.NotSame(first, second);
        var seen = new List<Sprite?>();
        for (var i = 0; i < 4; i++)
        {
            // Noted before the step, so the first entry shows that SetClip puts up a picture
            // without waiting for a frame.
            seen.Add(image.Sprite);
            _game.Step(1, 0.25);
        }
        Assert.Equal([first, second, first, second], seen);

        player.Dispose();
        _game.Step(1, 0.25);
        Assert.Null(image.Sprite);
    }
}
