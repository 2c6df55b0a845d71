using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;

namespace Farmstead.Trials;

/// <summary>Something that the player could buy: a step of a station, an upgrade, or else the way to the next level.</summary>
/// <param name="Gain">The share by which the farm will earn more, from 0.</param>
internal readonly record struct Wish(StationContainer? Station, LevelBoosterInfo? Upgrade, double Price, double Gain)
{
    public bool CanPay => LevelCurrencyHandler.Instance.CanSpendValue(Price);

    public bool IsNewStation => Station?.State == StationState.Foundation;

    /// <summary>Whether it is more than a further level of a stall.</summary>
    public bool IsNew => Station is null || IsNewStation;

    /// <summary>Whether the player reads that it brings little. Answers to a question do not say what they bring.</summary>
    public bool IsLittle => Upgrade is { IsAnswer: false } && Gain < UpgradeImpl.LeastGain;

    public override string ToString() => Station?.StationConfig.Id ?? Upgrade?.Id ?? "the way on";
}

/// <summary>Knows what a level sells and what of it pays back soonest.</summary>
/// <param name="followsArrow">
/// Does not look ahead: buys whatever upgrade and new stall can be paid, then raises the stall that bears the arrow.
/// </param>
internal sealed class Shopping(bool followsArrow = false)
{
    /// <summary>A thing is not worth saving for when it costs at most this share of what one sold piece brings.</summary>
    private const double SmallChange = 0.25;

    /// <summary>
    /// While the automatic player saves for a thing, this share of the thing's price goes to other things in between.
    /// </summary>
    private const double Trifle = 1 / 3.0;

    /// <summary>What the automatic player expects at least of an answer to a question, which does not say what it brings.</summary>
    private const double Hope = 0.1;

    /// <summary>Minutes of income that are next to nothing: so much is paid even for what brings little.</summary>
    private const double Pittance = 1 / 6.0;

    /// <summary>Seconds of nothing but further levels after which a person wants something new.</summary>
    private const double Patience = 180;

    private readonly List<Wish> _wishes = [];
    private readonly List<StationContainer> _built = [];

    /// <summary>The coins that one sold piece of goods brings, on average.</summary>
    private double _piece;

    /// <summary>The same without what the player wears and owns.</summary>
    private double _plainPiece;

    /// <summary>What the farm earns in a minute.</summary>
    private double _income;

    /// <summary>The last time when there was money for something other than a further level.</summary>
    private double _newAt;

    /// <summary>The stall that bears the arrow.</summary>
    private StationContainer? _marked;

    /// <summary>Everything that is for sale in the level now.</summary>
    public IReadOnlyList<Wish> Wishes => _wishes;

    public void Look(Level level)
    {
        _wishes.Clear();
        _built.Clear();
        _marked = level.StationsController.Marked;
        foreach (var station in level.StationsController.Stations)
            if (station.State != StationState.Foundation) _built.Add(station);
        _piece = _built.Select(static station => station.ResultReward.Value).DefaultIfEmpty().Average();
        _plainPiece = _built.Select(static station => station.Reward.Value).DefaultIfEmpty().Average();
        foreach (var station in level.StationsController.Stations)
            if (!station.IsMax.Value) _wishes.Add(Consider(station));
        // Newcomers see the button that sells upgrades only when its time has come.
        var sellsUpgrades = LocalGameManager.Instance.CurrentScreen?.BoosterButton is { Object.ActiveInHierarchy: true };
        foreach (var upgrade in level.BoostersController.BoosterInfos)
            if (sellsUpgrades && upgrade.IsForSale)
                _wishes.Add(new Wish(null, upgrade, upgrade.ResultPrice.Value,
                    Math.Max(upgrade.Config.UpgradeImpl.FindGain(level, upgrade.ImplData), upgrade.IsAnswer ? Hope : 0)));
        if (MarketTrip.IsOnFarm && level.CanChangeLocation.Value)
            _wishes.Add(new Wish(null, null, level.GoNextLocationPrice.Value, double.PositiveInfinity));
        _income = level.Earnings.InMinute;
        if (_wishes.Exists(static wish => wish is { IsNew: true, CanPay: true })) _newAt = Clock.UnscaledTime;
    }

