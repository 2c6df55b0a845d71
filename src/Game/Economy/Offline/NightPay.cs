using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>
/// Works out what the time away from a level pays. That goes by what the level earns. But in cheap places this would buy everything
/// in one night: there a night pays for a share of the things that are still to buy, and a part of a night for that part of them. And
/// whoever has just come to a place has hardly any income: there the first night pays the next stall and a few things at least.
/// </summary>
internal sealed class NightPay(Level level, OfflineRewardConfig config)
{
    /// <summary>The minutes of a whole night.</summary>
    private double Night => config.OfflineMinutesRange.Max;

    /// <summary>
    /// Whether a night pays for a share of all things. Where all stalls are finished, little is left to buy, and a share of it
    /// would be less than a night before. Where the game begins, nothing earns until something stands.
    /// </summary>
    private bool PaysShare => level.LevelIndex < config.CheapBefore && !IsFinished
        && (level.StationsController.BuiltCount > 0 || level is { LevelIndex: > 0, SaveData.HadNight: false });

    /// <summary>Whether the player has not been away from a later place for as long as a night yet.</summary>
    private bool IsFirst => level.LevelIndex >= Math.Max(config.CheapBefore, 1) && !level.SaveData.HadNight && !IsFinished;

    /// <summary>What the first night in a later place pays at least.</summary>
    private double FirstNight => Math.Max(level.FindNextPrice(), level.FindPriceOf(config.FirstNightShare));

    private bool IsFinished => level.StationsController.NotMaxCount.Value == 0;

    public double For(double minutes) => PaysShare ? ForShare(RoundUp(minutes))
        : IsFirst ? Math.Max(config.FirstNightPart * ForEarnings(minutes), ForPartOf(FirstNight, RoundUp(minutes)))
        : ForEarnings(minutes);

    /// <summary>Whether so many minutes pay more than they will when the player has been here for longer.</summary>
    public bool IsHelp(double minutes) => IsFirst && For(minutes) > ForEarnings(minutes);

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
    /// What so many minutes pay of what a whole night does: that part of the things. They become dearer and dearer, so that this part of
    /// the money would buy much more of them.
    /// </summary>
    private double ForPartOf(double night, double minutes) =>
        minutes < Night ? level.FindPriceOf(level.FindShareFor(night) * minutes / Night) : night;

    /// <summary>
    /// Pays more with each stall that stands, and more again for what the player wears and owns. A night buys the next thing, and
    /// no more than a share of all things unless that is a single one.
    /// </summary>
    private double ForShare(double minutes)
    {
        var ((least, most), stations) = (config.CheapPlaceRange, level.StationsController);
        // Stalls lead to the middle of the range only, so that clothes and cards are felt to the end.
        var share = least + (double)stations.BuiltCount / stations.Stations.Count * (most - least) / 2;
        var next = level.FindNextPrice();
        var limit = Math.Max(level.FindPriceOf(most), next);
        var night = Math.Clamp(level.FindPriceOf(share) * ProfitService.Instance.OfflineIncome.Value, next, limit);
        return ForPartOf(Math.Min(night * Math.Max(minutes / Night, 1), limit), minutes);
    }
}
