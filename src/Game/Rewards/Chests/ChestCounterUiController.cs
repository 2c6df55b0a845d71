using System.Globalization;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Shows on the main screen how many chests wait, and opens them. Now and then an advert brings one more.</summary>
public sealed class ChestCounterUiController : Component, IScreenComponent
{
    [Authored] public Button OpenChestButton { get; private set; } = null!;

    /// <summary>Brings the free chest.</summary>
    [Authored] private MultiStateUiController? _addChestButton;

    [Authored] private TextUniversal _countText = null!;

    /// <summary>
    /// The objects that are shown while the player has at least one chest, so that nothing moves beside an empty chest counter.
    /// </summary>
    [Authored] private SwitchableUiElementBase _hasChestsSwitcher = null!;

    /// <summary>On while the player has no chest but the free one.</summary>
    [Authored] private SwitchableUiElementBase? _hasFreeChestsSwitcher;

    /// <summary>The mark that tells of chests which only have to be opened.</summary>
    [Authored] private IndicatorComponent? _news;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    private static ChestsHandler Chests => ChestsHandler.Instance;

    public void Show()
    {
        this.Follow(Chests.Count, Refresh);
        this.Follow(Chests.HasFreeChest, Refresh);
        this.Hear(OpenChestButton, LocalGameManager.Instance.ShowChests);
        this.Hear(_addChestButton, TakeFreeChest);
    }

    private void Refresh()
    {
        // The free chest does not count before its advert was seen.
        _countText.SetText(Chests.Count.Value.ToString(CultureInfo.InvariantCulture), false);
        _news?.SetNotification(Chests.HasAnyChest);
        _hasChestsSwitcher.SwitchActivity(Chests.HasAnyChest || Chests.HasFreeChest.Value || Chests.SaveData.OpenedCount > 0);
        _hasFreeChestsSwitcher?.SwitchActivity(Chests.HasFreeChest.Value && !Chests.HasAnyChest);
    }

    private void TakeFreeChest()
    {
        Chests.AddAdChest(_addChestButton!.ChangeInfo);
        LocalGameManager.Instance.ShowChests();
    }
}

/// <summary>Tells other parts of the screen where the player's chests are opened.</summary>
public sealed class ChestCounterLevelScreenExt : LevelScreenExt
{
    [Authored] public ChestCounterUiController ChestCounter { get; private set; } = null!;
}
