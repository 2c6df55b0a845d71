/*
 * Leads the player to the shop in two steps, pointing at the main screen's shop button until the
 * shop is active and then at the exchange's spend button; collecting the exchange completes the
 * lesson.
 */
using Farmstead.Core;
using Farmstead.Offers;

namespace Farmstead.Levels;

/// <summary>Teaches the way to the shop, where the first exchange costs nothing.</summary>
public sealed class ShopTutorialLevelExt : LocalTutorialExt
{
    public const int OpenShopStep = 0;
    public const int BuyFreeStep = 1;

    private ShopScreen? _shopScreen;

    private SoftCurrencyExchangeUiElement Exchange => _shopScreen!.DefaultSection.Exchange;

    public override int StepsCount => BuyFreeStep + 1;

    protected override bool IsAtPlace => IsOpen(nameof(ShopScreen));

    /// <summary>
    /// Lets a player who leaves the shop put the lesson off through TryLeaveForLater, where it
    /// would otherwise complete at once.
    /// </summary>
    protected override bool HasPresent => true;

    protected override void ClearData()
    {
        base.ClearData();
        _shopScreen = null;
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        var shop = _shopScreen = Watch<ShopScreen>();
        var exchange = shop.DefaultSection.Exchange;
        exchange.OnCollect += CompleteAndHide;
        this.AtEnd(() =>
        {
            exchange.OnCollect -= CompleteAndHide;
            // Undoes the switch-off in CalculateStep, which would otherwise outlast the hint.
            shop.DefaultSection.SwitchActiveScroll(true);
        });
    }

    protected override void CalculateStep()
    {
        if (_shopScreen!.IsActive)
        {
            _shopScreen.Sections.SelectSection(_shopScreen.DefaultSection.Index, isAnimate: false);
            _shopScreen.DefaultSection.SwitchActiveScroll(false);
        }
        // With the shop active this goes to step 1, and SetStep then reports step 0 as completed.
        SetStep(_shopScreen.IsActive ? BuyFreeStep : OpenShopStep);
    }

    protected override void RefreshTutorialInfoImpl()
    {
        if (Step == BuyFreeStep) PointAtWidget(Step, Exchange.SpendButton);
        else if (MainScreen?.ShopButton is { } button) PointAtWidget(Step, button);
    }
}
