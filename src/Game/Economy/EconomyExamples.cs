/*
 * Picks sample show data by the window's type, mostly from the current level, so that the window
 * has something to show; a window without a case gets null.
 */
using Farmstead.DebugMenu;
using Farmstead.Ui;

namespace Farmstead.Economy;

public sealed class EconomyExamples : WindowExamples
{
    /// <summary>
    /// Looked up anew at each use; the level must have at least one station.
    /// </summary>
    private static StationContainer Station => Level.StationsController.Stations[0];

    /// <summary>
    /// First() throws if no station's config has a PopupSuccessOpenConfigExt. The offline sample's
    /// 480 minutes are 8 hours, less than its absence of 10.
    /// </summary>
    protected override PopupShowInfo? Find(CanvasVisualBase window) => window switch
    {
        BoostersPopup => new BoostersPopupShowInfo { BoostersController = Level.BoostersController },
        LevelStationUpgradePopup => InfoOf(Build(Station)),
        StationPopupBase => InfoOf(Station),
        SuccessOpenPopup => new SuccessOpenPopupShowInfo
        {
            StationContainer = Station,
            PopupSuccessOpenConfigExt = Level.StationsController.Stations
                .SelectMany(static station => station.LevelStationConfig.Exts).OfType<PopupSuccessOpenConfigExt>().First(),
        },
        ProfitRatingPopup => new ProfitRatingPopupShowInfo { RatingController = Level.RatingController },
        OfflineRewardPopup => new OfflineRewardScreenShowInfo
        {
            Entity = Level.OfflineRewardEntity!, RewardEntity = Coins, MinutesOffline = 480, Absence = TimeSpan.FromHours(10),
        },
        ProduceSpeedProfitPopup => new ProduceSpeedPopupShowInfo { Service = ProduceSpeedProfitService.Instance },
        _ => null,
    };

    private static StationPopupInfoBase InfoOf(StationContainer station) =>
        new() { Station = station, Camera = Level.CameraController!.CurrentCamera! };

    private static StationContainer Build(StationContainer station)
    {
        // Only a station still at Foundation is upgraded, so showing the popup for one in another
        // state does not raise it further.
        if (station.State == StationState.Foundation) station.Upgrade(default);
        return station;
    }
}
