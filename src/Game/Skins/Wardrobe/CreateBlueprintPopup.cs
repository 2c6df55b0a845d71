using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;
using PurchaseType = Farmstead.Outside.AnalyticsKeys.PurchaseType;

namespace Farmstead.Skins;

/// <summary>A request to make a piece of clothing from a drawing.</summary>
public sealed class CreateBlueprintPopupShowInfo : PopupShowInfo
{
    public required BlueprintSkinExt BlueprintSkinData { get; init; }
}

/// <summary>Lets pieces of clothing fly into a blueprint, and gives the player the piece that it makes of them.</summary>
public sealed class CreateBlueprintPopup : MergePopupBase
{
    private readonly List<SkinView> _mergeItems = [];
    private readonly List<SkinView> _others = [];
    private BlueprintSkinExt? _blueprint;
    private SkinRewardEntity? _made;

    protected override IReadOnlyList<Component> Pieces => _mergeItems;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowData is not CreateBlueprintPopupShowInfo info) return;
        _blueprint = info.BlueprintSkinData;
        _others.Add(SkinViews.Create(_blueprint.Skin, BlueprintRoot, SkinUiInfoTag.ItemMergePopup_Main, this));
        foreach (var piece in _blueprint.MergeInfos)
            _mergeItems.Add(SkinViews.Create(piece.Data, MergeSkinsRoot, SkinUiInfoTag.ItemMergePopup, this));
        StartMerge();
    }

    protected override void HideImpl()
    {
        base.HideImpl();
        SkinViews.Release(_mergeItems);
        SkinViews.Release(_others);
        // The new piece of clothing lies somewhere among the others: the wardrobe leads to it.
        if (_made is not null && ScreensManager.GetScreen<InventoryScreen>() is { IsActive: true } wardrobe)
            wardrobe.ShowPiece(_made.Reward);
        _made = null;
    }

    protected override bool TryFinishMerge()
    {
        var change = new ResourceChangeInfo(VisualAnalyticsId, VisualAnalyticsId, PurchaseType.Untracked);
        if (_blueprint!.Merge(change) is not { } made) return false;
        _made = made;
        _others.Add(SkinViews.Create(made, NewSkinRoot, SkinUiInfoTag.ItemMergePopup_Main, this));
        return true;
    }
}
