/*
 * Drives the debug menu as a tester would, by scrolling, clicking and typing, and then reads the
 * game's managers to see what came of it. Most tests start a game that asks for the menu and wrap
 * its host in OpenMenu, which opens the menu and finds rows by their label. Games are disposed at
 * the end of each test, while the managers are reached through static instances, so a menu or
 * level kept from before a restart or a level change is out of date.
 */
using System.Globalization;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.DebugMenu;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Skins;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.DebugMenu;

[Collection(RunningGame.Name)]
public sealed class DebugMenuTests
{
    [Fact]
    public void ATesterSetsABalanceMovesTheClockFillsTheWardrobeAndGoesElsewhere()
    {
        using var game = new StartedGame(DebugStart.AskForMenu);
        var menu = new OpenMenu(game.Host);

        // The comma is read as a decimal point here, giving 12.5.
        menu.Type("PremiumMoney", "setField", "12,5");
        menu.Press("PremiumMoney", "set");
        Assert.Equal(12.5, PremiumMoneyHandler.Instance.Balance);
        // Taking away more than there is leaves 0 and no debt: 12.5 - 1000 ends at 0.
        menu.Type("PremiumMoney", "addField", "-1000");
        menu.Press("PremiumMoney", "add");
        Assert.Equal(0, PremiumMoneyHandler.Instance.Balance);

        var now = CommonDateManager.Instance.Now;
        menu.Press("DEBUG DATE", "day/later");
        // The clock runs on while the menu is used; 0.001 of a day allows about 86 seconds for
        // that.
        Assert.Equal(1, (CommonDateManager.Instance.Now - now).TotalDays, 0.001);
        menu.Press("DEBUG DATE", "day/earlier");
        Assert.Equal(0, (CommonDateManager.Instance.Now - now).TotalDays, 0.001);

        menu.Press("HeadSkin", "unlockAll");
        Assert.All(HeadSkinHandler.Instance.AvailableSkinsRewards.Values, static hat => Assert.True(HeadSkinHandler.Instance.HasResource(hat)));
        menu.Press("HeadSkin", "clear");
        // Clearing does not empty the wardrobe: one skin stays purchased.
        Assert.Single(HeadSkinHandler.Instance.PurchasedSkinEntities);

        menu.Press("UPGRADE MAX all barn cards", "apply");
        Assert.All(BarnCardsManager.Instance.Entities.Values, static card =>
            Assert.Equal((true, true, 1), (card.SaveData.IsPurchased.Value, card.Progression.IsMax, card.SaveData.CollectedExpValue.Value)));

        var last = LevelsManager.Instance.MainProvider.Config.LocationInfos[^1].LevelInfos[^1];
        var told = new List<string>();
        // The name is read when the event is raised, so "leaves" with the first level's name shows
        // that the old level is still the current one at that moment.
        MarketingManager.Instance.Builder.OnDebugLevelSelected += () => told.Add($"leaves {Player.Level.Name}");
        MarketingManager.Instance.Builder.OnDebugLevelCreated += () => told.Add("is on the way");
        menu.Press("Choose level", "choice");
        menu.PressText(last.Name);
        // Choosing from the list only selects; nothing happens to the level until "apply" is
        // pressed.
        Assert.Empty(told);
        var first = Player.Level.Name;
        menu.Press("Choose level", "apply");
        Assert.Equal([$"leaves {first}", "is on the way"], told);
        game.Host.Step(40);
        Assert.Equal(last.Name, Player.Level.Name);
        // Going to a level counts the ones before it as completed, so level number 10 would give
        // 9.
        Assert.Equal(last.Number - 1, LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value);
    }

