using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Game.Tests.Economy;
using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Offers;

/// <summary>The shop as the player uses it: by pressing.</summary>
[Collection(RunningGame.Name)]
public sealed class ShopTests
{
    private static SceneObject MainScreen => ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object;

    private static SceneObject Shop => Shopper.Popup<ShopScreen>().Object;

    private static double Tickets => AdSkipHandler.Instance.Balance;

    [Fact]
    public void WhatGemsHaveBoughtIsThereAtOnceAndAfterTheNextStart()
    {
        var disk = new MemoryDisk();
        using (var shopper = new Shopper(disk))
        {
            OpenShop(shopper, gems: 65);
            var coins = Shopper.Purse.Balance;
            shopper.Press(Shop.Find("exchange")!.Find("buy")!);
            Assert.True(Shopper.Purse.Balance > coins);
            shopper.Press(Find("five_skip_tickets"));
            shopper.Press(Shop.Find("small")!.Find("buy")!);
            // Not enough for another one: nothing is taken and nothing given.
            shopper.Press(Find("five_skip_tickets"));
            Assert.Equal((15, 5), (PremiumMoneyHandler.Instance.Balance, Tickets));
            Assert.Equal(2, ProfitService.Instance.IncomeBooster.Value);
            shopper.Press(Shop.Find("close")!);
            Assert.Equal(0, ScreensManager.Instance.ShowedPopupsCount);
            shopper.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        Assert.Equal((15, 5, 2), (PremiumMoneyHandler.Instance.Balance, Tickets, ProfitService.Instance.IncomeBooster.Value));
        Assert.True(MainScreen.Find("shop")!.ActiveInHierarchy);
    }

    [Fact]
    public void ItOpensWhenAllStallsStand()
    {
        using var shopper = new Shopper();
        shopper.Buy("milk");
        shopper.Buy("eggs");
        shopper.Step(2);
        Assert.False(MainScreen.Find("shop")!.ActiveInHierarchy);
        shopper.Buy("corn");
        Shopper.Level.StationsController.Stations[2].BoxController.OpenAllBoxes();
        shopper.Step(2);
        Assert.True(MainScreen.Find("shop")!.ActiveInHierarchy);
    }

    private static void OpenShop(Shopper shopper, double gems)
    {
        FeatureDoorsManager.Instance.Open(Content.Load<FeatureDoor>("Levels/Doors/Shop")!);
        shopper.Buy("milk");
        PremiumMoneyHandler.Instance.SetResource(gems, ResourceChangeInfo.EmptyCollect);
        shopper.Step(1);
        shopper.Press(MainScreen.Find("shop")!);
        shopper.Press(Shop.Find("coinsTab")!);
    }

    private static SceneObject Find(string id) => Shop.GetBelow<ShopUiElement>().Single(element => element.Id == id).Object.Find("buy")!;
}
