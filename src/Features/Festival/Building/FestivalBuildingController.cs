using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Lets the level's festival building grow with its stations, from the moment on that it opens.</summary>
public sealed class FestivalBuildingController : LocalLevelExt, IGreetingExt
{
    /// <summary>The festival building of the level; left out, there is none.</summary>
    [Authored] private FestivalBuildingEntity? _building;

    /// <summary>The share of all the stations' levels with which the festival building is finished.</summary>
    [Authored] private float _stationsLevelMultiplier = 1;

    /// <summary>Seconds in which the festival building's bar follows the levels of the stations.</summary>
    [Authored] private float _changeValueDuration = 0.6f;

    /// <summary>The mark on the festival building while its next step can be built.</summary>
    [Authored] private TransformWocConnector? _woc;

    private MinMaxFloat _progress;

    public LevelFestivalBuildingSave SaveData { get; private set; } = new();

    /// <summary>The levels of all stations together with which the festival building is finished.</summary>
    public float TargetValue { get; private set; }

    public float ChangeValueDuration => _changeValueDuration;

    public bool HasBuilding => _building is not null;

    public FestivalBuildingEntity? Building => _building;

    public TransformWocConnector? Woc => _woc;

    public bool IsBuildingComplete => _building?.CurrentStage?.StageInfo.IsLast == true;

    /// <summary>Whether guests can help with the building.</summary>
    public bool CanBuild => _building is { CurrentStage: not null, CanMoveToBuild: true } && !IsBuildingComplete;

    /// <summary>A place where a guest can help to build: a free one, or, when there is none, any.</summary>
    public BuildingPoint? BuildingPoint =>
        _building?.BuildPoints.FirstOrDefault(static point => point.IsFree) ?? _building?.BuildPoints.GetRandomElement();

    public FestivalBuildingEntity? GetBuilding(FestivalBuildingConfig config) => _building?.Id == config.Id ? _building : null;

    public void StartMoveToBuilding(FestivalBuildingCustomerExt customer) => customer.SetBuildingPoint(BuildingPoint);

    /// <summary>Called when a guest begins to help with the festival building.</summary>
    public void StartAddOrder() => _building?.CurrentStage?.StartCollecting();

    public WelcomePopupBase? Greet(WelcomePopupShowInfo info) =>
        HasBuilding ? ScreensManager.Instance.ShowPopup<BuildingWelcomePopup>(info) : null;

    public void ReportProgress(double progress) =>
        LocalLevel.QuestsController.SetProgress<FestivalBuildingUpgradeQuestImpl>(progress, _building!.Id);

    public override void LeaveGifts(LocalLevelsManagerSave next)
    {
        if (_building is { IsOpen: true }) _building.LeaveGifts(next);
    }

    public override void PrepareForTransfer()
    {
        if (_building is { IsOpen: true }) _building.Leave();
    }

    protected override void PostInitializeImpl()
    {
        if (_building is null) return;
        SaveData = LocalLevel.SaveData.FestivalBuildingSaveData;
        StovanicSave.Instance.GetData<FestivalBuildingSaveData>()!.HandOver(SaveData);
        TargetValue = _stationsLevelMultiplier * LocalLevel.StationsController.SumStationsLevel;
        _progress = new MinMaxFloat(0, TargetValue);
        this.Hear(_building.Config.UnlockConditions, TryOpen);
        _building.ShowSite();
        this.Follow(LocalLevel.StationsController.CurrentStationsLevel, Refresh);
        TryOpen();
    }

    protected override void DisposeImpl()
    {
        if (_building is not { IsOpen: true }) return;
        SwitchMark(false);
        _building.Dispose();
    }

    private void TryOpen()
    {
        if (_building!.IsOpen || !CommonConditionsUtils.IsConditionsSuccess(_building.Config.UnlockConditions)) return;
        _building.Initialize(this);
        this.Follow(_building.CanUpgrade, SwitchMark);
    }

    /// <summary>
    /// Goals count the stalls' levels from the first day on, so that none waits for the festival building to begin.
    /// </summary>
    private void Refresh(int stationsLevel)
    {
        SaveData.CollectedAmount.Value = _progress.RatioByValue(stationsLevel) * TargetValue;
        ReportProgress(SaveData.CollectedAmount.Value);
    }

    private void SwitchMark(bool isMarked)
    {
        if (_woc is null || _building!.WocTarget is not { } target) return;
        if (isMarked) LocalLevel.WocController.TryAddTarget(target, _woc);
        else LocalLevel.WocController.TryRemoveTarget(target, _woc);
    }
}

public static class FestivalLevel
{
    extension(Level level)
    {
        /// <summary>The festival building of a level; none where the level's extensions do not name it.</summary>
        public FestivalBuildingController? FestivalBuilding => level.Exts.GetExt<FestivalBuildingController>();
    }
}

/// <summary>Greets the player in a place that has a building for festivals.</summary>
public sealed class BuildingWelcomePopup : WelcomePopupBase;