    [Fact]
    public void ALevelCanBeFinishedOrPlaysItself()
    {
        using var game = new StartedGame(DebugStart.AskForMenu);
        var menu = new OpenMenu(game.Host);
        var level = Player.Level;
        // The level needs coins to play by itself; the lower balance and a station above level 0
        // then show that they were spent on building.
        LevelCurrencyHandler.Instance.SetResource(1e6, default);
        menu.Press("Play by itself", "switch");
        game.Host.Step(3);
        Assert.True(LevelCurrencyHandler.Instance.Balance < 1e6);
        Assert.Contains(level.StationsController.Stations, static station => station.CurrentLevel.Value > 0);

        menu.Press("Complete Level", "apply");
        game.Host.Step(5);
        Assert.True(level.ChangeLocationReady.Value);
    }

    [Fact]
    public void TheMusicSoundsLikeSomethingElseAndThenLikeItselfAgain()
    {
        using var game = new StartedGame(DebugStart.AskForMenu);
        var menu = new OpenMenu(game.Host);
        var numbers = EngineHost.Current.Audio.Mixer!;
        // The order matters: "Church" after "Mice" shows that a new choice takes back the pitch of
        // 1.5, and "Nothing" at the end has to silence the reverb again.
        foreach (var (name, pitch) in new[] { ("Mice", 1.5f), ("Church", 1), ("Nothing", 1) })
        {
            menu.Press("Hear the music through", "choice");
            menu.PressText(name);
            menu.Press("Hear the music through", "apply");
            Assert.True(numbers.TryGet("MusicPitchShifterPitch", out var heard));
            Assert.Equal(pitch, heard, 0.001f);
        }
        Assert.True(numbers.TryGet("MusicReverbRoom", out var room));
        Assert.Equal(Mixer.SilentDecibels, room, 0.001f);
    }

    [Fact]
    public void TheCameraIsShakenAndFindsBackToItsView()
    {
        using var game = new StartedGame(DebugStart.AskForMenu);
        var menu = new OpenMenu(game.Host);
        var camera = Player.Level.CameraController!;
        var rest = camera.Position;
        menu.Press("Shake the camera", "apply");
        // A single step catches the camera in the middle of the shaking; the 20 steps further down
        // let it come to rest before the view is changed.
        game.Host.Step();
        Assert.NotEqual(rest, camera.Position);
        game.Host.Step(20);
        menu.Press("Next camera view", "apply");
        game.Host.Step(20);
        // The distance is compared with a tolerance, since the camera may come back with small
        // rounding differences.
        Assert.Equal(0, Vector3.Distance(rest, camera.Position), 0.001);
    }

    [Fact]
    public void TheDaysMissionsAreExchangedAndDoneAtOnce()
    {
        using var game = new StartedGame(DebugStart.AskForMenu);
        var menu = new OpenMenu(game.Host);
        // ToList takes the configurations now; a lazy query would read the missions only after the
        // exchange and compare them with themselves.
        var before = DailyMissionsManager.Instance.CurrentMissions.Select(static mission => mission.Config).ToList();
        menu.Press("Draw other missions", "apply");
        var missions = DailyMissionsManager.Instance.CurrentMissions;
        Assert.Equal(before.Count, missions.Count);
        Assert.Empty(missions.Select(static mission => mission.Config).Intersect(before));
        // The missions were read after the exchange, and this same collection is checked again
        // once they are done.
        game.Host.Step(20);
        menu.Press("Do today's missions", "apply");
        Assert.All(missions, static mission => Assert.Equal(TaskState.ReadyToCollect, mission.TaskState));
    }

    [Fact]
    public void ALevelBeginsAgainWithoutAnythingBuiltAndRobinInHisTestClothes()
    {
        using var game = new StartedGame(DebugStart.AskForMenu);
        var menu = new OpenMenu(game.Host);
        var level = Player.Level;
        var beret = Content.Load<RewardSO>("Clothes/Pieces/Beret")!;
        // AutoTypes.None keeps the extension from playing, so the upgrade below is the only thing
        // built. The test clothes are put on as soon as the extension is added.
        level.Exts.AddExt(new AutoPlayLevelExt().With("autoTypes", AutoTypes.None).With("debugClothes", new List<RewardSO> { beret }));
        Assert.Equal("beret", HeadSkinHandler.Instance.UsedSkinEntity!.Id);

        // Something has to be built first, or the new level's bare foundations would prove
        // nothing.
        level.StationsController.Stations[0].Upgrade(default);
        menu.Press("Begin the level again", "apply");
        game.Host.Step(40);
        // Beginning again replaces the level object, so the old reference is dead and has to be
        // fetched anew.
        Assert.False(level.Exists());
        level = Player.Level;
        Assert.All(level.StationsController.Stations, static station => Assert.Equal(StationState.Foundation, station.State));
    }

