using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>What the player is looking for when the shop opens, such as a chest.</summary>
public enum ShopScreenOpenType
{
    None = 0,
    Chest = 4,
    BarnCurrency = 5,
}

/// <summary>A request to show the shop.</summary>
public sealed class ShopScreenShowInfo : PopupShowInfo
{
    public ChestsHandler? ChestsHandler { get; set; }

    public Level? Level { get; set; }

    public ShopManager? ShopManager { get; set; }

    public ShopScreenOpenType OpenType { get; set; }

    /// <summary>The thing for sale to which the shop scrolls.</summary>
    public ShopElementConfig? FocusShopElement { get; set; }
}

/// <summary>The shop with its tabs.</summary>
public sealed class ShopScreen : PopupBase, ISectionScreen
{
    [Authored] public SectionsComponent Sections { get; private set; } = null!;
    [Authored] public ShopDefaultSection DefaultSection { get; private set; } = null!;
    [Authored] public ShopChestsSection ChestsSection { get; private set; } = null!;
    [Authored] private ShopOffersSection _offersSection = null!;

    /// <summary>
    /// While these conditions hold, the shop opens on the tab of coins, as it does while the first free coins wait there.
    /// </summary>
    [Authored] private List<CommonConditionBase> _openDefaultSectionConditions = [];

    public void Focus(ShopScreenOpenType openType)
    {
        if (openType != ShopScreenOpenType.Chest) return;
        Select(ChestsSection);
        ChestsSection.FocusChest();
    }

    protected override void ShowImpl()
    {
        Sections.OverrideOpenSectionIndexFunc = CalculateStartSectionIndex;
        Sections.Initialize(this);
        if (ShowData is not ShopScreenShowInfo info) return;
        if (info.FocusShopElement is { } element) FocusShopElement(element);
        else Focus(info.OpenType);
    }

    /// <summary>The shop's tabs are closed only now: before, the screen would be seen empty.</summary>
    protected override void HideFinishImpl() => Sections.Dispose();

    protected override void CloseButtonClicked()
    {
        // Read before closing: a window that is gone at once shows no tab any more.
        var hasSeenOffers = _offersSection.IsActive.Value;
        if (!hasSeenOffers)
            Configs.GameConfigsProvider.Instance.GetConfig<LocalMetaConfig>()?.ShowDefaultSequence();
    }

    /// <summary>
    /// Finds the tab on which the shop opens: the same each time, so that nobody presses what was somewhere else before. Marks
    /// lead to where something waits.
    /// </summary>
    private int CalculateStartSectionIndex() =>
        (Sections.Sections.OfType<ShopSectionBase>().FirstOrDefault(static tab => tab.HasAnyActiveEntity.Value
            && tab.Controller.IsPriorityOpen)
            ?? (ShopManager.Instance.HasPresent || (_openDefaultSectionConditions.Count > 0
                && CommonConditionsUtils.IsConditionsSuccess(_openDefaultSectionConditions)) ? DefaultSection : null))?.Index
        ?? Sections.DefaultStartSectionIndex;

    private void FocusShopElement(ShopElementConfig element)
    {
        foreach (var tab in Sections.Sections.OfType<ShopSectionBase>())
        {
            if (!tab.Controller.Entities.Exts.OfType<ListElementsSectionEntity>().Any(list => list.Elements.Contains(element)))
                continue;
            Select(tab);
            var view = ComponentCaller?.ChildComponents.OfType<SectionListElementsViewContainer>()
                .Select(list => list.GetView(element)).FirstOrDefault(static found => found is not null);
            if (view is not null) tab.FocusAtTarget(view);
            return;
        }
    }

    private void Select(SectionBase tab)
    {
        if (Sections.CurrentSection.Value != tab) Sections.SelectSection(tab.Index, isAnimate: false);
    }
}
