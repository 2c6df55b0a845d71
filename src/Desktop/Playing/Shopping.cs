using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Service;

namespace Farmstead.Desktop;

/// <summary>Something that the player could buy: a step of a station, an upgrade, or else the way to the next level.</summary>
/// <param name="Gain">How much more one sold piece will bring on average: what a player would guess.</param>
internal readonly record struct Wish(StationContainer? Station, LevelBoosterInfo? Upgrade, double Price, double Gain)
{
    public bool CanPay => LevelCurrencyHandler.Instance.CanSpendValue(Price);
}

/// <summary>Knows what a level sells and what of it pays back soonest.</summary>
internal sealed class Shopping
{
    private readonly List<Wish> _wishes = [];
    private readonly List<StationContainer> _built = [];

    /// <summary>One piece of anything, on average.</summary>
    private double _piece;

    /// <summary>Everything that is for sale now.</summary>
    public IReadOnlyList<Wish> Wishes => _wishes;

    public void Look(Level level)
    {
        _wishes.Clear();
        _built.Clear();
        foreach (var station in level.StationsController.Stations)
            if (station.State != StationState.Foundation) _built.Add(station);
        _piece = _built.Count == 0 ? 0 : _built.Average(static station => station.ResultReward.Value);
        foreach (var station in level.StationsController.Stations)
            if (!station.IsMax.Value) _wishes.Add(Consider(station));
        foreach (var upgrade in level.BoostersController.BoosterInfos)
            if (!upgrade.IsPurchased.Value) _wishes.Add(new Wish(null, upgrade, upgrade.ResultPrice.Value, Guess(level, upgrade)));
        if (level.CanChangeLocation.Value) _wishes.Add(new Wish(null, null, level.GoNextLocationPrice.Value, double.PositiveInfinity));
    }

    /// <summary>What is worth waiting for; none where everything is bought.</summary>
    public Wish? FindBest()
    {
        Wish? best = null;
        var soonest = double.PositiveInfinity;
        foreach (var wish in _wishes)
        {
            var pieces = wish.Price == 0 ? 0 : Math.Max(wish.Price - LevelCurrencyHandler.Instance.Balance, 0) / _piece + wish.Price / wish.Gain;
            if (pieces < soonest) (best, soonest) = (wish, pieces);
        }
        return best;
    }

    /// <summary>Counts the way to the next star as a whole where that is the better bargain, as it is with every new station.</summary>
    private Wish Consider(StationContainer station)
    {
        var isBuilt = station.State != StationState.Foundation;
        var price = isBuilt ? station.Price.Value : station.BuildPrice;
        var (level, cost) = (Math.Max(station.CurrentLevel.Value, 0), isBuilt ? 0 : price);
        var star = station.GradeForLevel(level);
        for (; level < star.LevelRange.Max - 1; level++) cost += station.GetPriceForLevel(level);
        var atStar = station.GetRewardForLevel(level) * station.GradeForLevel(level).Profit;
        if (!isBuilt) return new Wish(station, null, price, (atStar - _piece / 2) * price / cost / (_built.Count + 1));
        var next = station.GetRewardForLevel(station.CurrentLevel.Value + 1) - station.Reward.Value;
        return new Wish(station, null, price, Math.Max(next, (atStar - station.Reward.Value) * price / cost) / _built.Count);
    }

    private double Guess(Level level, LevelBoosterInfo upgrade)
    {
        var hands = level.Employees.Sum(static staff => staff.Count);
        return upgrade.ImplData switch
        {
            AddStationIncomeUpgradeData data => About(upgrade).Sum(static station => station.ResultReward.Value) / _built.Count * (data.Value - 1),
            ReduceStationCookingTimeUpgradeData data => _piece * About(upgrade).Count() / _built.Count * (1 - data.Value) / 2,
            AddEmployeeUpgradeData data => _piece * data.Count / hands,
            SpeedCharactersUpgradeData data => _piece * (data.SpeedValue - 1) / 2,
            _ => _piece / 10,
        };
    }

    /// <summary>The built stations that an upgrade improves.</summary>
    private IEnumerable<StationContainer> About(LevelBoosterInfo upgrade) =>
        _built.Where(station => upgrade.AnalyticsId == station.StationConfig.Id || upgrade.AnalyticsId == AddStationIncomeUpgradeImpl.AllStationsKey);
}