    /// <summary>A level begins with nothing when its own file says so.</summary>
    [Theory]
    [InlineData(true, 0, 0)]
    [InlineData(false, 1, 70)]
    public void ALevelThatPlaysItselfMayBeginWithNothing(bool shouldResetProgress, int built, double coins)
    {
        using var game = new StartedGame();
        Player.Level.StationsController.Stations[0].Upgrade(default);
        LevelCurrencyHandler.Instance.SetResource(70, default);
        // The extension goes into the loaded prefab and not into the running level, so it takes
        // effect when GoTo creates a level from that prefab. The list is a new one that keeps the
        // extensions already written there.
        var written = Player.Level.LevelInfo!.LevelPrefabAsset.GetLoadedAssetAs<Level>()!;
        var player = new AutoPlayLevelExt().With("autoTypes", AutoTypes.None).With("shouldResetProgress", shouldResetProgress);
        written.With("extensions", new List<CommonLevelExt>(written.WrittenExtensions) { player });
        game.GoTo("meadow1");
        Assert.Equal((built, coins), (Player.Level.StationsController.Stations.Count(static stall => stall.State != StationState.Foundation), LevelCurrencyHandler.Instance.Balance));
    }

    [Fact]
    public void ARestartBringsANewMenu()
    {
        using var game = new StartedGame(DebugStart.AskForMenu);
        var old = MarketingManager.Instance;
        _ = GameManager.TryRestartGame();
        game.Host.Step();
        // The menu may be opened only when the new game is playable; OpenMenu looks up the manager
        // anew, as the old one no longer exists.
        game.StepUntilPlayable();
        Assert.False(old.Exists());
        new OpenMenu(game.Host).Press("Fever mode", "apply");
        Assert.Equal("FeverPopup", ScreensManager.Instance.TopVisual()!.Name);
    }

    [Fact]
    public void AHiddenGestureAsksForACode()
    {
        using var game = new StartedGame(DebugStart.AskForMenu);
        game.Host.Step(10);
        var corner = CheatsManager.Instance.Object.Find("corner")!;
        // Ten clicks on the corner are enough to bring up the popup for the code.
        for (var i = 0; i < 10; i++) game.Hand.Click(corner);
        game.Host.Step(5);
        var popup = ScreensManager.Instance.GetExistedScreen(nameof(CheatInputPopup))!;
        Assert.True(popup.IsActive);

        var now = CommonDateManager.Instance.Now;
        // The field has to be clicked first to receive what is typed, and the step lets the host
        // take the text in before "apply".
        game.Hand.Click(popup.Object.Find("code")!);
        game.Host.Host.Input.Type("DAY");
        game.Host.Step();
        game.Hand.Click(popup.Object.Find("apply")!);
        Assert.Equal(1, (CommonDateManager.Instance.Now - now).TotalDays, 0.001);
        // A space before the code is not trimmed away, so it is refused.
        Assert.False(CheatsManager.Instance.TryActivateCheat(" day", out _));

        Assert.True(CheatsManager.Instance.TryActivateCheat("demo", out _));
        game.Host.Step(40);
        // The "demo" code leaves three levels completed and the way to the next location open.
        Assert.Equal(3, LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value);
        Assert.True(Player.Level.CanChangeLocation.Value);
    }

