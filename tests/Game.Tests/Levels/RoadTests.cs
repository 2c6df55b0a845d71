/*
 * Steps a whole game frame by frame through the turning points of the road and checks what is
 * shown, worn, paid and saved there. Each test jumps to a place, starts a transfer, and waits
 * until a popup or the next place appears. The checks read singletons shared by the running game,
 * so they see whichever game is current. A restart returns the game to go on with, which must
 * replace the old variable so that the finally block disposes the right one.
 */
using Farmstead.Cards;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

/// <summary>What happens after the last place by day, and where the road begins anew.</summary>
[Collection(RunningGame.Name)]
public sealed class RoadTests
{
    [Fact]
    public void AfterTheLastPlaceByDayThereIsACelebrationWithAHat()
    {
        var game = new StartedGame();
        try
        {
            game.GoTo("valley4");
            LocationTransferManager.Instance.TransferStart();
            Wait(game, static () => ScreensManager.Instance.IsPopupShowed<CelebrationPopup>());
            Assert.Equal("meadow1evening", Level.Name);
            // Whoever wears the best set of all gives up one of its steps for the hat.
            foreach (var name in (string[])["HarvestCrown", "RoyalRobe", "Medal", "Scepter"])
            {
                var piece = Content.Load<RewardSO>($"Clothes/Pieces/{name}")!;
                piece.Collect(ResourceChangeInfo.EmptyCollect);
                var worn = ((ISkinReward)piece).SkinHandler.PurchasedSkinEntities[piece.Id][^1];
                worn.Exts.GetExt<LocalCharacterSkinExt>()!.LocalSave.Exp = 10000;
                worn.Use();
            }
            // Read after dressing and before closing, so the comparison below covers only what
            // closing the celebration changes.
            var income = ProfitService.Instance.IncomeProfit.AdditionalValue;
            ScreensManager.Instance.GetScreen<CelebrationPopup>()!.ClosePopup();
            game.Host.Step(10);
            Assert.Equal("lampion_hat", LocalSkinsHandler.Instance.Slots["head"].SkinReward!.Skin.Id);
            Assert.True(ProfitService.Instance.IncomeProfit.AdditionalValue > income);
            Assert.True(LevelsManager.Instance.MainProvider.Save.IsCelebrated);
        }
        finally
        {
            game.Dispose();
        }
    }

    /// <summary>Rounds once began by day, with the first place.</summary>
    [Theory]
    [InlineData("meadow1", "meadow2")]
    [InlineData("valley4", "meadow1evening")]
    [InlineData("shore4moon", "valley1thaw")]
    public void AFarmInItsSecondRoundStaysAndGoesOnFromThere(string place, string next)
    {
        var game = new StartedGame();
        try
        {
            game.GoTo(place);
            // Upgrades, a booster and extra coins set this place apart from one begun anew, so
            // equal descriptions after the restart mean that it was kept.
            var stall = Level.StationsController.Stations[0];
            for (var i = 0; i < 5; i++) stall.Upgrade(default);
            Level.BoostersController.Purchase(Level.BoostersController.BoosterInfos[0], ResourceChangeInfo.EmptyCollect);
            LevelCurrencyHandler.Instance.AddResource(1234, ResourceChangeInfo.EmptyCollect);
            var (coins, before) = (LevelCurrencyHandler.Instance.Balance, Describe());
            var (save, road) = (LevelsManager.Instance.MainProvider.Save, LevelsManager.Instance.MainProvider.Config);
            // Moves the save one round on at the same place. On a road of 24 places and 24 levels,
            // index 3 becomes 27, and level number 4 gives 24 + 4 - 1 = 27 completed levels. This
            // must be written before the restart, which has to load it.
            save.CurrentLocationIndex += road.LocationInfos.Count;
            (save.CompletedLevelsCount.Value, save.HasFeasted, save.IsCelebrated) = (road.LevelsCount + Level.LevelInfo!.Number - 1, true, true);
            game = game.Pass(TimeSpan.Zero, restarts: true);

            Assert.Equal(before, Describe());
            // The balance may grow while the game starts again, but not beyond double: 2000 coins
            // may become anything from 2000 to 4000.
            Assert.InRange(LevelCurrencyHandler.Instance.Balance, coins, coins * 2);
            LocationTransferManager.Instance.TransferStart();
            Wait(game, () => Level.Current?.Name == next);
            Assert.Equal(2, LevelsManager.Instance.MainProvider.Config.Round);
        }
        finally
        {
            game.Dispose();
        }

        static (string, int, bool) Describe() => (
            Level.Name, Level.StationsController.Stations[0].CurrentLevel.Value, Level.BoostersController.BoosterInfos[0].IsPurchased.Value);
    }

