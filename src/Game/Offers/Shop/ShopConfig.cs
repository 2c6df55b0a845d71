using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Offers;

/// <summary>What the shop sells, tab by tab.</summary>
public sealed class ShopConfig : ConfigAsset
{
    /// <summary>The shop's tutorial. Until it is done, the coins' tab has a mark.</summary>
    [Authored] public CommonTutorialConfig? ShopTutorial { get; private set; }

    /// <summary>All must hold before the shop opens.</summary>
    [Authored] public List<CommonConditionBase> ShowShopConditions { get; private set; } = [];

    /// <summary>On the tab of coins, in this order.</summary>
    [Authored] public List<SectionEntityInfo> DefaultSectionElements { get; private set; } = [];

    /// <summary>On the tab of chests, in this order.</summary>
    [Authored] public List<SectionEntityInfo> ChestsSectionElements { get; private set; } = [];

    /// <summary>On the tab of offers, in this order.</summary>
    [Authored] public List<SectionEntityInfo> OffersSectionElements { get; private set; } = [];

    /// <summary>A view of something that the shop sells; none for what it does not.</summary>
    public ShopUiElement? CreateShopView(ShopElementConfig element, SceneObject root, string tag = "") =>
        DefaultSectionElements.Concat(ChestsSectionElements).Concat(OffersSectionElements).OfType<ListElementsSectionInfo>()
            .Any(list => list.Elements.Contains(element))
            ? element.CreateView(root, tag)
            : null;
}