    /// <summary>The best thing to buy now or to save for; none where everything is bought.</summary>
    public Wish? FindBest()
    {
        // A new stall is bought at once, whatever else there is to save for.
        if (_wishes.FindIndex(static wish => wish is { IsNewStation: true, CanPay: true }) is >= 0 and var stall)
            return _wishes[stall];
        if (followsArrow) return FindGreen();
        if (FindTreat() is { } treat) return treat;
        var best = FindBest(static _ => true);
        // The automatic player who saves for something expensive still buys cheap things meanwhile.
        return best is { CanPay: false } dream
            ? FindBest(wish => wish.CanPay && wish.Price <= Math.Max(Trifle * dream.Price, SmallChange * _piece)) ?? dream : best;
    }

    /// <summary>The way on, else an upgrade, else the marked stall, if there is money enough.</summary>
    private Wish? FindGreen() =>
        _wishes.FindLastIndex(wish => wish.CanPay && (wish.Station is null || wish.Station == _marked)) is >= 0 and var green
        ? _wishes[green] : null;

    /// <summary>
    /// The cheapest new thing, once the player has only raised stalls for long and needs no longer than that to save for it.
    /// </summary>
    private Wish? FindTreat()
    {
        if (Clock.UnscaledTime - _newAt is var wait && wait < Patience) return null;
        var treat = _wishes.Where(static wish => wish is { IsNew: true, IsLittle: false }).OrderBy(static wish => wish.Price).FirstOrDefault();
        return treat.Price > 0 && treat.Price - LevelCurrencyHandler.Instance.Balance < wait / 60 * _income ? treat : null;
    }

    /// <summary>The thing to buy that pays back soonest, the time until it can be paid included.</summary>
    private Wish? FindBest(Predicate<Wish> isGood)
    {
        Wish? best = null;
        var soonest = double.PositiveInfinity;
        foreach (var wish in _wishes)
        {
            if (!isGood(wish) || (wish.IsLittle && wish.Price > Pittance * _income)) continue;
            var pieces = (Math.Max(wish.Price - LevelCurrencyHandler.Instance.Balance, 0) + wish.Price / wish.Gain) / _piece;
            if (pieces < soonest) (best, soonest) = (wish, pieces);
        }
        return best;
    }

    /// <summary>
    /// Looks ahead to every star of a station and takes the best bargain: a new station is only worth it with some levels.
    /// </summary>
    private Wish Consider(StationContainer station)
    {
        var isBuilt = station.State != StationState.Foundation;
        var price = isBuilt ? station.Price.Value : station.BuildPrice;
        var (now, kinds) = isBuilt ? (station.Reward.Value, _built.Count) : (_plainPiece, _built.Count + 1);
        var level = isBuilt ? station.CurrentLevel.Value : 0;
        var (cost, profit) = (isBuilt ? 0 : price, 1.0);
        var best = isBuilt ? (station.GetRewardForLevel(station.Worth.NextLevel) - now) / price : double.MinValue;
        for (var star = station.GradeForLevel(level); !star.IsMax; star = station.GradeForLevel(level))
        {
            // The levels and stars that come with a new station cost nothing more.
            for (; level < star.LevelRange.Max - 1; level++)
                if (isBuilt || level >= station.FirstLevel) cost += station.GetPriceForLevel(level);
            profit *= station.GradeForLevel(level).Profit;
            if (isBuilt || level >= station.FirstLevel) best = Math.Max(best, (station.GetRewardForLevel(level) * profit - now) / cost);
        }
        return new Wish(station, null, price, best * price / kinds / _plainPiece);
    }
}
