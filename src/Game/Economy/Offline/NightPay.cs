using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>
/// Works out what the time away from a level pays. That goes by what the level earns, but in cheap places this would buy
/// everything in one night, and on the first night after a journey hardly anything: there a night pays for a share of the things
/// that are still to buy, and a part of a night for that part of them.
/// </summary>
internal sealed class NightPay(Level level, OfflineRewardConfig config)
{
    /// <summary>The minutes of a whole night.</summary>
    private double Night => config.OfflineMinutesRange.Max;

    private bool IsCheap => level.LevelIndex < config.CheapBefore;

    /// <summary>Whether the player has not been away from this place for as long as a night yet.</summary>
    private bool IsFirst => level is { LevelIndex: > 0, SaveData.HadNight: false };

    /// <summary>
    /// Whether time away pays for a share of all things. Where all stalls are finished, little is left to buy, and a share of it
    /// would be less than a night before. Where the game begins, nothing earns until something stands.
    /// </summary>
    private bool PaysShare => level.StationsController.NotMaxCount.Value > 0
        && (IsFirst || (IsCheap && level.StationsController.BuiltCount > 0));

    public double For(double minutes) => PaysShare ? ForShare(RoundUp(minutes)) : ForEarnings(minutes);

    /// <summary>Whether so many minutes pay more than they will when the player has been here for longer.</summary>
    public bool IsHelp(double minutes) => !IsCheap && For(minutes) > ForEarnings(minutes);

    /// <summary>Remembers that so many minutes away were paid.</summary>
    public void Count(double minutes)
    {
        level.SaveData.PaidMinutes += RoundUp(minutes);
        level.SaveData.HadNight |= level.SaveData.PaidMinutes >= Night;
    }

    /// <summary>Nobody sleeps to the minute.</summary>
    private double RoundUp(double minutes) => minutes < config.NightMinutes ? minutes : Math.Max(minutes, Night);

    private double ForEarnings(double minutes) => level.OfflineIncomeInMinute
        * (level.LevelIndex < config.EarlyBefore ? config.EarlyIncomeMultiplier : config.IncomeMultiplier) * minutes;

    /// <summary>
    /// Pays more with each stall that stands, and more again for what the player wears and owns. A night buys the next thing, and
    /// no more than a share of all things unless that is a single one.
    /// </summary>
    private double ForShare(double minutes)
    {
        var ((least, most), stations) = (IsCheap ? config.CheapPlaceRange : config.FirstNightRange, level.StationsController);
        // Stalls lead to the middle of the range only, so that clothes and cards are felt to the end.
        var share = least + (double)stations.BuiltCount / stations.Stations.Count * (most - least) / 2;
        var next = level.FindNextPrice();
        var limit = Math.Max(level.FindPriceOf(most), next);
        var night = Math.Clamp(level.FindPriceOf(share) * ProfitService.Instance.OfflineIncome.Value, next, limit);
        // Things become dearer and dearer: a part of the money would buy much more than that part of them.
        return minutes < Night ? level.FindPriceOf(level.FindShareFor(night) * minutes / Night) : Math.Min(night * minutes / Night, limit);
    }
}
