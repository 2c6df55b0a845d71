using Farmstead.Competitions;
using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Economy;

// What happens when something happens at a station: who is told, and what opens.
public sealed partial class LevelStationsController
{
    private void OnStationClick(StationContainer station)
    {
        // What costs nothing needs no second press.
        if (station is { State: StationState.Foundation, BuildPrice: <= 0 }) station.Upgrade(new StationUpgradeInfo(WithAnimation: true));
        else if (station.State == StationState.Foundation) Main.LevelPopupController.ShowStationPopup<LevelStationBuildPopup>(station);
        else Main.LevelPopupController.ShowStationPopup<LevelStationUpgradePopup>(station);
    }

    private void OnCreateEntity(StationEntity entity) => Main.HasAnyStation.Value = true;

    private void OnStationBuilt(StationContainer station)
    {
        _builtStations.Add(station);
        RefreshIncome();
        Main.QuestsController.SetProgress<StationBuyQuestImpl>(1, station.StationConfig.Id);
        Main.QuestsController.SetProgress<BuyNStationsQuestImpl>(_builtStations.Count);
    }

    private void OnLevelChanged(StationContainer station, int level)
    {
        Main.QuestsController.SetProgress<StationReachLevelQuestImpl>(level + 1, station.StationConfig.Id);
        _progresses.SetValue(station.StationConfig.Id, Math.Max(0, level));
        OnStationLevelChanged?.Invoke(station, level);
    }

    private void OnMaxChanged(StationContainer station, bool isMax)
    {
        if (isMax && _notMaxStations.Remove(station)) RefreshNotMax();
    }

    private void RefreshNotMax()
    {
        Main.QuestsController.SetProgress<UpgradeStationsOnMaxQuestImpl>(_stations.Count - _notMaxStations.Count);
        NotMaxCount.Value = _notMaxStations.Count;
    }

    private void OnStationUpgrade(StationContainer station)
    {
        CurrentStationsLevel.Value++;
        if (station.IsMax.Value) TasksManager.Instance.AddProgress<UpgradeStationsOnMaxTaskImpl>(1);
    }

    private void OnUpgradeBuilt(StationContainer station)
    {
        TasksManager.Instance.AddProgress<BuyAnyStationTaskImpl>(1);
        TasksManager.Instance.AddProgress<BuyStationTaskImpl>(1, station.StationConfig.Id);
        if (Main.Setup.ShowRateBuildStationIndex is >= 0 and var least && BuiltCount >= least)
            LocalGameManager.Instance.GameSequential.Add(RateManager.Instance.ShowRateSequential);
    }

    /// <summary>A grade is worth a save at once.</summary>
    private void OnStationUpgradeWithGrade(StationContainer station)
    {
        StovanicSave.Instance.SaveAll(SaveType.FileSystem);
        // Others add to it what all events carry, so it never comes back as it was.
        _analyticsParams.Clear();
        _analyticsParams["station_name"] = station.StationConfig.Id;
        _analyticsParams["station_level"] = station.CurrentGrade.Value!.Index + 1;
        Main.FillCommonAnalytics(_analyticsParams);
        AnalyticsManager.Instance.SendEvent("station_upgrade", _analyticsParams);
    }

    private void OnProgressChanged(float progress) => Main.QuestsController.SetProgress<LevelProgressQuestImpl>(progress);

    /// <summary>Whole levels are summed up: shares of one would not make a whole in the end.</summary>
    private void RefreshProgress() => SaveData.FullProgression.Value = (float)_progresses.Sum / SumStationsLevel;
}
