using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Offers;

/// <summary>The question how the player likes the game.</summary>
[Collection(RunningGame.Name)]
public sealed class RateTests
{
    /// <summary>Ways to ask that the game does not use: stars that are chosen already, and an answer for who has none.</summary>
    [Fact]
    public void TheQuestionCanSuggestAnAnswerAndTakeNone()
    {
        using var shopper = Player.Rich();
        var popup = Player.Popup<RatePopup>();
        var (later, button) = (new SceneObject("later", popup.Object).Add<CanvasGroup>(), new SceneObject("no", popup.Object).Add<Button>());
        // There are only five stars.
        popup.With("startSelectedStar", 7).With("notRatedCanvasGroup", later).With("notRateButton", button).With("timeToShowNotRated", 3f);
        ScreensManager.Instance.ShowPopup<RatePopup>();
        Assert.Equal((true, 0), (popup.IsRated, later.Alpha));
        Assert.EndsWith("Heart", popup.Object.Find("mood")!.Get<Image>()!.Sprite!.Name, StringComparison.Ordinal);
        button.Click();
        shopper.Step(0.5);
        Assert.True(later.Alpha > 0);
        // What has begun to appear does not go on at the next question.
        popup.ClosePopup();
        shopper.Step(0.5);
        ScreensManager.Instance.ShowPopup<RatePopup>();
        shopper.Step(0.5);
        Assert.Equal(0, later.Alpha);
    }

    [Theory]
    [InlineData(0, "close", true)]
    [InlineData(4, "send", false)]
    [InlineData(4, "close", false)]
    public void ItComesWithANewStallAndComesBackOnlyToWhoDidNotAnswer(int stars, string button, bool comesBack)
    {
        using var shopper = Player.Rich();
        var answers = new List<string>();
        EventEar.Open((name, parameters) => { if (name == "rate_us") answers.Add($"{parameters["show_reason"]} {parameters["rate_result"]}"); });
        Player.WinAllBefore("meadow2");
        Assert.False(RateManager.Instance.CanShow);
        var played = StovanicSave.Instance.GetData<SessionManagerSaveData>()!;
        played.AllTime += 600;
        // Nobody is asked on the first visit.
        Assert.False(RateManager.Instance.CanShow);
        played.FirstTime -= TimeSpan.FromHours(3);
        shopper.Step(1);
        Assert.True(RateManager.Instance.CanShow);
        shopper.Buy("milk");
        shopper.Buy("eggs");
        // Nobody is asked soon after a new stall, nor who has a box to open or a gift to take.
        shopper.VisitAWindow();
        shopper.Step(180);
        shopper.VisitAWindow();
        foreach (var station in Player.Level.StationsController.Stations) station.BoxController.OpenAllBoxes();
        shopper.VisitAWindow();
        shopper.Step(1);
        Assert.False(ScreensManager.Instance.IsPopupShowed<RatePopup>());
        shopper.Press(new Vector2(540, 2));
        for (; Player.Level.QuestsController.CurrentQuest.Value is { State.Value: LevelQuestState.ReadyToCollect } reached; shopper.Step(0.1))
            reached.Collect(default);
        // Nor is somebody who plays on, with and without a window in between.
        for (var i = 0; i < 10; i++)
        {
            shopper.Press(new Vector2(540, 2), 5);
            if (i % 2 > 0) shopper.VisitAWindow();
            Assert.False(ScreensManager.Instance.IsPopupShowed<RatePopup>());
        }
        shopper.Step(9);
        var popup = Player.Popup<RatePopup>();
        Assert.True(popup.IsActive);
        if (stars > 0) shopper.Press(popup.Object.GetBelow<RateStarUiElement>()[stars - 1].Object);
        shopper.Press(popup.Object.Find(button)!);
        Assert.Equal((false, false), (popup.IsActive, RateManager.Instance.CanShow));
        Assert.Equal([$"first_show {stars}"], answers);
        // After the clock was set back, it rests for another day at most.
        foreach (var (hours, canShow) in new[] { (24, comesBack), (-72, false), (24, comesBack) })
        {
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(hours));
            Assert.Equal(canShow, RateManager.Instance.CanShow);
        }
    }
}
