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
    [Authored] private SectionsComponent _sections = null!;
    [Authored] private ShopDefaultSection _defaultSection = null!;
    [Authored] private ShopChestsSection _chestsSection = null!;
    [Authored] private ShopOffersSection _offersSection = null!;

    /// <summary>
    /// While these conditions hold, the shop opens on the tab of coins, as it does while the first free coins wait there.
    /// </summary>
    [Authored] private List<CommonConditionBase> _openDefaultSectionConditions = [];

    public SectionsComponent Sections => _sections;

    public ShopDefaultSection DefaultSection => _defaultSection;

    public ShopChestsSection ChestsSection => _chestsSection;

    public void Focus(ShopScreenOpenType openType)
    {
        if (openType != ShopScreenOpenType.Chest) return;
        Select(_chestsSection);
        _chestsSection.FocusChest();
    }

    protected override void ShowImpl()
    {
        base.ShowImpl();
        _sections.OverrideOpenSectionIndexFunc = CalculateStartSectionIndex;
        _sections.Initialize(this);
        if (ShowData is not ShopScreenShowInfo info) return;
        if (info.FocusShopElement is { } element) FocusShopElement(element);
        else Focus(info.OpenType);
    }

    /// <summary>The shop's tabs are closed only now: before, the screen would be seen empty.</summary>
    protected override void HideFinishImpl()
    {
        base.HideFinishImpl();
        _sections.Dispose();
    }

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
        (_sections.Sections.OfType<ShopSectionBase>().FirstOrDefault(static tab => tab.HasAnyActiveEntity.Value
            && tab.Controller.IsPriorityOpen)
            ?? (ShopManager.Instance.HasPresent || (_openDefaultSectionConditions.Count > 0
                && CommonConditionsUtils.IsConditionsSuccess(_openDefaultSectionConditions)) ? _defaultSection : null))?.Index
        ?? _sections.DefaultStartSectionIndex;

    private void FocusShopElement(ShopElementConfig element)
    {
        foreach (var tab in _sections.Sections.OfType<ShopSectionBase>())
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
        if (_sections.CurrentSection.Value != tab) _sections.SelectSection(tab.Index, isAnimate: false);
    }
}
