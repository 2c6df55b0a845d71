using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Sells as many coins as the level earns in some time.</summary>
public sealed class SoftCurrencyExchangeUiElement : Component, IScreenComponent, IShopUiElement
{
    /// <summary>The key under which the shop's exchange for coins says whether the player can pay for it.</summary>
    public const string ExchangeSpendKey = "exchange";

    /// <summary>Nobody is sold less than this share of what they have already, such as after a night.</summary>
    private const double LeastShare = 0.05;

    [Authored] private Image? _rewardImage;

    /// <summary>Says what money is offered: the market has its own.</summary>
    [Authored] private TextUniversal _nameText = null!;

    [Authored] private TextUniversal _rewardText = null!;

    /// <summary>The text of the offered coins, with {0} for how many they are.</summary>
    [Authored] private string _rewardTextFormat = "{0}";

    /// <summary>Answers a press when the player has far more than the shop would give.</summary>
    [Authored(Text = true)] private string _tooLittleText = "";

    [Authored] public MultiStateUiController SpendButton { get; private set; } = null!;
    [Authored] private CurrencyExchangeConfig _exchangeConfig = null!;

    private double _income;
    private MultiplierInfo _currentInfo = null!;

    /// <summary>Raised when the player has exchanged money for coins.</summary>
    public event Action? OnCollect;

    /// <summary>
    /// The exchange of money for coins has its turn after its button, which forgets its prices when it is hidden.
    /// </summary>
    public float Order => 1;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public string Id => _currentInfo.AnalyticsKey;

    public string Category => "exchange";

    public string PurchaseType => SpendButton.AnalyticsPrefix;

    public void Create() => SpendButton.SpendImpl!.SetSpendInfo(_exchangeConfig.SpendInfo, false);

    public void Show()
    {
        RefreshIncome();
        ShowPrice();
        if (_rewardImage is not null) _rewardImage.Sprite = _exchangeConfig.RewardInfo.UiInfo("").Sprite;
        _nameText.SetText("{0}", _exchangeConfig.RewardInfo.UiInfo("").Name);
        this.Hear(SpendButton, Collect);
        this.Hear(ProfitService.Instance.GiftIncome, RefreshIncome);
        this.HearBalance(LevelCurrencyHandler.Instance, RefreshIncome);
        SpendButton.OnFailedEvent += Explain;
        this.AtEnd(() => SpendButton.OnFailedEvent -= Explain);
    }

    /// <summary>
    /// Shows what coins cost in the shop's exchange. The first exchange is a present, also for a player who comes here before
    /// the lesson leads the way.
    /// </summary>
    private void ShowPrice() =>
        SpendButton.SetSpecificState(ShopManager.Instance.HasPresent ? SpendButton.FreeImpl : SpendButton.DefaultState);

    private void RefreshIncome()
    {
        _currentInfo = _exchangeConfig.ResultMultiplierInfo;
        _income = Math.Round(ProfitService.Instance.GiftIncome.Value * _currentInfo.Multiplier);
        _rewardText.SetText(_rewardTextFormat, StringUtils.BigNumberToString(_income));
        SpendButton.SpendImpl!.CanSpend.SetValue(ExchangeSpendKey, _income > LeastShare * LevelCurrencyHandler.Instance.Balance);
    }

    private void Explain()
    {
        if (SpendButton.InvokeEventKey == ExchangeSpendKey && _income > 0)
            ToastManager.Instance.ShowToast(new TextualToastInfo { Text = _tooLittleText, DelayToHide = 2 });
    }

    private void Collect()
    {
        var wasFree = SpendButton.CurrentState == SpendButton.FreeImpl;
        var change = new ResourceChangeInfo(VisualRoot.FindPlacement(), Id, PurchaseType);
        new CommonRewardEntity(_exchangeConfig.RewardInfo, _income).TryPlayAnimation(
            new RewardAnimationInfo(RewardCollectType.Immediate, change),
            new CurrencyAnimationSpawnInfo(SpendButton.Transform.Position, null));
        ShopManager.Instance.SendPurchase(this);
        OnCollect?.Invoke();
        ShopManager.Instance.TakePresent();
        // The shop's exchange for coins was free and has a price now: a second press must not pay it by accident.
        if (wasFree) SpendButton.Object.RestAfterPresent();
        ShowPrice();
        RefreshIncome();
    }
}
