using System.Globalization;
using Farmstead.Core;
using Farmstead.DebugMenu;
using Farmstead.Money;
using Farmstead.Offers;

namespace Farmstead.Levels;

/// <summary>What only the debug menu does with a level.</summary>
public static class LevelDebugging
{
    private static readonly TimeVisualizeInfo DebugTime = new()
    {
        Format = TimeSpanType.Seconds | TimeSpanType.Minutes | TimeSpanType.Hours,
        MinAutomaticFormat = TimeSpanType.Seconds,
        ShouldAddTimeName = true,
    };

    extension(Level level)
    {
        /// <summary>
        /// Completes the level: everything is built and bought, everybody has come, and the way to the next level can be paid.
        /// </summary>
        public void Complete()
        {
            var stations = level.StationsController;
            while (stations.NotMaxStations is [var station, ..]) station.Upgrade(default);
            foreach (var upgrade in level.BoostersController.BoosterInfos) upgrade.IsPurchased.Value = true;
            foreach (var station in stations.Stations) station.BoxController.OpenAllBoxes();
            foreach (var staff in level.Employees) staff.BoxController.OpenAllBoxes();
            if (level.Setup.GoNextLocationSpend.Settings?.Implementation is ICurrencyHandler purse)
                purse.AddResource(level.GoNextLocationPrice.Value, MarketingManager.ChangeInfo);
        }

        /// <summary>Writes into the log what the level earns in a minute.</summary>
        public void PrintIncome()
        {
            var income = level.StationsController.IncomeInMinute;
            Log.Info(string.Create(CultureInfo.InvariantCulture, $"Short:{StringUtils.BigNumberToString(income)} Real:{income}"));
        }

        /// <summary>
        /// Writes into the log how long each station would have to work for all its levels by itself, as fast and as well paid as
        /// it is now: the pieces that one cook has to sell, the seconds for a piece, and what upgrades have made of both.
        /// </summary>
        public void PrintGameTime()
        {
            var sum = 0.0;
            foreach (var station in level.StationsController.Stations)
            {
                var pieces = Enumerable.Range(0, station.MaxLevel)
                    .Sum(step => station.GetPriceForLevel(step) / station.GetStartRewardForLevel(step)) / station.MaxEntitiesCount;
                var duration = station.LevelStationConfig.InitialCookingTime;
                var (speed, income) = (duration / station.Duration.Value, station.IncomeMultiplier.Value);
                var seconds = pieces * duration / speed / income;
                sum += seconds;
                Log.Info(string.Create(
                    CultureInfo.InvariantCulture,
                    $"{station.StationConfig.Id} {DebugTimeText(seconds)} = {pieces:0} * {duration:0.##} / {speed:0.##} / {income:0.##}"));
            }
            Log.Info($"All stations: {DebugTimeText(sum)}");
        }
    }

    /// <summary>Begins a level as if the player had just come there. Levels that they have finished stay so.</summary>
    public static async Task GoTo(CommonLevelInfo level, CommonLocationInfo location)
    {
        var game = LocalGameManager.Instance;
        if (game.CurrentScreen?.Name == LocalGameManager.MainScreen)
            Level.Current?.PrepareForTransfer(LocationChangeType.NextLevel);
        var save = LevelsManager.Instance.MainProvider.Save;
        save.CompletedLevelsCount.Value = Math.Max(save.CompletedLevelsCount.Value, level.Number - 1);
        (save.CurrentLocationIndex, save.CurrentLocationLevelIndex) = (location.Index, level.Index);
        await game.CreateMainLevel(new LocalCreateLevelInfo { LevelInfo = level, LocationInfo = location });
        RememberWay();
    }

    /// <summary>
    /// Opens the features that have opened in earlier levels, and counts what was taught and given there as known. What comes
    /// on arrival is still new.
    /// </summary>
    public static void RememberWay()
    {
        var provider = LevelsManager.Instance.MainProvider;
        var completed = provider.Save.CompletedLevelsCount;
        if (completed.Value == 0) return;
        // The features and offers of earlier levels open here all at once: they must not present themselves before they are
        // marked as known.
        var isGameStarted = LocalGameManager.Instance.GameSequential.IsGameStarted;
        isGameStarted.Value = false;
        completed.Value--;
        FeatureDoorsManager.Instance.OpenAll();
        OffersManager.Instance.MarkPresentsTaken();
        (provider as LocalLevelProvider)?.TutorialController?.CompleteEarlier();
        completed.Value++;
        isGameStarted.Value = true;
    }

    /// <summary>Writes a duration in the way that is used for the log.</summary>
    internal static string DebugTimeText(double seconds) => TimeSpanUtils.TimeToString(TimeSpan.FromSeconds(seconds), DebugTime);
}
