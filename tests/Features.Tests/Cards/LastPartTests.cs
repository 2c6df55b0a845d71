/*
 * Checks how the game finds the one part that a clothing set or a recipe lacks and where it then
 * offers it: the sign on the game screen, the season, the shop, the morning gifts and the market.
 * Most tests give three pieces of a set of four, let the game run so that these places react, and
 * read them. Giving the fourth piece, or one that makes the set not worthwhile, must take the
 * offers back.
 */
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Cards;

/// <summary>When something lacks one part, the game says so and brings that part now and then.</summary>
[Collection(RunningGame.Name)]
public sealed class LastPartTests
{
    /// <summary>
    /// Read through the current pass on each use, because the reward in this place changes: it is
    /// gems as long as no part is lacking, and the missing piece otherwise.
    /// </summary>
    private static PassLineElementReward SeasonsPart => RegularBattlePass.Instance.CurrentPass.Value!.Lines[0].Elements[11].Rewards[0];

    [Fact]
    public void TheSeasonAndTheShopHoldThePieceThatASetLacks()
    {
        var disk = new MemoryDisk();
        using (var shopper = Player.Rich(disk))
        {
            Doors.Open("Missions", "Shop");
            // Two pieces of four are not enough for a hint: the sign is empty and the season keeps
            // its gems. The third piece switches both the sign and the bargain on.
            Give("Dungarees", "Sunflower");
            shopper.Step(2);
            Assert.Equal(("", "gems"), (Sign(), SeasonsPart.Reward.Reward.Id));
            Give("GardenHat");
            shopper.Step(2);
            Assert.Equal("3/4", Sign());
            var bargain = Content.Load<OfferConfig>("Shop/Offers/DailyPart")!.OfferEntity;
            Assert.Equal((true, "watering_can"), (bargain.CanShow.Value, bargain.Rewards[1].Reward.Id));

            ScreensManager.Instance.ShowPopup<BattlePassPopup>();
            // Enough progress to reach the place in the season that holds the part, so that it can
            // be collected below.
            RegularBattlePass.Instance.CurrentPass.Value!.SaveData.CurrentProgress.Value = 450;
            shopper.Step(3);
            SeasonsPart.Collect(MoneyGame.Change);
            shopper.Step(2);
            Assert.True(Piece("WateringCan").SkinHandler.HasResource(Piece("WateringCan")));
            // The piece came from the season, and yet the bargain in the shop ends too, as both
            // follow what the set lacks.
            Assert.Equal(("", false), (Sign(), bargain.CanShow.Value));
            shopper.Host.Host.Application.Quit();
        }
        // The part that the player took stays to be seen after the next start.
        using var next = new StartedGame(disk: disk.Restart());
        Assert.Equal("watering_can", SeasonsPart.Reward.Reward.Id);
    }

    [Fact]
    public void AnOpenShopTakesThePartAwayThatNothingLacksAnyMore()
    {
        using var shopper = Player.Rich();
        Doors.OpenAll();
        Give("Dungarees", "Sunflower", "GardenHat");
        shopper.Step(2);
        Assert.Equal(["daily_part", "beside_part"], ReadBargains(shopper));
        Give("WateringCan");
        shopper.Step(2);
        // Bargains reads the shop that is still open. Going through ReadBargains would open it
        // again and prove nothing about a window that is already shown.
        Assert.Equal(["beside_part"], Bargains());
    }

    /// <summary>Nobody pays for a piece with which the whole set brings less than what Robin wears.</summary>
    [Fact]
    public void ASetThatIsNotWorthWearingLacksNothing()
    {
        using var shopper = Player.Rich();
        Doors.OpenAll();
        // The same three pieces as elsewhere, plus the shovel that makes the set not worth
        // wearing. That alone turns the expected part into none.
        Give("Dungarees", "Sunflower", "GardenHat", "GoldenShovel");
        shopper.Step(2);
        Assert.Equal((null, ""), (LastParts.Instance.FindAny(), Sign()));
        Assert.Equal("daily_chest", ReadBargains(shopper)[0]);
    }

    [Fact]
    public void TheDayAfterThePartHasASmallBargainToo()
    {
        using var shopper = Player.Rich();
        Doors.OpenAll();
        Give("Dungarees", "Sunflower", "GardenHat");
        shopper.Step(2);
        Assert.Equal("daily_part", ReadBargains(shopper)[0]);
        Player.Popup<ShopScreen>().ClosePopup();
        // The set still lacks its piece after this day, but the shop turns to chests for the day
        // and does not offer the part twice in a row.
        shopper.LeaveFor("1.00:00:00");
        ScreensManager.Instance.CloseAllPopups();
        shopper.Step(1);
        Assert.Equal(["daily_chest", "beside_chest"], ReadBargains(shopper));
    }

