using Farmstead.Core;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A tab of the shop, which shows the things that the shop has for it.</summary>
public abstract class ShopSectionBase : LocalSectionBase, ICheckedAmongAll
{
    /// <summary>The rectangles of the shop's tab in which things are placed.</summary>
    [Authored] private ValueContainer<Rectangle, SectionViewPlacement> _roots = new();

    private readonly List<ComplexTransform> _viewComplexes = [];

    /// <summary>Whether anything is to be seen on the shop's tab that comes and goes by itself.</summary>
    public ChangeableValue<bool> HasAnyActiveEntity { get; } = new();

    public abstract SectionController Controller { get; }

    protected static ShopManager Manager => ShopManager.Instance;

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all) =>
        from info in all.OfType<ShopConfig>().SelectMany(InfosOf)
        where info is IPlacedSectionInfo placed && _roots.GetValue(placed.ViewPlacement) is null
        select $"The tab has no place \"{((IPlacedSectionInfo)info).ViewPlacement}\" among its \"roots\": {info.AnalyticsName} would not be for sale.";

    /// <summary>What the shop sells on this tab.</summary>
    protected abstract IReadOnlyList<SectionEntityInfo> InfosOf(ShopConfig shop);

    protected override void CreateImpl()
    {
        foreach (var entity in Controller.Entities.Exts)
        {
            if (entity is not IUiElementSectionEntity seen || _roots.GetValue(seen.ViewPlacement) is not { } root) continue;
            if (seen.CreateUiElement(root) is not { } view) continue;
            if (view is ISectionViewRoot viewRoot) viewRoot.SectionEntity = entity;
            VisualRoot.ComponentCaller?.AddRoot(view.Object);
            if (view.Get<ComplexTransform>() is { } complex) _viewComplexes.Add(complex);
        }
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        foreach (var complex in _viewComplexes) this.Hear(complex.Activity, RefreshActivity);
        RefreshActivity();
    }

    protected override void InitializeSectionImpl() => Controller.SetActive();

    private void RefreshActivity() => HasAnyActiveEntity.Value = _viewComplexes.Exists(static complex => complex.Activity.Result);
}

/// <summary>The tab that turns gems and adverts into coins.</summary>
public sealed class ShopDefaultSection : ShopSectionBase
{
    [Authored] public SoftCurrencyExchangeUiElement Exchange { get; private set; } = null!;

    public override SectionController Controller => Manager.DefaultSection;

    protected override ChangeableValue<bool> LocalNotification => Manager.IsDefaultSectionNotification;

    protected override IReadOnlyList<SectionEntityInfo> InfosOf(ShopConfig shop) => shop.DefaultSectionElements;
}

public sealed class ShopOffersSection : ShopSectionBase
{
    public override SectionController Controller => Manager.OffersSection;

    protected override ChangeableValue<bool> LocalNotification => Manager.IsOffersSectionNotification;

    protected override IReadOnlyList<SectionEntityInfo> InfosOf(ShopConfig shop) => shop.OffersSectionElements;
}

/// <summary>Says that there is nothing while a tab of the shop has nothing to show.</summary>
public sealed class EmptySwitcherSectionExt : SectionExt
{
    /// <summary>On while the shop's tab has something to show.</summary>
    [Authored] private SwitchableUiElementBase _availableSwitcher = null!;

    private readonly FollowPhase _shown = new();

    protected override void InitializeSectionImpl()
    {
        if (Section is ShopSectionBase shop) _shown.Follow(shop.HasAnyActiveEntity, Refresh);
    }

    protected override void DisposeSectionImpl() => _shown.StopFollowing();

    private void Refresh(bool hasAny)
    {
        _availableSwitcher.SwitchActivity(hasAny);
        Section.RefreshSize();
    }
}
