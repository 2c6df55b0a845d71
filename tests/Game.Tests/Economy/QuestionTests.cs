/*
 * Drives the running game to check how a place's question is asked, answered and priced among its
 * upgrades. Each test enters a place with Player.At, then works through buttons and the
 * BoostersPopup or calls Upgrades.Purchase directly. Both ways meet in the shared Player.Level, so
 * what one buys can be read through the other: open answers, the goal's progress, the bargain on
 * offer and the rows of the popup. Popups are closed before a button of GameScreen is pressed
 * again, and Find and Weigh look an upgrade up by its id.
 */
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>What a place asks is answered among its upgrades.</summary>
[Collection(RunningGame.Name)]
public sealed class QuestionTests
{
    /// <summary>
    /// Asks Player.Level at each use, so it follows the place that the running test has entered.
    /// </summary>
    private static LevelBoostersController Upgrades => Player.Level.BoostersController;

    [Fact]
    public void OneAnswerIsChosenFirstAndTheOthersStayForSaleAtTheirPrice()
    {
        using var player = Player.At("meadow1evening");
        // So much money that no price in this test decides what can be bought.
        Player.Purse.SetResource(1e40, ResourceChangeInfo.EmptyCollect);
        Player.Station("corn").Upgrade(default);
        player.Step(2);
        ScreensManager.Instance.CloseAllPopups();
        player.Step(1);
        // The short wait matters: the answers are there already, but their promises are still
        // hidden, as the check below needs.
        player.Press("GameScreen", "upgrades", 0.1);
        var popup = Player.Popup<BoostersPopup>();
        Assert.Equal(["chair_milk_1", "chair_waffles_1", "chair_corn_1"], Read("answers").Select(static answer => answer.Id));
        Assert.Equal([false, false, false], Promises());
        // Taken before the choice, because the answers not chosen must still cost exactly this
        // afterwards.
        var price = Upgrades.BoosterInfos.First(static upgrade => upgrade.Id == "chair_milk_1").ResultPrice.Value;

        // Also who is quick and knows the answer is heard.
        Choose("chair_waffles_1");
        // After this wait the promises of the two answers left have appeared, so a choice was
        // possible before them.
        player.Step(2);
        Assert.Equal([("chair_milk_1", price), ("chair_corn_1", price)], Read("answers").Select(static answer => (answer.Id, answer.ResultPrice.Value)));
        Assert.Equal([true, true], Promises());
        Assert.Equal(Texts.Get("upgrades_question_answered"), popup.Object.Find("after")!.Get<TextUniversal>()!.Text);

        popup.ClosePopup();
        player.Step(1);
        player.Press("GameScreen", "upgrades");
        // Opened again, the popup asks the next question, and the two answers not chosen have
        // moved from "answers" to "rows". The variable popup is not fetched anew, so the test
        // relies on the same object being shown again.
        Assert.Equal(["waffles_income_2", "corn_income_2"], Read("answers").Select(static answer => answer.Id));
        var rows = Read("rows").ToList();
        Assert.Equal([price, price], rows.Where(static row => row.Id is "chair_milk_1" or "chair_corn_1").Select(static row => row.ResultPrice.Value));
        // OrderBy keeps the order of equal prices, so the two rows with the same price cannot
        // upset this comparison.
        Assert.Equal(rows.OrderBy(static row => row.ResultPrice.Value), rows);

        void Choose(string id) => player.Press(popup.Elements.First(answer => answer.Info!.Id == id).Object.Find("buy")!);
        // Reads the popup when the result is walked through, not when Read is called; hence the
        // ToList above, which holds one state for two checks.
        IEnumerable<LevelBoosterInfo> Read(string part) =>
            popup.Elements.Where(row => row.Object.Parent!.Name == part).Select(static row => row.Info!);
        IEnumerable<bool> Promises() =>
            popup.Elements.Where(static row => row.Object.Parent!.Name == "answers").Select(static row => row.Object.Find("gain")!.Active);
    }

    [Fact]
    public void TheWayOnRepeatsWhatIsAskedNowUntilAllIsAnswered()
    {
        using var player = Player.At("meadow2evening");
        foreach (var asked in new[] { "welcome_lakeside", "welcome_cook_or_milk" })
        {
            // The map is read before the purchase: buying the first of the next answers settles
            // this question and brings on the following one.
            Assert.Equal((true, Texts.Get(asked)), Read());
            Upgrades.Purchase(Upgrades.NextAnswers[0], ResourceChangeInfo.EmptyCollect);
        }
        Assert.False(Read().IsAsked);

        (bool IsAsked, string Words) Read()
        {
            // Goes through the map button each time so the card is filled anew. The values are
            // taken before the popups close, and the step afterwards lets the next press reach
            // GameScreen.
            player.Press("GameScreen", "map");
            var card = Player.Popup<TransferToLevelPopup>().Object.Find("question")!;
            var asked = (card.Active, card.Find("words")!.Get<TextUniversal>()!.Text);
            ScreensManager.Instance.CloseAllPopups();
            player.Step(1);
            return asked;
        }
    }

