using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>A request to make a piece of clothing better.</summary>
public sealed class InventoryItemUpgradePopupShowInfo : PopupShowInfo
{
    public required LocalCharacterSkinExt SkinReward { get; init; }
}

/// <summary>Makes a piece of clothing better by using up others. What it shows is up to its components.</summary>
public sealed class InventoryItemUpgradePopup : PopupBase
{
    protected override void ShowImpl()
    {
        if (ShowData is InventoryItemUpgradePopupShowInfo info) SkinViews.CloseWithout(this, info.SkinReward.Skin);
    }
}
