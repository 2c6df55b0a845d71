using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>
/// The button that opens the wardrobe, and shows when there is something new in it or something better to wear, until the
/// player has been there, and while a chest waits to be opened there.
/// </summary>
public sealed class OpenInventoryButton : IndicatorUiButton
{
    private static LocalSkinsHandler Skins => LocalSkinsHandler.Instance;

    public override void Show()
    {
        base.Show();
        foreach (var store in Skins.Handlers)
        {
            this.Hear(store.CanNotifyButton, RefreshIndicator);
            store.OnChangeAnyNew += RefreshIndicator;
            this.AtEnd(() => store.OnChangeAnyNew -= RefreshIndicator);
        }
        this.Hear(Skins.HasNews, RefreshIndicator);
        this.Hear(ChestsHandler.Instance.Count, RefreshIndicator);
        this.Follow(Skins.KitsController.IsNotification, RefreshIndicator);
    }

    protected override void Click() => LocalGameManager.Instance.ShowInventory();

    private void RefreshIndicator() => SetIndicatorValue(ChestsHandler.Instance.HasAnyChest || (Skins.HasNews.Value
        && (Skins.KitsController.IsNotification.Value
            || Skins.Handlers.Any(static store => store.CanNotifyButton.Value || store.HasAnyNewSkin))));
}