    [Fact]
    public void AtTheEndOfTheRoadThereIsATableForAllOnce()
    {
        var game = new StartedGame();
        try
        {
            game.GoTo("valley4thaw");
            // The celebration is not played in this test, so its mark is set by hand.
            LevelsManager.Instance.MainProvider.Save.IsCelebrated = true;
            LocationTransferManager.Instance.TransferStart();
            Wait(game, static () => ScreensManager.Instance.IsPopupShowed<FeastPopup>());
            // Whoever leaves before all gifts are taken is invited again.
            TakeHat(game, ScreensManager.Instance.GetScreen<FeastPopup>()!.Object);
            game = game.Pass(TimeSpan.Zero, restarts: true);
            Wait(game, static () => ScreensManager.Instance.IsPopupShowed<FeastPopup>());
            // Counted after the first taking and the restart, so the sum below holds only what the
            // second taking and the way onward bring.
            var gems = PremiumMoneyHandler.Instance.Balance;
            TakeHatWithBackKey(game);
            Assert.Equal("blossom_hat", LocalSkinsHandler.Instance.Slots["head"].SkinReward!.Skin.Id);
            // Packs of cards that came along are opened before the greeting.
            Content.Load<CardPackReward>("Barn/Packs/Level1")!.Collect(ResourceChangeInfo.EmptyCollect);
            // The pack must be collected before this closes, so that it is already waiting when
            // the game moves on.
            ScreensManager.Instance.GetScreen<ListTovraRewardPopup>()!.ClosePopup();
            game.Host.Step(300);
            Assert.Equal((false, true), (ScreensManager.Instance.IsPopupShowed<WelcomePopupRound>(), Level.LevelMusic?.IsPlaying));
            ScreensManager.Instance.CloseAllPopups();
            Wait(game, static () => ScreensManager.Instance.IsPopupShowed<WelcomePopupRound>());
            // The gems come with those that the last place has promised.
            Assert.Equal(gems + 30 + 7, PremiumMoneyHandler.Instance.Balance);
            var hat = Content.Load<HeadSkinReward>("Clothes/Pieces/BlossomHat")!;
            // The hat was taken both before and after the restart, yet only one piece may be
            // owned.
            Assert.Single(hat.SkinHandler.PiecesOf(hat.Id));

            game = game.Pass(TimeSpan.Zero, restarts: true);
            game.GoTo("valley4thaw");
            LocationTransferManager.Instance.TransferStart();
            Wait(game, static () => ScreensManager.Instance.IsPopupShowed<WelcomePopupRound>());
            // Checked only once the greeting is up, since before that a missing feast would prove
            // nothing.
            Assert.False(ScreensManager.Instance.IsPopupShowed<FeastPopup>());
        }
        finally
        {
            game.Dispose();
        }
    }

    /// <summary>Takes the hat, which Robin puts on there and then; what cannot be worn is handed over afterwards.</summary>
    private static void TakeHat(StartedGame game, SceneObject feast)
    {
        const int FilmFrames = 200;
        // Nothing is awaited here, so "open" must be clickable after this fixed number of frames.
        game.Host.Step(FilmFrames);
        game.Hand.Click(feast.Find("open")!);
        var putOn = feast.Find("putOn")!;
        Wait(game, () => putOn.Active);
        game.Hand.Click(putOn);
        Wait(game, static () => ScreensManager.Instance.IsPopupShowed<ListTovraRewardPopup>());
    }

    /// <summary>Whoever hurries through the film with the back key must not find the game closed.</summary>
    private static void TakeHatWithBackKey(StartedGame game)
    {
        // The condition also acts: it holds the key for one frame, and the step in Wait then runs
        // with it released. The popup is looked for first, so Wait's closing check presses nothing
        // more.
        Wait(game, () =>
        {
            if (ScreensManager.Instance.IsPopupShowed<ListTovraRewardPopup>()) return true;
            game.Host.Host.Input.Press(Key.Back, true);
            game.Host.Step(1);
            game.Host.Host.Input.Press(Key.Back, false);
            return false;
        });
        Assert.False(game.Host.Host.Application.QuitWasAsked);
    }

    /// <summary>
    /// Looked up at each use, so no level from before a transfer or restart is kept.
    /// </summary>
    private static Level Level => Player.Level;

    private static void Wait(StartedGame game, Func<bool> isThere)
    {
        // Checks before each step, so a condition already met costs no frame; after 300 frames the
        // assertion below asks once more and fails the test if it is still unmet.
        for (var i = 0; i < 300 && !isThere(); i++) game.Host.Step(1);
        Assert.True(isThere());
    }
}
