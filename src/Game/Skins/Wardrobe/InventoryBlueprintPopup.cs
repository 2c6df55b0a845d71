using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>A request to show a drawing for clothes.</summary>
public sealed class InventoryBlueprintPopupShowInfo : PopupShowInfo
{
    public required BlueprintSkinExt BlueprintData { get; init; }

    /// <summary>Whether the drawing can be used from here; else the window only informs.</summary>
    public bool WithButton { get; init; } = true;

    /// <summary>Whether the window says why not.</summary>
    public bool WithBanner { get; init; }
}

/// <summary>Tells what a drawing makes, and of which pieces of clothing.</summary>
public sealed class InventoryBlueprintPopup : PopupBase
{
    /// <summary>What the drawing makes.</summary>
    [Authored] private SkinView _blueprintElement = null!;

    [Authored] private TextUniversal _skinName = null!;
    [Authored] private Button _createButton = null!;
    [Authored] private SwitchableUiElementBase _canCreateSwitchable = null!;

    /// <summary>On while the drawing can be used from here.</summary>
    [Authored] private SwitchableUiElementBase _buttonSwitchable = null!;

    /// <summary>The banner on which the window says why the drawing cannot be used from here.</summary>
    [Authored] private SwitchableUiElementBase _bannerSwitcher = null!;

    [Authored] private SceneObject _itemsRoot = null!;
    [Authored] private ProgressIncomeProfitUiElement _incomeProfitUpgradeUiElement = null!;
    [Authored] private ProfitsViewsContainer _profitsUiContainer = null!;

    /// <summary>What is seen while the player does not have the drawing, and while they have it.</summary>
    [Authored] private SwitcherValueContainer<SkinState> _stateSwitcher = new();

    /// <summary>The words for a player who would have to take off a piece of clothing first.</summary>
    [Authored(Text = true)] private string _wornWords = "";

    [Authored(Text = true)] private string _missingWords = "";

    private readonly List<SkinView> _items = [];
    private BlueprintSkinExt? _blueprint;

    /// <summary>Why the drawing could not be used last. Kept, since the same short notice is not shown twice at a time.</summary>
    private TextualToastInfo? _said;

    protected override void ShowImpl()
    {
        if (ShowData is not InventoryBlueprintPopupShowInfo info) return;
        var blueprint = _blueprint = info.BlueprintData;
        // A piece that the drawing needs may have become better since.
        blueprint.RefreshCanCreate();
        var result = (IItemSkinReward)blueprint.Result;
        _blueprintElement.Initialize(result.LockedData, this);
        _skinName.SetText(result.ValueText, true);
        _incomeProfitUpgradeUiElement.Initialize(result, 0, result.MaxLevel);
        _profitsUiContainer.Show(result.CharacterSkinInfo, 0, this);
        _buttonSwitchable.SwitchActivity(info.WithButton);
        _bannerSwitcher.SwitchActivity(info.WithBanner);
        blueprint.OnRefreshMergeInfo += Refresh;
        this.AtEnd(() => blueprint.OnRefreshMergeInfo -= Refresh);
        Refresh();
        this.Follow(blueprint.CanCreate, _canCreateSwitchable.SwitchActivity);
        this.Hear(_createButton, Make);
    }

    protected override void HideImpl()
    {
        SkinViews.Release(_items);
        _profitsUiContainer.Dispose();
        _blueprintElement.Dispose();
        _blueprint = null;
    }

    private void Refresh()
    {
        _stateSwitcher.ApplyState(_blueprint!.Count > 0 ? SkinState.Unlocked : SkinState.Locked);
        SkinViews.Release(_items);
        foreach (var piece in _blueprint.MergeInfos)
            _items.Add(SkinViews.Create(piece.Data, _itemsRoot, SkinUiInfoTag.BlueprintPopup, this));
    }

    private void Make()
    {
        if (_blueprint is not { } blueprint) return;
        if (!blueprint.CanCreate.Value)
        {
            var isMissing = blueprint.MergeInfos.Any(static piece => piece.Data.CurrentSkinState.Value == SkinState.Locked);
            var words = isMissing ? _missingWords : _wornWords;
            if (_said?.Text != words) _said = new TextualToastInfo { Text = words, DelayToHide = 2 };
            ToastManager.Instance.ShowToast(_said);
            return;
        }
        ScreensManager.ShowPopup<CreateBlueprintPopup>(new CreateBlueprintPopupShowInfo { BlueprintSkinData = blueprint });
        ClosePopup();
    }
}
