using Farmstead.Cafe;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>The reward for a piece of clothing. Whatever amount is given, it is one piece.</summary>
public abstract class SkinRewardSO<THandler, TData> : CustomizableRewardSO<THandler, TData>, ISkinReward
    where THandler : SkinsResourcesHandler<THandler, TData>, new()
    where TData : SkinExtendData, new()
{
    /// <summary>The name, as the player reads it.</summary>
    [Authored(Text = true, Distinct = true)] private string _skinName = "";

    /// <summary>The kind of clothing, as its store is called.</summary>
    [Authored(Words = typeof(SkinTypes))] private string _skinType = "";

    /// <summary>What the piece of clothing costs where it is for sale.</summary>
    [Authored] public CommonSpendInfo PurchaseSpendInfo { get; private set; } = new();

    /// <summary>The picture while the player does not have the piece.</summary>
    [Authored] public Sprite? InactiveSprite { get; private set; }

    /// <summary>Says which view shows the piece in which place.</summary>
    [Authored] private UiInfoSetups _uiInfoSetups = new ComplexUiInfoSetups();

    /// <summary>Specialities, such as how else to get the piece.</summary>
    [Authored] private List<SkinConfigExt> _configExts = [];

    public override string RewardType => _skinType;

    public override string Name => _skinName;

    public virtual string SkinType => _skinType;

    public string OldSkinId => FileName[(FileName.LastIndexOf('/') + 1)..];

    public abstract string SkinRarity { get; }

    public abstract string AnalyticsRarity { get; }

    public bool IsDefault { get; set; }

    public Sprite? Sprite => UiInfo(null).Sprite;

    public abstract SkinInfo SkinInfo { get; }

    public ISkinHandler SkinHandler => Handler;

    public IReadOnlyList<SkinConfigExt> SkinConfigExts => _configExts;

    public override bool CanCollect => Handler.CanCollectDuplicate || !Handler.HasResource(this);

    /// <summary>The places of the interface in which every such piece is shown sooner or later.</summary>
    protected virtual string[] Places =>
        [SkinUiInfoTag.InventoryItem, SkinUiInfoTag.UpgradeItemPopup, SkinUiInfoTag.ItemMergePopup_Main];

    public override string TextForValue(double value) => _skinName;

    public SkinUiInfo SkinUiInfo(string tag) => SkinUiInfoContainer.Instance.GetInfo(Id, tag, _uiInfoSetups);

    public SkinRewardEntity SkinEntity(int index) => Handler.GetEntityForId(Id, index)
        ?? throw new InvalidOperationException($"{FileName} is missing among the \"availableSkins\" of {Handler.Config.Name}.");

    public virtual string ExtendAnalyticsName(SkinRewardEntity entity) => AnalyticsName;

    public override IEnumerable<string> FindMistakes()
    {
        foreach (var mistake in base.FindMistakes()) yield return mistake;
        foreach (var place in Places.Concat(_configExts.Select(static ext => ext.OfferTag)))
        {
            var look = new SkinUiInfo();
            _uiInfoSetups.Setup(look, place);
            if (place.Length > 0 && look.UIElement is null) yield return $"Something to wear needs a \"uiElement\" in its looks for \"{place}\".";
        }
        if (PurchaseSpendInfo.Value <= 0 && _configExts.Exists(static ext => ext is ForSaleSkinConfigExt))
            yield return "What is for sale needs a \"value\" in its \"purchaseSpendInfo\".";
    }

    public override IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        foreach (var mistake in base.FindMistakes(all)) yield return mistake;
        var stores = all.OfType<SkinsResourcesConfig>().ToList();
        if (stores.Count > 0 && !stores.Exists(store => store.AvailableSkins.Contains(this)))
            yield return $"{FileName} is missing among the \"availableSkins\" of its kind: nobody could have it.";
    }

    protected override TData DataForAdd(double value) => (TData)SkinEntity(-1).SaveData;
}
