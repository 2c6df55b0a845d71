/*
 * Puts popups into the game's sequential queue and checks when they appear. Both tests start a
 * game, let its beginning pass, add entries and then step frames, closing what is shown to make
 * way for the next. Ordinary windows follow each other directly, while entries marked as news
 * leave a pause in between.
 */
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Settings;
using Farmstead.Start;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Start;

/// <summary>Windows that wait for their turn.</summary>
[Collection(RunningGame.Name)]
public sealed class WindowQueueTests
{
    /// <summary>The first is named by its template, the second by its file.</summary>
    [Fact]
    public void OneWindowComesWhenTheOtherIsClosed()
    {
        using var game = new StartedGame();
        game.Host.Step(20);
        var queue = LocalGameManager.Instance.GameSequential;
        queue.Add(new SpecificPopupSequentialExec(Content.Load<PopupBase>("Popups/LanguagesPopup")!));
        queue.Add(new SpecificPopupSequentialExec(new ResourceAssetLink { AssetGuid = GuidsFile.IdOf("Popups/CommonSettingsPopup") }));
        // The types stand in the order of queueing. Assert.Single also makes sure that the second
        // window has not opened beside the first.
        foreach (var window in new[] { typeof(LanguagesPopup), typeof(CommonSettingsPopup) })
        {
            game.Host.Step(10);
            Assert.Equal(window, Assert.Single(ScreensManager.Instance.ShowedPopups).GetType());
            ScreensManager.Instance.CloseAllPopups();
        }
        game.Host.Step(10);
        Assert.Empty(ScreensManager.Instance.ShowedPopups);
    }

    /// <summary>But news that has nothing to say any more keeps no other waiting.</summary>
    [Fact]
    public void ThePlayerHasAWhileToPlayBetweenTwoPiecesOfNews()
    {
        using var game = new StartedGame();
        game.Step(20);
        var queue = LocalGameManager.Instance.GameSequential;
        // Has nothing to show and returns null. It must not start a pause, since the next entry is
        // expected at the first visit.
        queue.Add(new PopupSequentialExec(static () => null, isNews: true));
        queue.Add(new PopupSequentialExec(static () => ScreensManager.Instance.ShowPopup<LanguagesPopup>(), isNews: true));
        queue.Add(new PopupSequentialExec(static () => TaskInfoPopup.Tell("market_here"), isNews: true));
        game.VisitAWindow();
        Assert.IsType<LanguagesPopup>(Assert.Single(ScreensManager.Instance.ShowedPopups));
        ScreensManager.Instance.CloseAllPopups();
        // Shortly after the first news is closed, the second is still held back; it is expected
        // after a longer wait and another visit.
        game.Step(10);
        Assert.Empty(ScreensManager.Instance.ShowedPopups);
        game.Step(60);
        game.VisitAWindow();
        Assert.IsType<TaskInfoPopup>(Assert.Single(ScreensManager.Instance.ShowedPopups));
    }
}
