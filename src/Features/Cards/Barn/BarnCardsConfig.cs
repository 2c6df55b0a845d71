using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Perks;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>The config of everything that the barn can hold, and what it gives.</summary>
public sealed class BarnCardsConfig : ConfigAsset, ISelfChecking
{
    /// <summary>Says when the barn opens for the player: none of its rewards is given before that.</summary>
    [Authored] public FeatureDoor Door { get; private set; } = null!;

    [Authored(Needed = true)] public List<BarnCardsReward> Rewards { get; private set; } = [];

    [Authored] public List<BarnBlueprintReward> Blueprints { get; private set; } = [];

    /// <summary>The packs of cards that get better the more cards the player has found.</summary>
    [Authored] public UpgradableCardPackConfig UpgradableConfig { get; private set; } = null!;

    /// <summary>The offer of packs that costs nothing, and is all there is to take until the player has taken it.</summary>
    [Authored] public PackOfferConfig FirstOffer { get; private set; } = null!;

    /// <summary>Packs that are for sale in the barn, from the smallest on.</summary>
    [Authored] public List<PackOfferConfig> PackOffers { get; private set; } = [];

    /// <summary>The rewards that the player can take in the barn again and again.</summary>
    [Authored] public List<CycleRewardConfig> CycleRewards { get; private set; } = [];

    /// <summary>The cards that the barn gives for talents, since Robin had talents before there was a barn.</summary>
    [Authored] public List<MigrateInfo> MigrationInfo { get; private set; } = [];

    public IEnumerable<string> FindMistakes()
    {
        var prices = PackOffers.ConvertAll(static offer => (offer.PurchaseInfo as SpendMultiStateInfo)?.SpendInfo.Value ?? 0);
        for (var i = 1; i < prices.Count; i++)
            if (prices[i] < prices[i - 1]) yield return $"Larger \"packOffers\" cost more, but {PackOffers[i].Name} costs {prices[i]} after {prices[i - 1]}.";
    }
}

/// <summary>A barn card that players from before the barn get for a talent of Robin's, as far on as the talent is.</summary>
[Authored]
public sealed class MigrateInfo
{
    public PerkConfig Perk { get; set; } = null!;

    public List<BarnCardsReward> CollectCards { get; set; } = [];
}