    [Fact]
    public void WhoDoesNotAskForItHasNeitherMenuNorCheats()
    {
        using var game = new StartedGame();
        Assert.Empty(game.Host.Host.Scenes.FindAll<MarketingManager>());
        Assert.Empty(game.Host.Host.Scenes.FindAll<OpenTestView>());
    }

    [Theory]
    [InlineData("double", "1.5", "1.5")]
    [InlineData("double", "1,5", "1.5")]
    [InlineData("double", "-2e3", "-2000")]
    [InlineData("double", "many", "0", true)]
    [InlineData("float", "1,5", "1.5")]
    [InlineData("int", "-7", "-7")]
    [InlineData("int", "1.5", "0", true)]
    public void NumbersAreUnderstoodWhereverTheyAreTyped(string kind, string typed, string expected, bool isMistake = false)
    {
        using var game = new StartedGame(DebugStart.AskForMenu);
        object? told = null;
        if (kind == "int") Apply(new IntFieldElement("Number", value => told = value), "0");
        else if (kind == "float") Apply(new FloatFieldElement("Number", value => told = value), "0");
        else Apply(new DoubleFieldElement("Number", value => told = value, 7), "7");
        // The value is written with a point whatever the machine's culture. If the row told
        // nothing, the null would become an empty text and fail here.
        Assert.Equal(expected, string.Create(CultureInfo.InvariantCulture, $"{told}"));
        Assert.Equal(isMistake ? 1 : 0, game.Host.TakeErrors().Length);

        void Apply<T>(FieldElement<T> row, string before) where T : IParsable<T>
        {
            // The row is added before the menu is opened, and it must show its starting value
            // before anything is typed.
            MarketingManager.Instance.AddElement(row);
            Assert.Equal(before, row.UiElement!.Value);
            var menu = new OpenMenu(game.Host);
            row.UiElement.Value = typed;
            menu.Press("Number", "apply");
        }
    }

    /// <summary>The menu in the hand of a tester, who scrolls to each row before pressing something there.</summary>
    private sealed class OpenMenu
    {
        private readonly TestHost _game;
        private readonly Hand _hand;

        public OpenMenu(TestHost game)
        {
            (_game, _hand) = (game, new Hand(game, bringsEvents: false));
            // The game gets ten frames before the button is clicked, and one more to react to it.
            game.Step(10);
            _hand.Click(Menu.Find("open")!);
            game.Step();
        }

        private static SceneObject Menu => MarketingManager.Instance.Object;

        /// <summary>
        /// The name is a path below the row: "day/later" finds "day" in the row and then "later" in
        /// that. A missing part fails the test.
        /// </summary>
        public void Press(string row, string name) => _hand.Click(name.Split('/').Aggregate(ScrollTo(row), static (parent, child) => parent.Find(child)!));

        /// <summary>Presses a text once the list that has just opened stands still.</summary>
        public void PressText(string text)
        {
            _game.Step(10);
            // The same text may stand elsewhere in the menu, such as on a row; the last one found
            // is taken as the option of the opened list.
            var option = Menu.GetBelow<Text>().Last(shown => shown.Value == text).Object;
            BringIntoView(option);
            _hand.Click(option);
        }

        public void Type(string row, string field, string text)
        {
            // Pressing the field gives it the focus, so the typed text lands there; the step lets
            // the menu handle it.
            Press(row, field);
            _game.Host.Input.Type(text);
            _game.Step();
        }

        private SceneObject ScrollTo(string label)
        {
            // The label must match exactly, and the first match counts. From the text the search
            // goes up to the element that holds the whole row, so its buttons can be found below
            // it.
            var row = Menu.GetBelow<TextUniversal>().First(text => text.Text == label).Object.GetAbove<UiElementBase>()!.Object;
            BringIntoView(row);
            return row;
        }

        private void BringIntoView(SceneObject item)
        {
            ScrollViewFocusFunctions.FocusOnItem(Menu.GetBelow<CustomScrollRect>()[0], item.Rectangle!);
            // The frame lets the scrolling take effect, or the click would aim at the item's old
            // place.
            _game.Step();
        }
    }
}
