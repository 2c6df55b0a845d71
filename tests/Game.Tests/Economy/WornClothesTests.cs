/*
 * Sews three pieces of clothing into the stores, puts some of them on and reads the line about
 * clothes in the window of the milk station. When no words are expected the test ends there;
 * otherwise it presses the line and compares the rows of the window behind it with what is worn.
 * Sew makes each piece from an id, a weight and an income, and the expected words follow from
 * these numbers.
 */
using Farmstead.Economy;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>A station's window says what Robin's clothes add, and leads to the window that tells it piece by piece.</summary>
[Collection(RunningGame.Name)]
public sealed class WornClothesTests
{
    /// <summary>
    /// Incomes are added, not multiplied: 0.2 + 0.3 + 0.2 gives +70%.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("Clothes +20%", "crown")]
    [InlineData("Clothes +70%", "crown", "gloves", "cloak")]
    public void TheyAreSaidInOneLineAndExplainedBehindIt(string seen, params string[] worn)
    {
        using var shopper = Player.Rich(prepare: static () =>
        {
            Sew(new HeadSkinReward(), "head", "crown", 1, 0.2f);
            Sew(new BodySkinReward(), "body", "cloak", 2, 0.2f);
            Sew(new ToolSkinReward(), "tool", "gloves", 1, 0.3f);
        });
        foreach (var id in worn)
        {
            // The first handler that knows the id gives the piece; an id that nobody knows makes
            // First throw.
            var piece = LocalSkinsHandler.Instance.Handlers.Select(h => h.GetEntityForId(id, -1)).First(p => p is not null)!;
            piece.Collect(MoneyGame.Change);
            piece.Use();
        }
        shopper.Buy("milk");
        shopper.Press(Player.Station("milk"));
        var line = Player.Popup<LevelStationUpgradePopup>().Object.Find("line")!;
        Assert.Equal(seen, line.ActiveInHierarchy ? line.Find("words")!.Get<TextUniversal>()!.Text : "");
        if (seen.Length == 0) return;
        ProfitService.Instance.IncomeProfit.ApplyKitValue(0.1f);
        shopper.Press(line);
        var rows = Player.Popup<ProfitRatingPopup>().Object;
        Assert.NotEqual("x1", rows.Find("worn")!.Find("factor")!.Get<TextUniversal>()!.Text);
        // A row without clothes says 0%, so the rows that say anything else must be as many as the
        // pieces worn.
        Assert.Equal(worn.Length, rows.Find("clothes")!.GetBelow<TextUniversal>().Count(static income => income.Text != "0%"));
        Assert.Equal("Sets: +10%", rows.Find("sets")!.Get<TextUniversal>()!.Text);
    }

    private static void Sew(RewardSO reward, string kind, string id, int weight, float income)
    {
        var rarity = new ItemRarityConfig().With("weight", weight).With("incomeProfit", new UpgradableItemProfitInfo
        {
            Config = Content.Load<ItemProfitConfig>("Economy/Channels/Income")!, ValueCurveByLevel = new Curve(new CurveKey(0, income)),
        });
        reward.With("rewardId", id).With("skinType", kind).With("skinInfo", new CharacterSkinInfo().With("overrideRarity", rarity));
        Content.Load<SkinsResourcesConfig>("Clothes/Stores/" + kind)!.AvailableSkins.Add(reward);
    }
}
