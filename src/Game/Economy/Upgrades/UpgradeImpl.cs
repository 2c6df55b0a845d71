using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>What an upgrade does. A level does it again whenever it begins, so it always starts from a fresh level.</summary>
[Authored]
public abstract class UpgradeImpl
{
    /// <summary>The smallest gain that is worth a word; less cannot be told from chance.</summary>
    public const double LeastGain = 0.03;

    /// <summary>The class of the numbers that each level gives for this kind of upgrade.</summary>
    public abstract Type DataType { get; }

    public abstract string AnalyticsCategory { get; }

    /// <summary>The name of the upgrade in the statistics; empty where the upgrade's numbers say whom it is about.</summary>
    public abstract string AnalyticsId { get; }

    public abstract void Apply(Level level, UpgradeImplData data);

    /// <summary>Why the upgrade would do nothing in a level, as the end of a sentence that names it; none if it does.</summary>
    public virtual string? FindMistake(Level level, UpgradeImplData data) => null;

    /// <summary>The station that has to be built before the upgrade is good for anything; none where nothing is missing.</summary>
    public virtual StationContainer? FindMissingStation(Level level, UpgradeImplData data) => null;

    /// <summary>The share by which the level will earn more with the upgrade: 0.35 is a third more.</summary>
    public abstract double FindGain(Level level, UpgradeImplData data);

    /// <summary>What helps to weigh the upgrade against others that a place asks about, in a few words.</summary>
    public abstract string FindWeight(Level level, UpgradeImplData data);

    /// <summary>The upgrade's name, as a key of the language files.</summary>
    public virtual string FindTitle(LevelBoosterInfo info) => info.ResultTitle;

    public virtual void SetTitle(TextUniversal text, LevelBoosterInfo info) => text.SetText(FindTitle(info), true);

    public virtual void SetDescription(TextUniversal text, LevelBoosterInfo info) => text.SetText(info.ResultDescription, true);

    /// <summary>The cheapest of some stations while none of them is built.</summary>
    protected static StationContainer? FindMissing(IReadOnlyCollection<StationContainer> stations) =>
        stations.All(static station => station.State == StationState.Foundation)
            ? stations.MinBy(static station => station.BuildPrice) : null;

    /// <summary>What guests pay for a dish of some stations on average, or will pay for the first one.</summary>
    protected static double FindPay(IReadOnlyCollection<StationContainer> stations) => FindMissing(stations)?.Worth.NextResultReward.Value
        ?? stations.Sum(static station => station.Level.Earnings.FindSold(station) * station.ResultReward.Value)
            / stations.Sum(static station => station.Level.Earnings.FindSold(station));
}

/// <summary>
/// Does what an upgrade brings if the upgrade's settings are of the one kind that this class knows; others it leaves alone.
/// </summary>
public abstract class GenericUpgradeImpl<TData> : UpgradeImpl where TData : UpgradeImplData
{
    public override Type DataType => typeof(TData);

    public override void Apply(Level level, UpgradeImplData data)
    {
        if (data is TData own) ApplyGenericData(level, own);
    }

    protected abstract void ApplyGenericData(Level level, TData data);
}
