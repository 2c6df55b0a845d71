/*
 * Fills a row from an `ISkinHandler`: its rewards become the dropdown's options, three buttons
 * call the handler's bulk actions directly, and the fourth collects the reward picked in the
 * dropdown.
 */
using Farmstead.Core;
using Farmstead.Skins;

namespace Farmstead.DebugMenu;

/// <summary>A row of the debug menu that gives and takes clothes of one kind.</summary>
public sealed class SkinUiElement : UiElementBase
{
    [Authored] private Button _addAllButton = null!;
    [Authored] private Button _unlockAllButton = null!;
    [Authored] private Button _clearAllButton = null!;
    [Authored] private Button _addSelectedSkinButton = null!;
    [Authored] private Dropdown _skinSelect = null!;

    /// <summary>The picture of one piece of clothing in the debug menu.</summary>
    [Authored] private Image _skinImage = null!;

    public void Initialize(ISkinHandler handler)
    {
        // The option's text must stay the file name, because `AddSelected` finds the reward by
        // comparing the two.
        _skinSelect.Add(handler.AvailableSkinsRewards.Values.Select(
            static skin => new DropdownOption { Text = skin.FileName, Sprite = skin.Sprite }));
        if (handler.AvailableSkinsRewards.Values.FirstOrDefault() is { } first) _skinImage.Sprite = first.Sprite;
        this.Hear(_addAllButton, handler.AddAll);
        this.Hear(_unlockAllButton, handler.UnlockAll);
        this.Hear(_clearAllButton, handler.ReturnSkinsToDefault);
        this.Hear(_addSelectedSkinButton, () => AddSelected(handler));
    }

    /// <summary>
    /// Searches the handler's rewards anew at each press; the first with the chosen file name is
    /// collected, and without a match nothing happens.
    /// </summary>
    private void AddSelected(ISkinHandler handler) =>
        handler.AvailableSkinsRewards.Values.FirstOrDefault(
            skin => skin.FileName == _skinSelect.ValueText)?.LockedData.Collect(MarketingManager.ChangeInfo);
}
