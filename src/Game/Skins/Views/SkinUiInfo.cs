using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>
/// How a piece of clothing is shown in some place of the interface. What is left out comes from its general look.
/// </summary>
public sealed class SkinUiInfo : IUiInfo
{
    /// <summary>The place where it looks like this; see <see cref="SkinUiInfoTag"/>.</summary>
    [Authored(Words = typeof(SkinUiInfoTag))] public string Tag { get; private set; } = "";

    /// <summary>Shows the piece of clothing in this place of the interface.</summary>
    [Authored, ResourceLink(typeof(SkinView))] private ResourceAssetLink? _uiElement;

    [Authored] public Vector2? Size { get; private set; }

    /// <summary>How the player gets the piece; {0} is the number of adverts.</summary>
    [Authored(Text = true, Optional = true)] public string WayText { get; private set; } = "";

    /// <summary>A mark for the views of the piece of clothing: what it means is up to each of them.</summary>
    [Authored] private bool? _customBool1;
    [Authored] private bool? _customBool2;

    public SkinView? UIElement => _uiElement?.GetLoadedAssetAs<SkinView>();

    public bool CustomBool1 => _customBool1 ?? false;

    public bool CustomBool2 => _customBool2 ?? false;

    public void SetupFromInfo(IUiInfo? sourceInfo)
    {
        if (sourceInfo is not SkinUiInfo source) return;
        _uiElement ??= source._uiElement;
        Size ??= source.Size;
        if (WayText.Length == 0) WayText = source.WayText;
        _customBool1 ??= source._customBool1;
        _customBool2 ??= source._customBool2;
    }

    public override string ToString() => $"Tag:{Tag} Ui:{UIElement} Size:{Size}";
}

/// <summary>Names for the places of the interface that show clothes, each of which can show them in its own way.</summary>
public static class SkinUiInfoTag
{
    public const string Reward = "Reward";
    public const string InventoryItem = "InventoryItem";
    public const string WornItem = "WornItem";
    public const string AdsItem = "AdsItem";
    public const string ForVisit = "ForVisit";
    public const string ForSale = "ForSale";
    public const string PercentProgressItem = "PercentProgressItem";
    public const string UpgradeItemPopup = "Upgrade_Item_Popup";
    public const string BlueprintPopup = "Blueprint_Popup";
    public const string ItemMergePopup = "Blueprint_Create_Popup";
    public const string ItemMergePopup_Main = "Blueprint_Create_Popup_Main";
}

public sealed class SkinUiInfoContainer : UiInfoContainer<SkinUiInfo, SkinUiInfoContainer>;

public sealed class SkinSpecificUiInfoSetups : SpecificUiInfoSetups<SkinUiInfo>;

public sealed class SkinAdditionalUiInfoSetups : AdditionalUiInfoSetups<SkinUiInfo>;
