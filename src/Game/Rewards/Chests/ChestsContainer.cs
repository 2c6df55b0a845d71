using Farmstead.Core;
using Farmstead.Offers;

namespace Farmstead.Rewards;

/// <summary>All kinds of chests, and the free one that an advert brings now and then.</summary>
public sealed class ChestsContainer : ConfigAsset, ICheckedAmongAll
{
    /// <summary>All kinds of chests but the one that grows.</summary>
    [Authored(Needed = true)] public List<LocalChestReward> BasicChests { get; private set; } = [];

    /// <summary>The chest that grows; each of its levels is a chest of its own.</summary>
    [Authored] public SpecialChestConfig? SpecialChest { get; private set; }

    /// <summary>The chests as the shop sells them, in this order.</summary>
    [Authored] public List<ShopElementConfig> ShopInfos { get; private set; } = [];

    /// <summary>The time until there is a free chest again.</summary>
    [Authored(Needed = true)] public TimeInfo FreeChestCooldown { get; private set; }

    /// <summary>The chests out of which the free chest is drawn.</summary>
    [Authored] public CommonRewardsListInfo FreeRewardsList { get; private set; } = new();

    /// <summary>While all these conditions hold, Robin puts on found clothes at once that are better than his own.</summary>
    [Authored] public List<CommonConditionBase> WearAtOnceConditions { get; private set; } = [];

    /// <summary>Conditions that all hold in the moment from which on there are free chests.</summary>
    [Authored] public List<CommonConditionBase> ShowFreeChestButtonConditions { get; private set; } = [];

    /// <summary>All chests, with each one that the growing chest becomes.</summary>
    public IEnumerable<LocalChestReward> AllChests =>
        BasicChests.Concat(SpecialChest?.LevelInfos.Select(static info => info.Reward) ?? []);

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        foreach (var chest in all.OfType<LocalChestReward>())
            if (!AllChests.Contains(chest)) yield return $"{chest.AssetPath} is missing among the \"basicChests\": the counter would open none of them.";
        foreach (var chest in BasicChests)
            if (chest.ShopElement is { } sold && !ShopInfos.Contains(sold)) yield return $"{sold.AssetPath} is missing among the \"shopInfos\": nobody could buy it.";
    }

    public LocalChestReward? GetChest(string id) => AllChests.FirstOrDefault(chest => chest.Id == id);
}
