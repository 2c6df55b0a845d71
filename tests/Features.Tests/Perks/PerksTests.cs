/*
 * Learns and practises talents through their windows and checks gems, levels, saving and the
 * layout of narrow and wide screens. Open unlocks the feature, sets the gems to an exact number
 * and presses its way to the window; Pay then chooses a talent and presses its spend button as
 * often as asked. The first payment learns a talent and the later ones practise it, so a talent
 * paid for three times stands at level 2. Expected gems follow from the number given to Open,
 * which therefore has to come before Pay.
 */
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Perks;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Perks;

/// <summary>Robin's talents as the player uses them: by pressing.</summary>
[Collection(RunningGame.Name)]
public sealed class PerksTests
{
    private static PerksManager Talents => PerksManager.Instance;

    [Fact]
    public void WhatRobinHasLearnedHelpsAtOnceAndAfterTheNextStart()
    {
        var disk = new MemoryDisk();
        float income;
        using (var shopper = Player.Rich(disk))
        {
            Open(shopper, gems: 57);
            // Learning this talent is free and the two levels cost 48 gems together: 57 - 48 = 9.
            Pay(shopper, "green_fingers", times: 3);
            income = ProfitService.Instance.IncomeProfit.Value;
            Assert.Equal((true, 9), (income > 1, PremiumMoneyHandler.Instance.Balance));
            // There is not enough to learn another talent: nothing is taken and nothing learned.
            Pay(shopper, "quick_hands", times: 1);
            Assert.Equal((9, 1, false), (PremiumMoneyHandler.Instance.Balance, Talents.OwnedCount.Value, Talents.HasNotificator.Value));
            shopper.Press(Player.Popup<PerksPopup>().Object.Find("close")!);
            // No window is left: what gems are good for is only told in passing.
            Assert.Equal(0, ScreensManager.Instance.NestingIndex.Value);
            shopper.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        // The income is compared with the exact value from before the restart, so the talent must
        // count again without anybody opening its window.
        Assert.Equal((income, 1, 2), (ProfitService.Instance.IncomeProfit.Value, Talents.OwnedCount.Value, Talents.Perks[0].CurrentLevel.Value));
    }

    [Fact]
    public void NothingIsPaidBeyondTheHighestLevel()
    {
        using var shopper = Player.Rich();
        Open(shopper, gems: 1000);
        // One press learns the talent and five bring it to its highest level for 270 gems in all.
        // The four presses left over must cost nothing: 1000 - 270 = 730.
        Pay(shopper, "green_fingers", times: 10);
        var talent = Talents.Perks[0];
        Assert.Equal((5, true, 730), (talent.CurrentLevel.Value, talent.IsMax.Value, PremiumMoneyHandler.Instance.Balance));
        Assert.False(Player.Popup<PerkEntityPopup>().Visual!.SpendButton.Object.ActiveInHierarchy);
    }

    [Fact]
    public void ImpatientPressesLearnATalentAndDoNotPractiseIt()
    {
        using var shopper = Player.Rich();
        Open(shopper, gems: 1000);
        // Zero times chooses the talent and opens its window without paying.
        Pay(shopper, "quick_hands", times: 0);
        var place = Hand.MiddleOf(Player.Popup<PerkEntityPopup>().Visual!.SpendButton.Object);
        shopper.Press(place, 1);
        // The place was measured before the purchase, and the button there may offer practice by
        // now. These clicks follow each other without a step and must not be taken for it: only
        // the 20 gems for learning are gone.
        for (var i = 0; i < 3; i++) shopper.Hand.Click(place);
        Assert.Equal((1, 980), (Talents.OwnedCount.Value, PremiumMoneyHandler.Instance.Balance));
        // The learned talent is still the one that is looked at, also in its new place.
        Assert.Equal(["quick_hands"], Player.Popup<PerksPopup>().UIElements
            .Where(static element => element.Object.Find("chosen")!.ActiveInHierarchy).Select(static element => element.Entity.Id));
    }

    [Fact]
    public void EachStepOfPracticeIsFelt()
    {
        using var game = new StartedGame();
        foreach (var talent in Talents.Perks.Select(static perk => perk.Config))
        {
            // The levels run from 0 to the end of the price curve, both included: an end at 5
            // gives six values and five differences.
            var steps = Enumerable.Range(0, (int)talent.UpgradePrice.End + 1).Select(level => talent.ValueCurve.Evaluate(level)).ToList();
            // A growth of 0.03 passes even if float arithmetic makes it slightly smaller. The
            // message lists the whole row of values, so that a flat step can be found.
            Assert.All(steps.Zip(steps.Skip(1)), step => Assert.True(step.Second - step.First > 0.0295f, $"{talent.Id}: {string.Join(" ", steps)}"));
        }
    }

    /// <summary>In a wide window the free talent lies open from the start.</summary>
    [Theory]
    [InlineData(540, 960, 3)]
    [InlineData(1280, 720, 2)]
    public void TheHandLeadsToTheFirstOne(int width, int height, int steps)
    {
        using var player = new Player();
        // The window is given its shape before the lesson, because the shape decides how many
        // presses lead to the talent: three when it must be chosen first, two when it already lies
        // open.
        player.Host.Host.Screen.Fit(new Vector2(width, height));
        Player.WinAllBefore("shore3");
        player.Learn("FirstTalent", place: "meadow3", steps);
        Assert.Equal((1, null), (Talents.OwnedCount.Value, Newcomer.Hint));
    }

    /// <summary>All talents lie open, each in its place whether it is learned or not, and one large beside them.</summary>
    [Fact]
    public void AWideWindowShowsTheNextOneBesideAllOthers()
    {
        using var shopper = Player.Rich();
        shopper.Host.Host.Screen.Fit(new Vector2(1280, 720));
        // Bought in code, and before Open sets the gems, so these three do not change the sum.
        // With light_feet the count becomes four.
        foreach (var talent in Talents.Perks.Take(3)) talent.Buy();
        Open(shopper, gems: 1000);
        var order = string.Join(" ", Talents.Perks.Select(static talent => talent.Id));
        Assert.Equal(("green_fingers", order), (Player.Popup<PerkEntityPopup>().PerkEntity!.Id, FindOrder()));
        Pay(shopper, "light_feet", times: 1);
        Assert.Equal((4, order), (Talents.OwnedCount.Value, FindOrder()));
        // The window of the talents stays open while it changes its shape, there and back.
        foreach (var (width, isOneGroup) in ((int, bool)[])[(400, false), (1280, true)])
        {
            // In the narrow shape the talents are split among several parents, so FindOrder
            // returns only a part and differs from the full order. The chosen talent has to
            // survive both changes.
            shopper.Host.Host.Screen.Fit(new Vector2(width, 720));
            shopper.Step(1);
            Assert.Equal(("light_feet", isOneGroup), (Player.Popup<PerkEntityPopup>().PerkEntity!.Id, FindOrder() == order));
        }
        // The talent has been learned above, so this payment is practice and raises it from level
        // 0 to 1.
        Pay(shopper, "light_feet", times: 1);
        Assert.Equal(1, Talents.Perks[4].CurrentLevel.Value);
        Player.Popup<PerkEntityPopup>().CloseInteract();
        shopper.Step(1);
        Assert.False(ScreensManager.Instance.IsPopupShowed<PerksPopup>());

        // Takes the parent of the first element and reads only its children, in the order in which
        // they lie. The result equals the list of all talents only if they share that one parent.
        static string FindOrder() => string.Join(" ", Player.Popup<PerksPopup>().UIElements
            .GroupBy(static element => element.Object.Parent).First()
            .OrderBy(static element => element.Object.SiblingIndex).Select(static element => element.Entity.Id));
    }

    /// <summary>
    /// The gems are set after the feature is opened and before any press, so that the tests can
    /// count from a known number.
    /// </summary>
    private static void Open(Player shopper, double gems)
    {
        Doors.Open("Talents");
        PremiumMoneyHandler.Instance.SetResource(gems, ResourceChangeInfo.EmptyCollect);
        shopper.Step(1);
        foreach (var button in (string[])["opener", "talents"]) shopper.Press("GameScreen", button);
    }

    /// <summary>
    /// The button's current state is looked up anew for each payment, since it may change from
    /// learning to practice or to the highest level between two presses.
    /// </summary>
    private static void Pay(Player shopper, string id, int times)
    {
        shopper.Press(Player.Popup<PerksPopup>().UIElements.Single(element => element.Entity.Id == id).Object);
        for (; times > 0; times--) shopper.Pay(Player.Popup<PerkEntityPopup>().Visual!.SpendButton.CurrentState!.Object);
    }
}
