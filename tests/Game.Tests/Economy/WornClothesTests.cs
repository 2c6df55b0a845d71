using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>What Robin wears is seen beside a station's window, on the side where there is room.</summary>
[Collection(RunningGame.Name)]
public sealed class WornClothesTests
{
    [Theory]
    [InlineData("milk", "")]
    [InlineData("milk", "WornLeft crown +20%", "crown")]
    [InlineData("milk", "WornLeft gloves +30%, WornLeft cloak +20%, WornLeft crown +20%", "crown", "gloves", "cloak")]
    [InlineData("eggs", "WornRight gloves +30%", "gloves")]
    public void OnlyWhatNotEverybodyHasIsShownTheBestFirst(string stall, string seen, params string[] worn)
    {
        using var shopper = new Shopper(prepare: static () =>
        {
            Sew(new HeadSkinReward(), "head", "crown", 1, 0.2f);
            Sew(new BodySkinReward(), "body", "cloak", 2, 0.2f);
            Sew(new ToolSkinReward(), "tool", "gloves", 1, 0.3f);
        });
        foreach (var id in worn)
        {
            var piece = LocalSkinsHandler.Instance.Handlers.Select(h => h.GetEntityForId(id, -1)).First(p => p is not null)!;
            piece.Collect(MoneyGame.Change);
            piece.Use();
        }
        shopper.Buy(stall);
        shopper.Press(Shopper.Station(stall));
        var strip = Shopper.Popup<LevelStationUpgradePopup>().Object.Find("worn")!;
        Assert.Equal(seen, strip.Children.ToJoinedString(
            tag => $"{tag.Name} {tag.Get<SkinView>()!.Entity!.Id} {tag.Find("income")!.Get<TextUniversal>()!.Text}", ", "));
        shopper.Press(Shopper.Station(stall));
        Assert.Empty(strip.Children);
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
