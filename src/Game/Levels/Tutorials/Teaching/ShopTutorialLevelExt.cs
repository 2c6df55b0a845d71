using Farmstead.Offers;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Teaches the way to the shop, where the first exchange costs nothing.</summary>
public sealed class ShopTutorialLevelExt : LocalTutorialExt
{
    public const int OpenShopStep = 0;
    public const int BuyFreeStep = 1;

    private ShopScreen? _shopScreen;

    private SoftCurrencyExchangeUiElement Exchange => _shopScreen!.DefaultSection.Exchange;

    protected override void ClearData()
    {
        base.ClearData();
        _shopScreen = null;
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _shopScreen = ScreensManager.Instance.GetScreen<ShopScreen>()!;
        _shopScreen.OnShownGlobal += CalculateStep;
        _shopScreen.OnHideGlobal += CalculateStep;
        Exchange.OnCollect += Finish;
    }

    protected override void UnsubscribeShowed()
    {
        base.UnsubscribeShowed();
        _shopScreen!.OnShownGlobal -= CalculateStep;
        _shopScreen.OnHideGlobal -= CalculateStep;
        Exchange.OnCollect -= Finish;
        _shopScreen.DefaultSection.SwitchActiveScroll(true);
        if (_shopScreen.IsActive) Exchange.SetDefaultPrice();
    }

    protected override void CalculateStep()
    {
        base.CalculateStep();
        if (_shopScreen!.IsActive)
        {
            _shopScreen.Sections.SelectSection(_shopScreen.DefaultSection.Index, isAnimate: false);
            _shopScreen.DefaultSection.SwitchActiveScroll(false);
            Exchange.SetFreePrice();
        }
        SetStep(_shopScreen.IsActive ? BuyFreeStep : OpenShopStep);
    }

    protected override void RefreshTutorialInfoImpl()
    {
        base.RefreshTutorialInfoImpl();
        if (Step == BuyFreeStep) PointAtWidget(Step, Exchange.SpendButton);
        else if (MainScreen?.ShopButton is { } button) PointAtWidget(Step, button);
    }

    private void Finish() => CompleteAndHide();
}
