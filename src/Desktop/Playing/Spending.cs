using System.Globalization;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Desktop;

/// <summary>Watches what a player's money goes into.</summary>
/// <param name="remarks">Takes every upgrade that was bought, and what there is to complain about with the time since when.</param>
internal sealed class Spending(List<(double Time, string What)> remarks)
{
    /// <summary>Seconds for which nobody minds that everything goes into one stall.</summary>
    private const double ShortTime = 180;

    private Level? _level;
    private double _time;
    private double _gems;
    private double _balance;
    private double _lastPrice;

    /// <summary>The stall for which the last thing was bought; empty for an upgrade.</summary>
    private string _stall = "";
    private double _stallSince;

    /// <summary>What is left of the money with which the player came back, the reward for the time away included.</summary>
    private double _purse;

    /// <summary>What costs less does not count.</summary>
    private double _trifle;

    /// <summary>The first time that gems had a use.</summary>
    public double? GemsSpent { get; private set; }

    /// <summary>The longest time in which everything went into one stall although there were others.</summary>
    public double LongestSameStall { get; private set; }

    /// <summary>How many things the player could buy at once after coming back; none before that.</summary>
    public int? BoughtOnReturn { get; private set; }

    /// <summary>Call it after each frame.</summary>
    /// <param name="time">Seconds of play so far.</param>
    public void Look(double time, Level level)
    {
        _time = time;
        if (level != _level) Follow(level);
        if (!MarketTrip.IsOnFarm) _stallSince = time;
        if (level.StationsController.BuiltCount > 1 && _stall.Length > 0)
            LongestSameStall = Math.Max(LongestSameStall, time - _stallSince);
        LookAtGems();
        LookForReturn();
        LookAtCoins();
    }

    /// <summary>A level is another one each time that the player comes back.</summary>
    private void Follow(Level level)
    {
        _level = level;
        TurnTo("");
        level.StationsController.OnStationLevelChanged += (station, _) => TurnTo(station.StationConfig.Id);
        level.BoostersController.OnBoosterPurchased += () => TurnTo("");
        foreach (var upgrade in level.BoostersController.BoosterInfos)
            upgrade.OnPurchasedEvent += bought => remarks.Add((_time, string.Create(CultureInfo.InvariantCulture,
                $"level {level.LevelIndex + 1}: bought {bought.Id} for {bought.ResultPrice.Value:0.0e0}")));
    }

    private void TurnTo(string stall)
    {
        if (stall == _stall) return;
        if (_stall.Length > 0 && _time - _stallSince > ShortTime)
            remarks.Add((_stallSince, string.Create(CultureInfo.InvariantCulture,
                $"everything went into {_stall} for {_time - _stallSince:0} s, at last {_lastPrice:0.0e0} a step")));
        (_stall, _stallSince) = (stall, _time);
    }

    private void LookAtGems()
    {
        var gems = PremiumMoneyHandler.Instance.Balance;
        if (gems < _gems) GemsSpent ??= _time;
        _gems = gems;
    }

    private void LookForReturn()
    {
        if (BoughtOnReturn is null
            && ScreensManager.Instance.TopVisual() is OfflineRewardPopup { ShowData: OfflineRewardScreenShowInfo info })
            (BoughtOnReturn, _purse, _trifle) = (0, _balance + info.RewardEntity.Value, info.RewardEntity.Value / 20);
    }

    private void LookAtCoins()
    {
        var spent = _balance - LevelCurrencyHandler.Instance.Balance;
        _balance = LevelCurrencyHandler.Instance.Balance;
        if (spent <= 0) return;
        _purse -= spent;
        _lastPrice = spent;
        if (_purse >= 0 && spent > _trifle) BoughtOnReturn++;
    }
}
