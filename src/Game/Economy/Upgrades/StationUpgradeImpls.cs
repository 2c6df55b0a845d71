using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>An upgrade that makes stations of certain kinds better.</summary>
public abstract class StationUpgradeImpl<TData> : GenericUpgradeImpl<TData> where TData : StationUpgradeData
{
    public const string AllStationsKey = "all_stations";

    /// <summary>The stations that the upgrade is for; left out, all.</summary>
    [Authored] private List<StationConfig> _applyStations = [];

    public override string AnalyticsId => _applyStations is [{ } only] ? only.Id : AllStationsKey;

    public override void SetDescription(TextUniversal text, LevelBoosterInfo info)
    {
        if (info.ImplData is StationUpgradeData data) text.SetText(info.ResultDescription, data.UiValueText);
    }

    public override string? FindMistake(Level level, UpgradeImplData data) =>
        !level.StationsController.Stations.Any(IsMeant) ? $"does nothing: the level has no station {AnalyticsId}"
        : data is StationUpgradeData { Value: 1 } ? "does nothing: it multiplies by 1" : null;

    public override StationContainer? FindMissingStation(Level level, UpgradeImplData data) =>
        FindMissing([.. level.StationsController.Stations.Where(IsMeant)]);

    protected override void ApplyGenericData(Level level, TData data)
    {
        foreach (var station in level.StationsController.Stations)
            if (IsMeant(station)) ApplyStation(station, data);
    }

    protected bool IsMeant(StationContainer station) =>
        _applyStations.Count == 0 || _applyStations.Exists(kind => kind.Id == station.StationConfig.Id);

    protected abstract void ApplyStation(StationContainer station, TData data);
}

/// <summary>An upgrade with which pieces of the stations' goods bring more.</summary>
public sealed class AddStationIncomeUpgradeImpl : StationUpgradeImpl<AddStationIncomeUpgradeData>
{
    public const string CategoryKey = "income";

    /// <summary>Whether the upgrade counts for the rating of how well the level earns.</summary>
    [Authored] private bool _isParticipateInProfit;

    public override string AnalyticsCategory => CategoryKey;

    public override double FindGain(Level level, UpgradeImplData data) =>
        level.Earnings.FindShare(IsMeant) * (((StationUpgradeData)data).Value - 1);

    /// <summary>The part of what guests pay that the upgrade multiplies.</summary>
    public override string FindWeight(Level level, UpgradeImplData data) =>
        Texts.Format("upgrade_share", Math.Round(level.Earnings.FindShare(IsMeant) * 100));

    protected override void ApplyStation(StationContainer station, AddStationIncomeUpgradeData data)
    {
        var (level, id) = (station.Level, station.StationConfig.Id);
        station.IncomeMultiplier.Value *= data.Value;
        station.BoosterIncomeCount++;
        if (_isParticipateInProfit)
        {
            // Upgrades of one station multiply each other; its stars have no part in the rating.
            var (rating, weight) = (level.RatingController.LocalValues, level.StationsController.StationWeight);
            rating.SetValue(id, ((rating.GetValue(id) / weight) + 1) * data.Value * weight - weight);
        }
        level.QuestsController.SetProgress<StationIncomeIncreaseQuestImpl>(station.BoosterIncomeCount, id);
    }
}

/// <summary>An upgrade with which pieces of the stations' goods are made faster.</summary>
public sealed class ReduceStationCookingTimeUpgradeImpl : StationUpgradeImpl<ReduceStationCookingTimeUpgradeData>
{
    public const string CategoryKey = "speed";

    public override string AnalyticsCategory => CategoryKey;

    /// <summary>The ways of a dish take as long as before.</summary>
    public override double FindGain(Level level, UpgradeImplData data) => level.StationsController.Stations.Where(IsMeant).Sum(station =>
    {
        var (now, then) = (station.LastingDuration, station.LastingDuration * ((StationUpgradeData)data).Value);
        return level.Earnings.FindShare(other => other == station) * ((now + LevelEarnings.UsualWay) / (then + LevelEarnings.UsualWay) - 1);
    });

    /// <summary>How long a dish takes on average, now and with the upgrade.</summary>
    public override string FindWeight(Level level, UpgradeImplData data)
    {
        var seconds = level.StationsController.Stations.Where(IsMeant)
            .Select(static station => station.LastingDuration).DefaultIfEmpty().Average();
        var then = seconds * ((StationUpgradeData)data).Value;
        return Texts.Format("upgrade_time", StringUtils.FloatingToString(seconds, 1), StringUtils.FloatingToString(then, 1));
    }

    protected override void ApplyStation(StationContainer station, ReduceStationCookingTimeUpgradeData data)
    {
        station.Duration.Value *= data.Value;
        station.BoosterSpeedUpCount++;
        station.Level.QuestsController.SetProgress<StationSpeedUpQuestImpl>(
            station.BoosterSpeedUpCount, station.StationConfig.Id);
    }
}
