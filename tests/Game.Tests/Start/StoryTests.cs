/*
 * Plays the first minutes of a new player: consent, the story in pictures, then the farm. Each
 * test starts a NewGame on _disk, presses what WaitFor finds by name and goes on to WaitForFarm;
 * the elapsed real time tells whether the story was skipped or ran to its end. The disk outlives a
 * game, so a second game in the same test finds what the first one saved.
 */
using Farmstead.Consent;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Start;

[Collection(RunningGame.Name)]
public sealed class StoryTests
{
    private readonly MemoryDisk _disk = new();

    [Fact]
    public void TwoPressesLeadToTheFarmAndTheHandToTheFirstCoin()
    {
        using var game = new NewGame(_disk);
        game.Hand.Click(game.WaitFor("accept"));
        Assert.False(MainGameEntryPoint.IsCreated);
        // From its first picture on, the farm stands behind the story, out of sight and out of reach.
        game.Host.StepUntil(static () => Scenes.FindAll<Level>().Count > 0);
        Assert.Equal((true, false), (ScreensManager.Instance.IsUiBlocked, Player.Level.CameraController!.IsRunning));
        var skip = game.WaitFor("skip");
        // Worked out while the button is there, because the late press below needs the same place
        // after the story has gone.
        var place = Hand.MiddleOf(skip);
        game.Hand.Click(place);
        game.WaitForFarm();
        // A press that comes too late does not open what lies behind the story.
        game.Hand.Click(place);
        game.Host.Step(7);
        Assert.Equal(0, ScreensManager.Instance.NestingIndex.Value);
        Assert.Equal((false, true), (ScreensManager.Instance.IsUiBlocked, Player.Level.CameraController!.IsRunning));
        // Follows the hand wherever it points until the first coin is earned, or gives up after 40
        // seconds.
        while (LevelCurrencyHandler.Instance.Balance == 0 && Clock.RealTime < 40)
        {
            if (Newcomer.Hint is { } hint) game.Hand.Click(hint);
            game.Host.Step(5);
        }
        Assert.InRange(Clock.RealTime, 5, 40);
    }

    /// <summary>Two presses in a row count as one.</summary>
    [Fact]
    public void APressOnThePicturesGoesOnToTheNextOneAndFromTheLastToTheFarm()
    {
        using var game = new NewGame(_disk);
        game.Hand.Click(game.WaitFor("accept"));
        game.WaitFor("skip");
        game.Host.Step(5);
        // There are three pictures. If the two presses counted separately, the story would be over
        // before the third round and IsUiBlocked would be false there.
        for (var i = 0; i < 3; i++)
        {
            Assert.True(ScreensManager.Instance.IsUiBlocked);
            var place = Hand.MiddleOf(game.WaitFor("letterWords"));
            game.Hand.Click(place);
            game.Hand.Click(place);
            game.Host.Step(3);
        }
        game.WaitForFarm();
        Assert.InRange(Clock.RealTime, 0, 7);
    }

    [Fact]
    public void EscapeSkipsTheStory()
    {
        using var game = new NewGame(_disk);
        game.Hand.Click(game.WaitFor("accept"));
        game.WaitFor("skip");
        Input.Press(Key.Back, true);
        // The key stays down for one frame, so that the game can notice it before it is released.
        game.Host.Step(1);
        Input.Press(Key.Back, false);
        game.WaitForFarm();
        Assert.InRange(Clock.RealTime, 0, 7);
    }

    [Fact]
    public void WhoeverHasSeenTheStoryBeginsOnTheFarm()
    {
        using (var first = new NewGame(_disk))
        {
            // Stores the consent directly, so this game needs no press on "accept".
            new UserConsentContext().SaveTermsPrivacyVersion("1.0");
            // The story ends by itself, too, when there was time to read it.
            first.WaitFor("skip");
            first.WaitForFarm();
            Assert.InRange(Clock.RealTime, 15, 20);
            // Unlike disposing alone, quitting ends the game in the regular way, before the second
            // one reads the disk.
            first.Host.Host.Application.Quit();
        }
        using var second = new NewGame(_disk);
        second.WaitForFarm();
        Assert.InRange(Clock.RealTime, 0, 5);
    }
}
