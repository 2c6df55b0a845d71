using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Money;

// The classes below are the ways in which the player can pay for something.

/// <summary>A payment with one currency.</summary>
public abstract class CurrencySpendSettings<THandler> : SpendSettingsBase
    where THandler : Singleton<THandler>, ISpendImplementation, ICurrencyHandler, IHandler, new()
{
    public override bool Takes(RewardSO reward) => reward is CurrencyRewardSO<THandler>;

    protected override ISpendImplementation DefaultImplementation => Singleton<THandler>.Instance;
}

public class CoinsSpendSettings : CurrencySpendSettings<CoinsCurrencyHandler>
{
    protected override void FailSpend() => ToastManager.Instance.ShowNoMainCurrency();
}

/// <summary>A price that can be raised in steps.</summary>
public sealed class IncreasedSpendMainValueSettings : CoinsSpendSettings
{
    [Authored] private int _mainCurrencyValue;

    /// <summary>How much the price rises with each purchase.</summary>
    [Authored] private int _increaseDeltaValue;

    public override double SpendValue => SpendOffsetMultiplier * _increaseDeltaValue + _mainCurrencyValue;
}

public sealed class KeysCurrencySpendSettings : CurrencySpendSettings<KeysCurrencyHandler>;

public sealed class SpendPremiumValueSettings : CurrencySpendSettings<PremiumMoneyHandler>;

public sealed class BarnUpgradeCurrencySpend : CurrencySpendSettings<BarnUpgradeCurrencyHandler>;

/// <summary>A price that is paid with the currency of the current level.</summary>
public sealed class LevelCurrencySpendSettings : CurrencySpendSettings<LevelCurrencyHandler>;

/// <summary>A price that takes the same amount of several currencies at once.</summary>
public sealed class GroupSpendValueSettings : SpendSettingsBase
{
    [Authored] private List<SpendSettingsBase> _spends = [];

    protected override ISpendImplementation DefaultImplementation => new GroupSpendImplementation(_spends);
}

/// <summary>A price that is paid by watching an advert.</summary>
public sealed class SpendForAdSettings : SpendSettingsBase
{
    /// <summary>Names the place of the advert in the statistics.</summary>
    [Authored] private string _placement = "free_reward_for_ad";

    [Authored(Text = true)] private string _text = "Free";

    protected override ISpendImplementation DefaultImplementation => AdvertisementManager.Instance;

    public override string GetText(double spendValue) => _text;

    public override void TrySpendValue(SpendInfo spendInfo)
    {
        AdvertisementManager.Instance.NextVideoPlacement = _placement;
        base.TrySpendValue(spendInfo);
    }
}
