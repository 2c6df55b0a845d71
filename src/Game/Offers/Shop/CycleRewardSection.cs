/*
 * Places a recurring gift in the shop: the info holds the authored settings and creates the
 * entity, which joins the gift's config to its saved state and fills a pooled view with the
 * result. CreateImpl has to run before CreateUiElement and InitializeImpl, because both use the
 * CycleRewardEntity that it sets. A ShopViewExt on the view gets the section's Id and passes
 * itself to the ShopManager when the gift is taken.
 */
using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A gift of the shop that comes again and again.</summary>
public sealed class CycleRewardSectionInfo : SectionEntityInfo, IPlacedSectionInfo, ISelfChecking
{
    [Authored(Distinct = true)] public CycleRewardConfig CycleRewardConfig { get; private set; } = null!;

    [Authored] public SectionViewPlacement ViewPlacement { get; private set; }

    public override SectionEntity CreateEntity() => new CycleRewardSectionEntity(this);

    public IEnumerable<string> FindMistakes()
    {
        if (Id.Length == 0) yield return "A gift of the shop needs an \"id\": all without one are taken together.";
        if (!CycleRewardConfig.InfoExts.OfType<ViewInfoExt>().Any(static look => look.Tag == ViewTag.Default))
            yield return $"{CycleRewardConfig.AssetPath} needs a ViewInfoExt without \"tag\": nobody would see it in the shop.";
    }
}

public sealed class CycleRewardSectionEntity(CycleRewardSectionInfo info) : SectionEntity, IUiElementSectionEntity
{
    public CycleRewardEntity CycleRewardEntity { get; private set; } = null!;

    /// <summary>
    /// The name for statistics, not the info.Id under which the state is saved.
    /// </summary>
    public string Id => info.AnalyticsName;

    public SectionViewPlacement ViewPlacement => info.ViewPlacement;

    public Component? CreateUiElement(Rectangle root)
    {
        // Null means that the gift has no default look; FindMistakes reports such a config.
        if (CycleRewardEntity.GetViewPrefab(ViewTag.Default) is not { } template) return null;
        var view = PoolUtils.GetFromPool(template, root.Object);
        view.Setup(CycleRewardEntity);
        // Set at each creation, since a view from the pool may still carry another section's Id.
        if (view.TryGetExt<ShopViewExt>(out var report)) report.Id = Id;
        return view;
    }

    protected override void CreateImpl()
    {
        // The saved state is found by info.Id, so changing that id in the config parts the gift
        // from its earlier state.
        CycleRewardEntity = new CycleRewardEntity(
            info.CycleRewardConfig, Section.ShopManager.SaveData.CycleRewardSections.ExtractValue(info.Id));
    }

    protected override void InitializeImpl() =>
        this.Follow(CycleRewardEntity.IsNotification, isOn => IsNotification.Value = isOn);
}

/// <summary>Tells the statistics when a gift of the shop is taken.</summary>
public sealed class ShopViewExt : ViewExt, IShopUiElement
{
    /// <summary>The kind of the gift, for the statistics.</summary>
    [Authored] public string Category { get; private set; } = "";

    public string Id { get; set; } = "";

    public ICanvasVisual VisualRoot => View.VisualRoot;

    public SceneObject Object => View.Object;

    public string PurchaseType => View.States?.AnalyticsPrefix ?? "";

    public override void SuccessPurchase() => ShopManager.Instance.SendPurchase(this);
}
