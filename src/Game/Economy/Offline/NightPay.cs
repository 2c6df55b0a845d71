using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>
/// Works out what the time away from a level pays. That goes by what the level earns, but in cheap places this would buy
/// everything in one night: there a night pays for a share of the things that are still to buy.
/// </summary>
internal sealed class NightPay(Level level, OfflineRewardConfig config)
{
    /// <summary>
    /// Whether something stands here that earns, and a night of it could pay for all stalls. Where they are finished, little is
    /// left to buy, and a share of it would be less than a night before.
    /// </summary>
    private bool IsCheapPlace =>
        level.LevelIndex < config.CheapPlaces && level.StationsController is { BuiltCount: > 0, NotMaxCount.Value: > 0 };

    public double For(double minutes)
    {
        var part = Math.Min(1, minutes / config.NightMinutes);
        if (IsCheapPlace) return ForCheapPlace(minutes, part);
        // A night after a journey pays the place's second stall at least.
        var least = level.LevelIndex == 0 ? 0 : level.StationsController.SecondPrice;
        return Math.Max(level.OfflineIncomeInMinute * config.IncomeMultiplier * minutes, least * part);
    }

    /// <summary>
    /// Pays more with each stall that stands, and more again for what the player wears and owns. A night buys the next thing, and
    /// no more than a share of all things unless that is a single one.
    /// </summary>
    /// <param name="part">How much of a night it was.</param>
    private double ForCheapPlace(double minutes, double part)
    {
        var ((least, most), stations) = (config.CheapPlaceRange, level.StationsController);
        // Stalls lead to the middle of the range only, so that clothes and cards are felt to the end.
        var share = least + (double)stations.BuiltCount / stations.Stations.Count * (most - least) / 2;
        var pay = level.FindPriceOf(share) * ProfitService.Instance.OfflineIncome.Value / config.OfflineMinutesRange.Max * minutes;
        var next = level.FindNextPrice();
        return Math.Clamp(pay, next * part, Math.Max(level.FindPriceOf(most), next) * part);
    }
}