    [Fact]
    public void TheMorningBringsThePieceThatASetLacksByThen()
    {
        using var shopper = Player.Rich();
        Doors.OpenAll();
        RegularBattlePass.Instance.CurrentPass.Value!.SaveData.CurrentProgress.Value = 450;
        Give("Dungarees", "Sunflower", "GardenHat");
        var morning = (MorningGiftPopup)MorningGiftPopup.TryShow()!;
        var season = morning.Gifts.Single(static waiting => waiting.Gift is SeasonMorningGift);
        Assert.Contains(season.Rewards, static gift => gift.Reward == (RewardSO)Piece("WateringCan"));
        // Closing is enough to receive the gifts; the test presses nothing to collect them.
        morning.ClosePopup();
        Assert.True(Piece("WateringCan").SkinHandler.HasResource(Piece("WateringCan")));
    }

    [Fact]
    public void TheMarketHoldsThePieceThatASetLacksWhenItsTasksAreRead()
    {
        using var shopper = Player.Rich();
        Doors.OpenAll();
        shopper.Step(2);
        var market = MissionsMarathonManager.Instance;
        var task = market.Entity.Value!.TasksController.CurrentMissions.Single(static task => task.TaskConfig.Impl is UpgradeAnyStationTaskImpl);
        // Fills the task and collects all stages but the last, so the reward read below is the one
        // of the final stage.
        task.SetProgress(task.MaxTarget);
        while (task.StageIndex < task.StagesCount - 1) task.TryCollect(MoneyGame.Change);
        Give("Dungarees", "Sunflower", "GardenHat");
        Assert.Equal("watering_can", Read());
        Give("WateringCan");
        Assert.Equal("gems", Read());

        string Read()
        {
            // The reward is settled when the tasks are shown, so the window has to be opened again
            // before each reading.
            market.ShowTasksPopup();
            shopper.Step(1);
            ScreensManager.Instance.CloseAllPopups();
            return task.RewardEntity.Reward.Id;
        }
    }

    /// <summary>
    /// The recipe takes three milk cans and one watering can. With 1 and 1 two milk cans are
    /// missing, with 3 and 0 one watering can. With 1 and 0 both cards fall short, so there is no
    /// single last part, and with 3 and 1 nothing is missing; both give 0.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 2)]
    [InlineData(3, 0, 1)]
    [InlineData(1, 0, 0)]
    [InlineData(3, 1, 0)]
    public void ARecipeLacksAllCopiesOfOneCard(int milkCans, int wateringCans, int missing)
    {
        using var game = new MoneyGame();
        Doors.Open("Barn");
        var recipe = Content.Load<BarnBlueprintReward>("Barn/Recipes/WaffleRecipe")!;
        recipe.CollectValue(1, MoneyGame.Change);
        if (milkCans > 0) recipe.Merges[0].Card.CollectValue(milkCans, MoneyGame.Change);
        if (wateringCans > 0) recipe.Merges[1].Card.CollectValue(wateringCans, MoneyGame.Change);
        // Find returns null when there is no last part, which counts as 0 here.
        Assert.Equal(missing, LastParts.Instance.Find(LastPartKind.Recipes)?.Part.Value ?? 0);
    }

    private static string[] ReadBargains(Player shopper)
    {
        LocalGameManager.Instance.ShowShop();
        shopper.Step(1);
        shopper.Press(Player.Popup<ShopScreen>().Object.Find("offersTab")!);
        shopper.Step(2);
        return Bargains();
    }

    private static string[] Bargains() =>
        [.. Player.Popup<ShopScreen>().Object.Find("daily")!.GetBelow<OfferView>().Select(static view => view.OfferEntity.Config.Id)];

    /// <summary>
    /// An inactive or absent sign reads as empty text, so tests can compare one string for both.
    /// </summary>
    private static string Sign() =>
        ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find("items")!.Find("part") is { Active: true } sign
            ? sign.GetBelow<TextUniversal>()[0].Text : "";

    private static ISkinReward Piece(string name) => (ISkinReward)Content.Load<RewardSO>($"Clothes/Pieces/{name}")!;

    private static void Give(params string[] pieces)
    {
        // Pieces are collected as plain rewards, while Piece returns them as skins for the
        // ownership checks.
        foreach (var name in pieces) ((RewardSO)Piece(name)).Collect(MoneyGame.Change);
    }
}
