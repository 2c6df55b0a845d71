/*
 * Checks when features open, in what order, and what the player is told about it.
 * FeatureDoorsManager works through the doors listed in FeatureDoorsConfig, so most tests put
 * their own list there and let time run. Their doors hang on a Wish, a condition that a test
 * switches by hand. Other tests load real doors from the content and read the words on closed
 * buttons, in the shop and in the news, or build stalls until a door can open.
 */
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class DoorTests
{
    [Fact]
    public void FeaturesOpenOneAfterTheOtherAndStayOpen()
    {
        using var game = new StartedGame();
        var (shop, barn) = (new Wish(), new Wish());
        List<FeatureDoor> all = [Door("shop", shop), Door("barn", barn)];
        GameConfigsProvider.Instance.GetConfig<FeatureDoorsConfig>()!.With("doors", all);
        var doors = FeatureDoorsManager.Instance;
        List<string> opened = [];
        doors.OnOpened += door => opened.Add(door.Name);
        game.Host.Step(15);
        // While its wish does not hold, the first door stays next, however often the manager
        // looks.
        Assert.Equal(all[0], doors.Next);

        (shop.Holds, barn.Holds) = (true, true);
        // Both wishes came true at the same moment, and still the doors have to open in the order
        // of the list, within these steps.
        game.Host.Step(25);
        // The wish is withdrawn before the checks: DoorOpenCondition still succeeds, so an open
        // door does not depend on its conditions any longer.
        shop.Holds = false;
        Assert.Equal(["shop", "barn"], opened);
        Assert.Null(doors.Next);
        Assert.True(CommonConditionsUtils.IsConditionsSuccess([new DoorOpenCondition().With("door", all[0])]));
    }

    /// <summary>A feature leaves its predecessor time unless the player has come as far as the next one already.</summary>
    [Theory]
    [InlineData(false, 50, false)]
    [InlineData(false, 70, true)]
    [InlineData(true, 5, true)]
    public void AFeatureLeavesTimeToTheOneBefore(bool isNextDue, int seconds, bool isOpen)
    {
        using var game = new StartedGame();
        var (now, later) = (new Wish { Holds = true }, new Wish { Holds = isNextDue });
        // Barn and animals share one wish and are due from the start, so nothing but the rest of
        // 60 seconds holds the animals back: closed after 50 seconds, open after 70. If the
        // missions are due as well, the rest is skipped and the animals are open after 5.
        List<FeatureDoor> all = [Door("barn", now), Door("animals", now).With("rest", 60f), Door("missions", later).With("rest", 60f)];
        GameConfigsProvider.Instance.GetConfig<FeatureDoorsConfig>()!.With("doors", all);
        // Ten steps of the host make one second.
        game.Host.Step(10 * seconds);
        Assert.Equal((true, isOpen), (FeatureDoorsManager.Instance.IsOpen(all[0]), FeatureDoorsManager.Instance.IsOpen(all[1])));
    }

    /// <summary>No lesson tells of the market.</summary>
    [Fact]
    public void WhatOpenedBehindAWindowIsToldAfterARestart()
    {
        var disk = new MemoryDisk();
        using (var reader = new StartedGame(disk: disk))
        {
            // The settings stay open while the market opens, so the news has to wait; the first
            // run then ends without having told it.
            reader.Press("GameScreen", "settings");
            var market = Content.Load<FeatureDoor>("Levels/Doors/Market")!.With("conditions", new List<CommonConditionBase> { new Wish { Holds = true } });
            GameConfigsProvider.Instance.GetConfig<FeatureDoorsConfig>()!.With("doors", new List<FeatureDoor> { market });
            reader.Step(5);
            Assert.True(FeatureDoorsManager.Instance.IsOpen(market));
            reader.Host.Host.Application.Quit();
        }
        // The second run starts from what the first left on the disk, which has to include the
        // news not yet told.
        using var game = new StartedGame(disk: disk.Restart());
        var news = LocalGameManager.Instance.CurrentScreen!.Object.Find("opened")!;
        game.StepUntil(() => news.Get<NewsPlate>()!.IsTelling.Value, "Nobody tells what has opened.", 20);
        Assert.Equal(Texts.Get("news_market"), news.GetBelow<Text>().Single().Value);
    }

    [Fact]
    public void AClosedButtonSaysWhereItOpensOrThatItIsAboutTo()
    {
        using var shopper = Player.Rich();
        var closed = Enumerable.Single(
            ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.GetBelow<ClosedButton>(), static button => button.Object.Name == "closed");
        var door = FeatureDoorsManager.Instance.Next!;
        closed.SimulateThisClick();
        Assert.Equal("Opens once 2 stalls sell", closed.Words);
        // Without conditions nothing is left to wait for, so the button turns from what is missing
        // to an announcement.
        door.With("conditions", new List<CommonConditionBase>());
        closed.SimulateThisClick();
        Assert.Equal("opens_soon", closed.Words);

        // The shop has room for the words beside the chest room.
        var room = Content.Load<FeatureDoor>("Levels/Doors/ChestRoom")!;
        GameConfigsProvider.Instance.GetConfig<FeatureDoorsConfig>()!.With("doors", new List<FeatureDoor> { room });
        Assert.Equal("Opens soon after the third stall in the village square", ReadDoor());
        room.With("conditions", new List<CommonConditionBase>());
        Assert.Equal("Opens soon", ReadDoor());

        // Opens the shop anew for each reading, so the words fit the door's present conditions.
        // Closing it and waiting a second leaves no old popup for the next call to find.
        string ReadDoor()
        {
            LocalGameManager.Instance.ShowShop();
            var shop = Player.Popup<ShopScreen>();
            var words = shop.Object.Find("closedRoom")!.Find("where")!.Get<TextUniversal>()!.Text;
            shop.ClosePopup();
            shopper.Step(1);
            return words;
        }
    }

    /// <summary>Features wait for what the words on their buttons say. Where those only count stalls, any do.</summary>
    [Theory]
    [InlineData("DoubleIncome", "meadow1", 2)]
    [InlineData("Shop", "meadow1", 3)]
    [InlineData("Calendar", "meadow2", 3)]
    [InlineData("Race", "meadow4", 3)]
    [InlineData("ChestRoom", "meadow4", 3)]
    [InlineData("Race", "meadow4", 3, true)]
    [InlineData("VillageStage", "shore1", 3, true)]
    public void SomeFeaturesWaitForAStall(string name, string place, int stalls, bool dearestFirst = false)
    {
        using var player = new Player();
        Player.WinAllBefore(place);
        player.GoTo(place);
        var door = Content.Load<FeatureDoor>("Levels/Doors/" + name)!;
        var built = 0;
        // Building from the cheapest stall up is the usual order. The reverse order shows that a
        // door counts stalls and does not wait for a particular one.
        var stations = Player.Level.StationsController.Stations.OrderBy(static station => station.BuildPrice).ToList();
        if (dearestFirst) stations.Reverse();
        foreach (var station in stations)
        {
            // Asked before each stall is built: with stalls at 3 the door must be closed at 0, 1
            // and 2 and can open from 3 on. The check after the loop covers the last stall.
            Assert.Equal(built >= stalls, door.CanOpen);
            station.Upgrade(new StationUpgradeInfo());
            player.Step(1);
            // A stall is built by its first upgrade and then unpacked; the door is asked again
            // after both have had time to take effect.
            station.BoxController.OpenAllBoxes();
            player.Step(2);
            built++;
        }
        Assert.True(door.CanOpen);
    }

    private static FeatureDoor Door(string name, Wish wish) => new FeatureDoor { Name = name }.With("conditions", new List<CommonConditionBase> { wish });

    /// <summary>
    /// A condition whose answer is set by hand. Changing Holds tells nobody and there is no
    /// controller, so whoever depends on it has to ask again.
    /// </summary>
    private sealed class Wish : OneCommonConditionBase
    {
        public bool Holds { get; set; }

        public override IConditionController? ConditionController => null;

        protected override bool IsSuccessImpl => Holds;
    }
}
