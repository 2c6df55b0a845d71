using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>The button that opens the sets of clothes, and shows when more of one could be worn.</summary>
public sealed class KitsOpenButton : IndicatorUiButton
{
    public override void Show()
    {
        base.Show();
        this.Follow(LocalSkinsHandler.Instance.KitsController.IsNotification, SetIndicatorValue);
    }

    protected override void Click() => ScreensManager.Instance.ShowPopup<InventoryKitsPopup>();
}

/// <summary>Tells of every set of clothes what the player has of it and what it brings, the simplest first.</summary>
public sealed class InventoryKitsPopup : PopupBase
{
    [Authored] private SceneObject _root = null!;
    [Authored] private InventoryKitUiElement _kitPrefab = null!;

    private readonly List<InventoryKitUiElement> _items = [];

    protected override void ShowImpl()
    {
        var kits = LocalSkinsHandler.Instance.KitsController.Kits.Values
            .OrderBy(static kit => kit.KitConfig.Rarity?.Weight).ThenBy(static kit => kit.KitConfig.Name, StringComparer.Ordinal);
        foreach (var kit in kits)
        {
            var view = PoolUtils.GetFromPool(_kitPrefab, _root);
            view.Object.MoveToFront();
            view.Initialize(kit, this);
            _items.Add(view);
        }
    }

    protected override void HideImpl()
    {
        // The player has seen all sets of clothes: none of them is news any more.
        foreach (var view in _items) view.KitInfo?.DisableNotification();
        PoolUtils.ReturnAll(_items, static view => view.Dispose());
    }
}
