using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>Shows a set of clothes, or that there is none.</summary>
public sealed class InventoryItemKitUiElement : Component
{
    /// <summary>On while there is a set to show.</summary>
    [Authored] private SwitchableUiElementBase? _switcher;

    [Authored] private Image? _setIcon;
    [Authored] private TextUniversal? _setName;
    [Authored] private RarityUiElementBase? _rarity;

    public void Initialize(ItemSetConfig? set)
    {
        _switcher?.SwitchActivity(set is not null);
        if (set is null) return;
        _setIcon?.Sprite = set.Icon;
        _setName?.SetText(set.SetName, true);
        if (set.Rarity is { } rarity) _rarity?.Initialize(rarity);
    }
}
