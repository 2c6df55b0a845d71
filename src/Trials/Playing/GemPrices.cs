using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Perks;

namespace Farmstead.Trials;

/// <summary>Knows the things that are sold for gems.</summary>
internal static class GemPrices
{
    /// <summary>A player with fewer gems than this begins to save.</summary>
    private const double Nothing = 5;

    /// <summary>
    /// Whether something for sale costs between half and three times as many gems as the player has, or there is no shop yet.
    /// </summary>
    public static bool HaveWish => !ShopManager.Instance.CanShowShop
        || Math.Max(PremiumMoneyHandler.Instance.Balance, Nothing) is var gems
        && All().Any(price => price >= gems / 2 && price <= 3 * gems);

    private static IEnumerable<double> All()
    {
        var shop = ShopManager.Instance.Config;
        foreach (var section in shop.DefaultSectionElements.Concat(shop.ChestsSectionElements).OfType<ListElementsSectionInfo>())
            foreach (var thing in section.Elements)
                if (thing.GetExt<RewardElementConfigExt>()?.RewardInfo.UnlockInfo is SpendMultiStateInfo price)
                    yield return price.SpendInfo.Value;
        foreach (var talent in PerksManager.Instance.Perks)
            if (!talent.IsMax.Value) yield return talent.NextPrice;
    }
}
