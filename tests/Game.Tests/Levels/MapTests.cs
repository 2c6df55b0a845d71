/*
 * Checks the map of a place, the window for travelling on and the transfer data behind both. Most
 * tests open the travel window through LocationTransferManager, step the game so that it appears,
 * press something and read the visible text or parts. Windows and money are shared by the running
 * game, so tests close popups or set the balance before the next reading. Describe turns a map
 * element into the names of its active parts, and OpenAndRead returns the one line that tells what
 * is missing.
 */
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class MapTests
{
    [Fact]
    public void EveryWayLeadsToTheNextLevelAndTheLastOneBackToTheEvening()
    {
        using var game = new StartedGame();
        var provider = LevelsManager.Instance.Provider;
        var locations = provider.Config.LocationInfos;
        foreach (var location in locations)
            foreach (var level in location.LevelInfos)
            {
                (provider.Save.CurrentLocationIndex, provider.Save.CurrentLocationLevelIndex) = (location.Index, level.Index);
                // The indices were written straight into the save, so the provider has to work out
                // its current level again before the transfer is asked for.
                provider.RefreshLevelInfo();
                var way = LocationTransferManager.GetTransferInfo();
                var isLast = level == location.LevelInfos[^1];
                // Within a place the way stays there. From its last level it goes to the following
                // place, and from the last level of the last place to locations[3], so the places
                // before that are not visited again.
                var nextLocation = isLast ? location == locations[^1] ? locations[3] : locations[location.Index + 1] : location;
                Assert.Equal((level, nextLocation), (way.CurrentLevelInfo, way.NextLocationInfo));
                // A new place begins with its level 0; otherwise the index goes up by one.
                Assert.Equal(nextLocation.LevelInfos[isLast ? 0 : level.Index + 1], way.NextLevelInfo);
                Assert.Equal(isLast ? LocationChangeType.NextLocation : LocationChangeType.NextLevel, way.ChangeType);
            }
    }

    [Fact]
    public void TheMapShowsWhatIsDoneWhereThePlayerIsAndWhatIsClosed()
    {
        // The player stands in the second level. One level is therefore done, one is current, and
        // count - 2 are closed.
        using var player = new Player(place: "meadow2");
        var count = Player.Level.LocationInfo!.LevelInfos.Count;
        // The map is opened a second time, since everything on it comes from the first.
        for (var i = 0; i < 2; i++)
        {
            var map = ScreensManager.Instance.ShowPopup<DefaultLocationMapPopup>(new LocationMapPopupShowInfo { TransferInfo = LocationTransferManager.GetTransferInfo() })!;
            player.Step(1);
            var levels = map.Object.GetBelow<LocationMapUiElement>().OrderBy(static level => level.Index);
            Assert.Equal(["face stars", "ring face", .. Enumerable.Repeat("closed", count - 2)], levels.Select(Describe));
            // Roads lie between neighbouring levels, which makes one fewer than there are levels.
            Assert.Equal(count - 1, map.Object.GetBelow<MapRoad>().Count);
            map.ClosePopup();
            player.Step(1);
        }
    }

    [Fact]
    public void TheBackKeyLeadsFromTheMapToTheWindowThatOpenedIt()
    {
        using var player = new Player();
        LocationTransferManager.OpenWindow();
        player.Step(1);
        player.Press(nameof(TransferToLevelPopup), "map");
        player.Step(1);
        player.PressBack();
        // Single also makes sure that the map itself has gone and not merely been covered.
        Assert.IsType<TransferToLevelPopup>(Assert.Single(ScreensManager.Instance.ShowedPopups));
    }

    [Fact]
    public void APlaceOnTheMapSaysWhyOneCannotGoThereAndLeadsOnOnceOneCan()
    {
        using var player = new Player();
        // The calls run from left to right, before anything is finished: the level after next, the
        // next one, and the one where the player is. Each gives its own words.
        Assert.Equal(("Further down the road. The next stop: The duck pond", $"First finish every stall where you are: 0 of {Player.Level.StationsController.Stations.Count} are done", "The café at the gate"), (Press(2), Press(1), Press(0)));
        player.FinishLevel();
        // The returned words do not matter now. With the level finished, the click leads to the
        // travel window, and the map has to be closed.
        Press(1);
        Assert.Equal((true, false), (ScreensManager.Instance.IsPopupShowed<TransferToLevelPopup>(), ScreensManager.Instance.IsPopupShowed<DefaultLocationMapPopup>()));

        // On the way nobody is asked to set out once more.
        player.Press(nameof(TransferToLevelPopup), "pay");
        player.Step(1.5);
        var way = ScreensManager.Instance.GetScreen<GoNextLevelMapPopup>()!;
        Assert.Equal("face stars", Describe(way.Object.GetBelow<LocationMapUiElement>().Single(static level => level.IsCurrent)));
        // The same click on the map shown during the journey must not open the travel window
        // again.
        Click(way, 1);
        player.Step(1);
        Assert.Equal((false, true), (ScreensManager.Instance.IsPopupShowed<TransferToLevelPopup>(), ScreensManager.Instance.IsPopupShowed<GoNextLevelMapPopup>()));

        // Goes from the travel window to the map, clicks the given place and returns the text of
        // the bubble, or an empty string if none came up.
        string Press(int place)
        {
            LocationTransferManager.OpenWindow();
            player.Step(1);
            player.Press(nameof(TransferToLevelPopup), "map");
            player.Step(2);
            Click(ScreensManager.Instance.GetScreen<DefaultLocationMapPopup>()!, place);
            player.Step(1);
            var words = player.Host.Host.Scenes.FindAll<UniversalInfoBubble>().FirstOrDefault()?.Object.GetBelow<TextUniversal>().First().Text ?? "";
            // A travel window that the click has opened stays, because the caller checks for it.
            // Otherwise the map is cleared away for the next call.
            if (!ScreensManager.Instance.IsPopupShowed<TransferToLevelPopup>()) ScreensManager.Instance.CloseAllPopups();
            // The next call reads the first bubble it finds, so this one needs time to go.
            player.Step(5);
            return words;
        }

        // The place with index 0 is clicked on its face, the later ones on their closed sign,
        // since those are the parts that show there.
        void Click(PopupBase map, int place) =>
            player.Hand.Click(map.Object.GetBelow<LocationMapUiElement>().Single(level => level.Index == place).Object.Find(place == 0 ? "face" : "closed")!);
    }

    /// <summary>Wide windows have room for the map beside the way on.</summary>
    [Fact]
    public void TheMapInTheWindowOfTheWayOnAnswersAsWell()
    {
        using var player = new Player();
        // The window has to be wide before the travel window opens, or there is no map in it to
        // press.
        player.Host.Host.Screen.Fit(new Vector2(1920, 1080));
        player.Press(Open(), 1);
        Assert.StartsWith("First finish every stall", Read(), StringComparison.Ordinal);
        ScreensManager.Instance.CloseAllPopups();
        player.FinishLevel();
        var next = Open();
        // The lock belongs to the unfinished level and goes once the level is done.
        Assert.False(next.Find("lock")!.Active);
        player.Press(next, 1);
        Assert.Equal("Everything is done here. The road is open.", Read());
        ScreensManager.Instance.CloseAllPopups();
        // With the level done but no money left, the third answer is about saving.
        LevelCurrencyHandler.Instance.SetResource(0, default);
        player.Press(Open(), 1);
        Assert.StartsWith("All done here. Save", Read(), StringComparison.Ordinal);

        // Single fails if the bubble of an earlier press is still there, so callers close the
        // popups between two readings.
        string Read() => player.Host.Host.Scenes.FindAll<UniversalInfoBubble>().Single().Object.GetBelow<TextUniversal>().First().Text;

        SceneObject Open()
        {
            LocationTransferManager.OpenWindow();
            player.Step(1);
            return ScreensManager.Instance.GetScreen<TransferToLevelPopup>()!.Object.GetBelow<LocationMapUiElement>().Single(static level => level.Index == 1).Object.Find("closed")!;
        }
    }

    [Fact]
    public void ThePlayerIsToldWhatIsMissing()
    {
        using var player = new Player();
        const string price = "<sprite=\"Art/Currencies/Coin\"> 60M";
        Assert.Equal($"Raise every stall to level 25. The way then costs {price}.", OpenAndRead(player));
        // The first stall is left out on purpose, so that exactly one is missing and the text has
        // to name it.
        foreach (var station in Player.Level.StationsController.Stations.Skip(1))
            while (!station.IsMax.Value) station.Upgrade(default);
        Assert.Equal($"Milk stall: the last one to raise to level 25. The way then costs {price}.", OpenAndRead(player));
        player.FinishLevel();
        Assert.StartsWith("The road is open.", OpenAndRead(player), StringComparison.Ordinal);
        // Finishing the level left enough money for the way. Taking it away separates "done" from
        // "done and can pay".
        LevelCurrencyHandler.Instance.SetResource(0, ResourceChangeInfo.EmptyCollect);
        Assert.Equal($"All done here. Save {price} for the way, then off you go.", OpenAndRead(player));
    }

    [Fact]
    public void TheBarInTheTravelWindowSaysWhatItShows()
    {
        // Each stall is raised until it has half its highest level. The fill of the bar and its
        // label have to tell the same share.
        using var player = new Player();
        foreach (var station in Player.Level.StationsController.Stations)
            while (station.CurrentLevel.Value < station.MaxLevel / 2) station.Upgrade(default);
        LocationTransferManager.OpenWindow();
        player.Step(1);
        var bar = ScreensManager.Instance.GetScreen<TransferToLevelPopup>()!.Object.Find("stalls")!;
        Assert.Equal((0.5f, "Stalls: 50% done"), (bar.Find("fill")!.Get<Image>()!.Amount, bar.Find("label")!.Get<TextUniversal>()!.Text));
    }

    [Fact]
    public void APlaceOnTheWayGoesByItsLengthNotByItsCurves()
    {
        // The two curves are 100 and 400 long, 500 together. Half the way is therefore at 250;
        // going by curves, it would be at 100, where the second one begins.
        var way = new Spline(Straight(0, 100), Straight(100, 500));
        Assert.Equal([0, 50, 250, 500], ((float[])[0, 0.1f, 0.5f, 1]).Select(share => MathF.Round(way.PointAt(share).X)));

        // The inner points lie on the ends, which makes each curve a straight line along X, so
        // that X equals the distance covered.
        static SplineCurve Straight(float from, float to) => new(new(from, 0), new(from, 0), new(to, 0), new(to, 0));
    }

    /// <summary>
    /// The parts come in the order of this array, whatever their order in the scene, so the
    /// expected strings have to keep to it: "ring face", never "face ring".
    /// </summary>
    private static string Describe(LocationMapUiElement level) =>
        string.Join(' ', ((string[])["ring", "face", "closed", "stars"]).Where(part => level.Object.Find(part)!.Active));

    private static string OpenAndRead(Player player)
    {
        LocationTransferManager.OpenWindow();
        player.Step(1);
        var popup = ScreensManager.Instance.GetScreen<TransferToLevelPopup>()!;
        // Exactly one of the two lines may be active; Single throws if both or neither are. The
        // text is read before the popup closes.
        var text = ((string[])["missing", "done"]).Select(name => popup.Object.Find(name)!).Single(static line => line.Active).Get<TextUniversal>()!.Text;
        popup.ClosePopup();
        player.Step(1);
        return text;
    }
}