    [Fact]
    public void AnswersAboutStaffSayHowManyThereAreAndHowOftenWorkWaits()
    {
        using var player = Player.At("valley4thaw");
        Assert.Equal("now 1, work waits 40%", Weigh("carrier_shoes_1"));
        Upgrades.Purchase(Find("carrier_1"), ResourceChangeInfo.EmptyCollect);
        // Only the count is compared, as the share of waiting may change with a second carrier.
        Assert.StartsWith("now 2, ", Weigh("carrier_shoes_1"), StringComparison.Ordinal);
        // Kept from before the active time is added; the whole text, count and share, must come
        // out the same afterwards.
        var cooks = Weigh("cook_1");
        SuperEmployeeProfitService.Instance.AddActiveTime(300);
        // The star leaves again.
        Assert.Equal(cooks, Weigh("cook_1"));
    }

    /// <summary>Their stall opens on a higher level than the first.</summary>
    [Fact]
    public void AnAnswerAboutGuestsSaysWhatTheyWillPayAtFirst()
    {
        using var player = Player.At("shore2moon");
        // Kept from before the cocoa stall is raised, to show that the promise does not depend on
        // that stall's level.
        var promise = Weigh("quay_1");
        Player.Station("cocoa").Upgrade(default);
        Assert.Equal(promise, Weigh("quay_1"));
    }

    [Fact]
    public void NeitherALetterNorAGoalChoosesAnAnswer()
    {
        using var player = Player.At("shore1moon");
        // With the stalls built, no upgrade is held back by a missing one, so a bargain could be
        // any of them.
        foreach (var station in Player.Level.StationsController.Stations) station.Upgrade(default);
        Player.Purse.SetResource(0, ResourceChangeInfo.EmptyCollect);
        var goal = Player.Level.QuestsController.Quests.First(static goal => goal.Config.Impl is AnswerQuestionQuestImpl);
        // Takes one bargain after the other until none is offered. The loop ends only because
        // activating one replaces or clears the current value; the id is passed along to name a
        // wrong one.
        while (Upgrades.SpecialController.CurrentSpecialUpgrade.Value is { } bargain)
        {
            Assert.False(bargain.IsAnswer, bargain.Id);
            Upgrades.SpecialController.ActivateSpecial(ResourceChangeInfo.EmptyCollect);
        }
        // The bargains taken above leave the goal at 0; buying one open answer then counts as
        // exactly 1.
        Assert.Equal(0, goal.RealProgress.Value);
        Upgrades.Purchase(Upgrades.OpenAnswers[^1], ResourceChangeInfo.EmptyCollect);
        Assert.Equal(1, goal.RealProgress.Value);
    }

    /// <summary>
    /// What a stall alone makes good cannot be bought before it, and neither the mark nor a bargain speaks of it. Meanwhile no letter
    /// pays a dearer one.
    /// </summary>
    [Fact]
    public void AnUpgradeWaitsForItsStall()
    {
        using var player = Player.At("meadow1");
        var upgrade = Upgrades.BoosterInfos.First(static upgrade => upgrade.Id == "corn_income_1");
        // The dearest upgrade that waits for no stall. With the others bought below, just this one
        // and the waiting one are left.
        var (corn, dearer) = (Player.Station("corn"), Upgrades.BoosterInfos.Where(static upgrade => upgrade.MissingStation.Value is null)
            .MaxBy(static upgrade => upgrade.ResultPrice.Value)!);
        Player.Purse.SetResource(0, ResourceChangeInfo.EmptyCollect);
        foreach (var other in Upgrades.BoosterInfos.Where(other => other != upgrade && other != dearer))
            Upgrades.Purchase(other, ResourceChangeInfo.EmptyCollect);
        // Next passes over the waiting upgrade and names the dearer one, while no bargain is
        // offered for either.
        Assert.Equal((corn, dearer, null), (upgrade.MissingStation.Value, Upgrades.Next, Upgrades.SpecialController.CurrentSpecialUpgrade.Value));
        player.Press("GameScreen", "upgrades");
        var row = Player.Popup<BoostersPopup>().Elements.First(row => row.Info == upgrade).Object;
        Assert.Equal((false, true), (row.Find("buy")!.ActiveInHierarchy, row.Find("first")!.ActiveInHierarchy));
        corn.Upgrade(default);
        // The row was fetched before the stall was raised, so this also shows that an open popup
        // follows the change.
        Assert.Equal((null, upgrade, true), (upgrade.MissingStation.Value, Upgrades.Next, row.Find("buy")!.ActiveInHierarchy));
    }

    [Fact]
    public void ACookForOneStallWaitsForIt()
    {
        using var player = Player.At("meadow4evening");
        Player.Station("corn").Upgrade(default);
        // Evaluated in the check below. With corn raised, the eggs cook is the only next answer
        // still lacking its stall.
        var waiting = Upgrades.NextAnswers.Where(static answer => answer.MissingStation.Value is not null);
        Assert.Equal(["cook_eggs_1"], waiting.Select(static answer => answer.Id));
    }

    private static LevelBoosterInfo Find(string id) => Upgrades.BoosterInfos.First(upgrade => upgrade.Id == id);

    /// <summary>
    /// Worked out anew from the level as it is now, so two calls around a change can be compared.
    /// </summary>
    private static string Weigh(string id) => Find(id).Config.UpgradeImpl.FindWeight(Player.Level, Find(id).ImplData);
}
