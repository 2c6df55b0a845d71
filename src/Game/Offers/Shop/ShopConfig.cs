using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Offers;

/// <summary>What the shop sells, tab by tab.</summary>
public sealed class ShopConfig : ConfigAsset
{
    /// <summary>The shop's tutorial. Until it is done, the coins' tab has a mark.</summary>
    [Authored] public CommonTutorialConfig? ShopTutorial { get; private set; }

    /// <summary>Conditions that must all hold before the shop opens.</summary>
    [Authored] public List<CommonConditionBase> ShowShopConditions { get; private set; } = [];

    /// <summary>The tab of coins, in this order.</summary>
    [Authored] public List<SectionEntityInfo> DefaultSectionElements { get; private set; } = [];

    /// <summary>The tab of chests, in this order.</summary>
    [Authored] public List<SectionEntityInfo> ChestsSectionElements { get; private set; } = [];

    /// <summary>The tab of offers, in this order.</summary>
    [Authored] public List<SectionEntityInfo> OffersSectionElements { get; private set; } = [];

    /// <summary>Makes the view of a thing that the shop sells; none for what the shop does not sell.</summary>
    public ShopUiElement? CreateShopView(ShopElementConfig element, SceneObject root, string tag = "") =>
        DefaultSectionElements.Concat(ChestsSectionElements).Concat(OffersSectionElements).OfType<ListElementsSectionInfo>()
            .Any(list => list.Elements.Contains(element))
            ? element.CreateView(root, tag)
            : null;
}
