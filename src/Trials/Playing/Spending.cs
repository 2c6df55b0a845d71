using Farmstead.Levels;
using Farmstead.Money;

namespace Farmstead.Trials;

/// <summary>Watches what a player's money goes into.</summary>
/// <param name="remarks">Takes every upgrade that was bought, and what there is to complain about with the time since when.</param>
internal sealed class Spending(List<(double Time, string What)> remarks)
{
    /// <summary>Seconds for which it is all right that a player spends all money on a single stall.</summary>
    private const double ShortTime = 180;

    private Level? _level;
    private double _time;
    private double _balance;
    private double _lastPrice;

    /// <summary>The stall for which the last thing was bought; empty for an upgrade.</summary>
    private string _stall = "";
    private double _stallSince;

    /// <summary>Watches the player's money. To be called after each frame.</summary>
    /// <param name="time">Seconds of play so far.</param>
    public void Look(double time, Level level)
    {
        _time = time;
        if (level != _level) Follow(level);
        if (!MarketTrip.IsOnFarm) _stallSince = time;
        var balance = LevelCurrencyHandler.Instance.Balance;
        if (balance < _balance) _lastPrice = _balance - balance;
        _balance = balance;
    }

    /// <summary>Listens to the level, which is another object each time that the player comes back.</summary>
    private void Follow(Level level)
    {
        _level = level;
        TurnTo("");
        level.StationsController.OnStationLevelChanged += (station, _) => TurnTo(station.StationConfig.Id);
        level.BoostersController.OnBoosterPurchased += () => TurnTo("");
        foreach (var upgrade in level.BoostersController.BoosterInfos)
            upgrade.OnPurchasedEvent += bought => remarks.Add((_time,
                Invariant($"level {level.LevelIndex + 1}: bought {bought.Id} for {bought.ResultPrice.Value:0.0e0}")));
    }

    private void TurnTo(string stall)
    {
        if (stall == _stall) return;
        if (_stall.Length > 0 && _time - _stallSince > ShortTime)
            remarks.Add((_stallSince,
                Invariant($"everything went into {_stall} for {_time - _stallSince:0} s, at last {_lastPrice:0.0e0} a step")));
        (_stall, _stallSince) = (stall, _time);
    }
}
