/*
 * Checks that a bought upgrade reports what it has brought: at once for dearer goods, and later,
 * in a notice, for faster work. The tests enter a place and let it sell for a while with Run, so
 * that there are sales to measure by. Then they buy an upgrade and read its Gain or the notices
 * shown, or measure what Sales.Refresh allocates.
 */
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>The player learns what an upgrade has brought.</summary>
[Collection(RunningGame.Name)]
public sealed class SalesTests
{
    /// <summary>Twice as much for what nearly all money comes from is twice the income; for anything else it is nothing.</summary>
    [Fact]
    public void WhatMakesGoodsDearerIsToldAtOnce()
    {
        using var player = Player.At("meadow2evening");
        Run(player, 120);
        // Makes bread outweigh the rest by far, so doubling it doubles the income, a gain of 1,
        // while corn rounds to 0.
        Player.Station("bread").IncomeMultiplier.Value = 1e9f;
        Assert.Equal((1, 0), (Math.Round(Buy("bread_income_1"), 3), Math.Round(Buy("corn_income_1"), 3)));

        static double Buy(string id)
        {
            var upgrade = Player.Level.BoostersController.BoosterInfos.First(upgrade => upgrade.Id == id);
            Player.Level.BoostersController.Purchase(upgrade, ResourceChangeInfo.EmptyCollect);
            // Read with no step in between, so the gain has to be known as soon as the purchase is
            // done.
            return upgrade.Gain!.Value;
        }
    }

    /// <summary>Cooking takes long by the fire: nobody keeps up with the guests.</summary>
    [Theory]
    [InlineData(0.2f, "guests pay about")]
    [InlineData(0.99f, "guests pay hardly more")]
    public void WhatMakesPeopleFasterIsToldWhenItIsKnown(float time, string words)
    {
        using var player = Player.At("shore1moon");
        Run(player, 120);
        var upgrade = Player.Level.BoostersController.BoosterInfos.First(static upgrade => upgrade.Id == "embers_1");
        ((ReduceStationCookingTimeUpgradeData)upgrade.ImplData).Value = time;
        Player.Level.BoostersController.Purchase(upgrade, ResourceChangeInfo.EmptyCollect);
        var told = "";
        // Waits up to 200 seconds, one at a time, and collects the notices, since it is not known
        // when the right one comes.
        for (var i = 0; i < 200 && !told.Contains(words, StringComparison.Ordinal); i++)
        {
            Run(player, 1);
            if (ToastManager.IsNoticeShown) told += string.Join(' ', Player.Popup<ToastPopup>().Object.GetBelow<Text>().Select(static text => text.Value));
        }
        Assert.Contains(words, told, StringComparison.Ordinal);
    }

    [Fact]
    public void NothingIsMadeInAFrameInWhichThereIsNothingToTell()
    {
        using var player = Player.At("meadow2");
        Run(player, 160);
        // Refresh runs in every frame, so memory taken here would add up; the sales before it are
        // already under way.
        Assert.Equal(0, Memory.AllocatedBy(static () => Player.Level.Sales.Refresh(0.01f)));
    }

    /// <summary>No parcel keeps anybody from working.</summary>
    private static void Run(Player player, int seconds)
    {
        // Goes in steps of five, with the boxes opened before each, so one that arrives meanwhile
        // waits for at most one step. 12 seconds become 5, 5 and 2.
        for (; seconds > 0; seconds -= 5)
        {
            foreach (var station in Player.Level.StationsController.Stations) station.BoxController.OpenAllBoxes();
            foreach (var staff in Player.Level.Employees) staff.BoxController.OpenAllBoxes();
            player.Step(Math.Min(seconds, 5));
        }
    }
}
