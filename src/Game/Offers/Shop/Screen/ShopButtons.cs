using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Opens the shop from the main screen, and shows when something waits there.</summary>
public sealed class OpenShopButton : LevelGameUiButton
{
    protected override void InitializeImpl() => this.Follow(Info!.ShopManager.IsNotification, SetIndicatorValue);

    protected override void Click() => LocalGameManager.Instance.ShowShop();
}

/// <summary>A button that leads from another window to a thing in the shop, or to what the player has of it already.</summary>
public sealed class GoToShopButton : ButtonBase
{
    [Authored] private ShopScreenOpenType _openType;

    /// <summary>The thing for sale to which the shop scrolls.</summary>
    [Authored] private ShopElementConfig? _focusElement;

    /// <summary>On while the conditions for opening the shop hold.</summary>
    [Authored] private SwitchableUiElementBase? _openSwitcher;

    [Authored] private List<CommonConditionBase> _openShopConditions = [];

    public override void Show()
    {
        base.Show();
        this.Hear(_openShopConditions, Refresh);
        Refresh();
    }

    protected override void Click()
    {
        if (_openType == ShopScreenOpenType.Chest) LocalGameManager.Instance.ShowChests();
        else LocalGameManager.Instance.ShowShop(new ShopScreenShowInfo { OpenType = _openType, FocusShopElement = _focusElement });
    }

    private void Refresh() => _openSwitcher?.SwitchActivity(CommonConditionsUtils.IsConditionsSuccess(_openShopConditions));
}

/// <summary>Opens the shop when the player's money was not enough for a price.</summary>
public sealed class OpenShopSpendButtonExt : FailSpendButtonExt
{
    public const string OpenReason = "no_currency";

    [Authored] private ShopScreenOpenType _openType;

    protected override void TargetFailSpendImpl(double target)
    {
        if (_openType != ShopScreenOpenType.None)
            LocalGameManager.Instance.ShowShop(new ShopScreenShowInfo { OpenReason = OpenReason, OpenType = _openType });
    }
}
