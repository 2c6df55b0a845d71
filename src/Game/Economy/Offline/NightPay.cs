using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>
/// Works out what the time away from a level pays. That goes by what the level earns, but in cheap places this would buy
/// everything in one night, and on the first night after a journey hardly anything: there a night pays for a share of the things
/// that are still to buy.
/// </summary>
internal sealed class NightPay(Level level, OfflineRewardConfig config)
{
    /// <summary>Whether the player has not been away from this place for a whole night yet.</summary>
    private bool IsFirst => level is { LevelIndex: > 0, SaveData.HadNight: false };

    /// <summary>
    /// Whether a night pays for a share of all things. Where all stalls are finished, little is left to buy, and a share of it
    /// would be less than a night before. Where the game begins, nothing earns until something stands.
    /// </summary>
    private bool PaysShare => level.StationsController.NotMaxCount.Value > 0
        && (IsFirst || IsCheap && level.StationsController.BuiltCount > 0);

    private bool IsCheap => level.LevelIndex < config.CheapPlaces;

    public double For(double minutes) =>
        PaysShare ? ForShare(minutes, Math.Min(1, minutes / config.NightMinutes)) : ForEarnings(minutes);

    /// <summary>Whether so many minutes are a first night that pays more than the same night would later.</summary>
    public bool IsHelp(double minutes) => IsFirst && !IsCheap && minutes >= config.NightMinutes
        && For(minutes) > ForEarnings(minutes);

    private double ForEarnings(double minutes) => level.OfflineIncomeInMinute
        * (level.LevelIndex < config.EarlyPlaces ? config.EarlyIncomeMultiplier : config.IncomeMultiplier) * minutes;

    /// <summary>
    /// Pays more with each stall that stands, and more again for what the player wears and owns. A night buys the next thing, and
    /// no more than a share of all things unless that is a single one.
    /// </summary>
    /// <param name="part">How much of a night it was.</param>
    private double ForShare(double minutes, double part)
    {
        var ((least, most), stations) = (IsCheap ? config.CheapPlaceRange : config.FirstNightRange, level.StationsController);
        // Stalls lead to the middle of the range only, so that clothes and cards are felt to the end.
        var share = least + (double)stations.BuiltCount / stations.Stations.Count * (most - least) / 2;
        var pay = level.FindPriceOf(share) * ProfitService.Instance.OfflineIncome.Value / config.OfflineMinutesRange.Max * minutes;
        var next = level.FindNextPrice();
        return Math.Clamp(pay, next * part, Math.Max(level.FindPriceOf(most), next) * part);
    }
}
