using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Economy;

/// <summary>
/// Offers one of the next upgrades for an advert or a special price, as long as the player cannot pay it otherwise. What answers a
/// question of the place is left to the player.
/// </summary>
[Authored]
public sealed class UpgradesSpecialController : IFollower
{
    /// <summary>
    /// The least minutes of income that count for the special price: also where the next upgrade is near, most coins go into
    /// stalls first.
    /// </summary>
    private const double MinMinutes = 3;

    /// <summary>The most minutes of income that count for it.</summary>
    private const double MaxMinutes = 240;

    /// <summary>
    /// The one that brings most is offered, out of those that cost up to so many times as much as the next one.
    /// </summary>
    private const double Reach = 3;

    /// <summary>How many upgrades at the start of the list are never offered; -1 offers none at all.</summary>
    [Authored] private int _upgradesSkipCount = -1;

    /// <summary>How many adverts can pay until new ones come.</summary>
    [Authored] public int AdCount { get; private set; }

    /// <summary>How many upgrades at the end of the list are only sold for the special price.</summary>
    [Authored] private int _lastCountForSpend;

    /// <summary>How long after the first used advert all are there again.</summary>
    [Authored] private TimeSpan _adCooldown;

    /// <summary>How an advert pays.</summary>
    [Authored] private AdMultiStateInfo _adStateInfo = new();

    /// <summary>
    /// How the special price is paid: so much for each minute in which the stalls could earn the upgrade's own price.
    /// </summary>
    [Authored] private SpendMultiStateInfo _spendStateInfo = new();

    private SpendMultiStateInfo? _currentPrice;
    private LevelBoostersController _upgrades = null!;
    private CommonDateManager _dateManager = null!;

    /// <summary>Kept here, for the game goes on for a moment when the player has deleted all records.</summary>
    private BoostersSaveData _save = null!;

    /// <summary>How many adverts can still pay, in whatever place.</summary>
    public ChangeableValue<int> AdsLeft => _save.SpecialAdLeft;

    /// <summary>
    /// Whether another upgrade may be offered; not while the player looks at this one, when only a purchase replaces it.
    /// </summary>
    public ChangeableValue<bool> CanRefreshSpecial { get; } = new(true);

    public ChangeableValueObject<LevelBoosterInfo> CurrentSpecialUpgrade { get; } = new();

    /// <summary>How the offered upgrade is paid.</summary>
    public ChangeableValueObject<MultiButtonStateInfo> CurrentStateInfo { get; } = new();

    /// <summary>How long the player has to wait until an advert pays for it; none when one does already, or never will.</summary>
    public TimeSpan? TimeToAdvert =>
        CanBePaidByAdvert && _save.SpecialAdLeft.Value == 0 ? _save.SpecialAdResetDate - _dateManager.Now : null;

    private bool CanBePaidByAdvert => CurrentSpecialUpgrade.Value is { } special && TakesAdverts(special);

    public void Create(LevelBoostersController controller) => _upgrades = controller;

    public void Initialize()
    {
        _dateManager = CommonDateManager.Instance;
        _save = StovanicSave.Instance.GetData<BoostersSaveData>()!;
        this.Hear(_save.SpecialAdLeft, OnAdLeftChanged);
        this.EverySecond(TryResetAds);
        TryResetAds();
        _upgrades.OnBoosterPurchased += RefreshCurrentUpgrade;
        this.AtEnd(() => _upgrades.OnBoosterPurchased -= RefreshCurrentUpgrade);
        this.Hear(_upgrades.Payer, RefreshIfAllowed);
        this.Hear(CanRefreshSpecial, RefreshIfAllowed);
        RefreshCurrentUpgrade();
        this.Follow(CurrentSpecialUpgrade, RefreshState);
    }

    public void Dispose() => this.StopFollowing();

    /// <summary>The player has paid for it.</summary>
    public void ActivateSpecial(ResourceChangeInfo changeInfo)
    {
        if (CurrentSpecialUpgrade.Value is not { } special) return;
        if (CurrentStateInfo.Value == _adStateInfo) _save.SpecialAdLeft.Value--;
        _upgrades.Purchase(special, changeInfo);
    }

    private void RefreshIfAllowed()
    {
        if (CanRefreshSpecial.Value) RefreshCurrentUpgrade();
    }

    private void RefreshCurrentUpgrade()
    {
        if (_upgradesSkipCount == -1) return;
        // While the next one waits for its station, a letter would pay one that is far dearer.
        var next = _upgrades.FindNext(withAnswers: false, withWaiting: true);
        var isOffered = next?.Index >= _upgradesSkipCount && next.IsForSale && !next.CanPurchase;
        if (!isOffered) CurrentSpecialUpgrade.Value = null;
        else if (CurrentSpecialUpgrade.Value is not { IsForSale: true, CanPurchase: false }) CurrentSpecialUpgrade.Value = FindBest(next!);
        RefreshState();
    }

    private LevelBoosterInfo FindBest(LevelBoosterInfo next)
    {
        var near = _upgrades.BoosterInfos.Skip(_upgradesSkipCount).Where(info => info == next || (TakesAdverts(info)
            && info is { IsForSale: true, IsAnswer: false } && info.ResultPrice.Value <= Reach * next.ResultPrice.Value)).ToList();
        foreach (var info in near) info.RefreshGain(_upgrades.Main);
        return near.MaxBy(static info => info.Gain)!;
    }

    private bool TakesAdverts(LevelBoosterInfo info) => info.Index < _upgrades.BoosterInfos.Count - _lastCountForSpend;

    private void RefreshState() =>
        CurrentStateInfo.Value = CanBePaidByAdvert && _save.SpecialAdLeft.Value > 0 ? _adStateInfo : FindPrice();

    /// <summary>The answer stays the same until the price changes, since whoever shows a new one begins anew.</summary>
    private SpendMultiStateInfo FindPrice()
    {
        var minutes = CurrentSpecialUpgrade.Value is { } special ? special.ResultPrice.Value / _upgrades.IncomeInMinute : 0;
        var price = Math.Ceiling(Math.Clamp(minutes, MinMinutes, MaxMinutes) * _spendStateInfo.SpendInfo.Value);
        if (_currentPrice?.SpendInfo.Value != price)
            _currentPrice = new SpendMultiStateInfo(new CommonSpendInfo(_spendStateInfo.SpendInfo) { Value = price });
        return _currentPrice;
    }

    private void OnAdLeftChanged(int left)
    {
        if (left != AdCount && _save.SpecialAdResetDate == DateTime.MinValue)
            _save.SpecialAdResetDate = _dateManager.Now + _adCooldown;
        RefreshState();
    }

    private void TryResetAds()
    {
        if (_save.SpecialAdLeft.Value == AdCount) return;
        _save.SpecialAdResetDate = _dateManager.LimitWait(_save.SpecialAdResetDate, _adCooldown);
        if (_save.SpecialAdResetDate >= _dateManager.Now) return;
        _save.SpecialAdLeft.Value = AdCount;
        _save.SpecialAdResetDate = DateTime.MinValue;
    }
}
