using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Skins;

// Further parts that the view of a piece of Robin's clothes can have, such as the set that it belongs to.

/// <summary>Shows how good the piece has become, and which set it belongs to.</summary>
public sealed class ItemSkinUiElementExt : SkinViewExt
{
    /// <summary>The view of the set that the piece belongs to.</summary>
    [Authored] private InventoryItemKitUiElement? _setUiElement;

    /// <summary>On for a piece that can be used up, with others, to make a better one by a drawing.</summary>
    [Authored] private SwitchableUiElementBase? _blueprintSwitcher;

    [Authored] private TextUniversal? _levelText;

    /// <summary>The text on a piece of clothing: {0} is its level.</summary>
    [Authored(Text = true)] private string _levelTextFormat = "{0}";

    /// <summary>The objects of a wardrobe cell that show the piece's level; off for the first clothes, which have none.</summary>
    [Authored] private SwitchableUiElementBase? _levelSwitcher;

    /// <summary>On while there is material to make the piece better.</summary>
    [Authored] private IndicatorComponent? _upgradeIndicator;

    public override void SetNewEntity(SkinRewardEntity entity)
    {
        if (entity.Reward is not IItemSkinReward item) return;
        _setUiElement?.Initialize(item.CharacterSkinInfo.Set);
        _blueprintSwitcher?.SwitchActivity(item.CharacterSkinInfo.BlueprintReward is not null);
        if (_upgradeIndicator is { } indicator && entity.Exts.GetExt<LocalCharacterSkinExt>() is { } piece)
            Bound.Follow(piece.CanUpgrade, indicator.SetNotification);
    }

    public override void Refresh()
    {
        if (SkinElement.Entity is not { Reward: ILocalSkinReward reward } entity) return;
        _levelText?.SetText(_levelTextFormat, reward.Level(entity) + 1);
        _levelSwitcher?.SwitchActivity(!reward.IsDefault && SkinElement.CurrentState != SkinState.Locked);
    }
}

/// <summary>Shows the signs on the piece in the places of the interface whose look asks for them.</summary>
public sealed class ItemIconsUiElementExt : SkinViewExt
{
    /// <summary>The signs, each of which may still be off by itself.</summary>
    [Authored] private SwitchableUiElementBase _switcher = null!;

    public override void SetNewUiInfo(SkinUiInfo uiInfo) => _switcher.SwitchActivity(uiInfo.CustomBool1);
}

/// <summary>Marks a piece that is better than the worn one.</summary>
public sealed class ItemNotificationShopUiElementExt : SkinViewExt
{
    [Authored] private IndicatorComponent _indicator = null!;

    public override bool CanNotify => SkinElement.Entity?.Exts.GetExt<LocalCharacterSkinExt>()?.CanNotify.Value == true;

    public override void SetNewEntity(SkinRewardEntity entity)
    {
        if (entity.Exts.GetExt<LocalCharacterSkinExt>() is { } piece) Bound.Follow(piece.CanNotify, _indicator.SetNotification);
    }
}

/// <summary>Writes how many pieces lie here on each other. The list that has piled them says it.</summary>
public sealed class CountSkinUiElementExt : SkinViewExt
{
    [Authored] private TextUniversal _countText = null!;

    /// <summary>On while the player has several pieces alike.</summary>
    [Authored] private SwitchableUiElementBase _severalSwitcher = null!;

    public void SetCount(int count)
    {
        _severalSwitcher.SwitchActivity(count > 1);
        _countText.SetText("x{0}", count);
    }
}

/// <summary>Shows how rare the piece is.</summary>
public sealed class RaritySkinUiElementExt : SkinViewExt
{
    [Authored] private RarityUiElementBase _rarity = null!;

    public override void SetNewEntity(SkinRewardEntity entity)
    {
        if (entity.Reward is ILocalSkinReward reward) _rarity.Initialize(reward.RarityConfig);
    }
}

/// <summary>Shows an object for a piece that everybody has.</summary>
public sealed class DefaultSwitcherSkinUiExt : SkinViewExt
{
    [Authored] private SwitchableUiElementBase _defaultSwitcher = null!;

    public override void SetNewEntity(SkinRewardEntity entity) => _defaultSwitcher.SwitchActivity(entity.Reward.IsDefault);
}

/// <summary>Writes the level of the piece, and how high it can get.</summary>
public sealed class LevelRangeItemSkinUiExt : SkinViewExt
{
    [Authored] private TextUniversal _skinLevelText = null!;

    /// <summary>The text on a piece of clothing: {0} is its level, {1} the last one.</summary>
    [Authored(Text = true)] private string _skinLevelTextFormat = "{0}/{1}";

    public override void Refresh()
    {
        if (SkinElement.Entity is { Reward: ILocalSkinReward reward } entity)
            _skinLevelText.SetText(_skinLevelTextFormat, reward.Level(entity) + 1, reward.MaxLevel + 1);
    }
}

/// <summary>
/// Opens the window of the piece when that is pressed. One that everybody has leads to the others of its kind.
/// </summary>
public sealed class ItemOpenSkinUiElementExt : ActionSkinUiElementExt
{
    /// <summary>Whether a press goes to the wardrobe from elsewhere, too.</summary>
    [Authored] private bool _shouldOpenShop;

    /// <summary>Whether a player who has the piece can wear it and make it better in its window.</summary>
    [Authored] private bool _isActiveButtons = true;

    protected override void OnActionButtonClicked()
    {
        if (SkinElement.Entity is not { } entity) return;
        if (!entity.Reward.IsDefault && entity.Exts.GetExt<LocalCharacterSkinExt>() is { } piece)
            ScreensManager.Instance.ShowPopup<InventoryItemPopup>(
                new InventoryItemPopupShowInfo
                {
                    SkinData = piece,
                    IsActiveButtons = _isActiveButtons && SkinElement.CurrentState != SkinState.Locked,
                });
        else ShowOthers(entity.Reward);
    }

    private void ShowOthers(ISkinReward reward)
    {
        var wardrobe = ScreensManager.Instance.GetScreen<InventoryScreen>();
        if (wardrobe is not { IsActive: true })
        {
            if (!_shouldOpenShop) return;
            wardrobe = LocalGameManager.Instance.ShowInventory();
            ScreensManager.Instance.CloseAllPopups();
        }
        if (wardrobe?.GetSectionIndexForType(reward) is >= 0 and var index) wardrobe.SelectSection(index, isAnimate: true);
    }
}
