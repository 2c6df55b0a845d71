using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Lets the level's festival building grow with its stations, from the moment on that it opens.</summary>
public sealed class FestivalBuildingController : LocalLevelExt, IGreetingExt
{
    /// <summary>The festival building; none in levels without it.</summary>
    [Authored] public FestivalBuildingEntity? Building { get; private set; }

    /// <summary>The share of all the stations' levels with which it is finished.</summary>
    [Authored(Needed = true)] private float _stationsLevelMultiplier = 1;

    /// <summary>Seconds in which the building's bar follows the levels of the stations.</summary>
    [Authored] public float ChangeValueDuration { get; private set; } = 0.6f;

    /// <summary>The mark on the festival building while its next step can be built.</summary>
    [Authored] public TransformWocConnector? Woc { get; private set; }

    private MinMaxFloat _progress;

    public LevelFestivalBuildingSave SaveData { get; private set; } = new();

    /// <summary>The levels of all stations together with which it is finished.</summary>
    public float TargetValue { get; private set; }

    public bool HasBuilding => Building is not null;

    public bool IsBuildingComplete => Building?.CurrentStage?.StageInfo.IsLast == true;

    /// <summary>Whether guests can help with the building.</summary>
    public bool CanBuild => Building is { CurrentStage: not null, CanMoveToBuild: true } && !IsBuildingComplete;

    /// <summary>A place where a guest can help to build: a free one, or, when there is none, any.</summary>
    public BuildingPoint? BuildingPoint =>
        Building?.BuildPoints.FirstOrDefault(static point => point.IsFree) ?? Building?.BuildPoints.GetRandomElement();

    public FestivalBuildingEntity? GetBuilding(FestivalBuildingConfig config) => Building?.Id == config.Id ? Building : null;

    public void StartMoveToBuilding(FestivalBuildingCustomerExt customer) => customer.SetBuildingPoint(BuildingPoint);

    /// <summary>Called when a guest begins to help with the festival building.</summary>
    public void StartAddOrder() => Building?.CurrentStage?.StartCollecting();

    public WelcomePopupBase? Greet(WelcomePopupShowInfo info) =>
        HasBuilding ? ScreensManager.Instance.ShowPopup<BuildingWelcomePopup>(info) : null;

    public void ReportProgress(double progress) =>
        LocalLevel.QuestsController.SetProgress<FestivalBuildingUpgradeQuestImpl>(progress, Building!.Id);

    public override void LeaveGifts(LocalLevelsManagerSave next)
    {
        if (Building is { IsOpen: true }) Building.LeaveGifts(next);
    }

    public override void PrepareForTransfer()
    {
        if (Building is { IsOpen: true }) Building.Leave();
    }

    protected override void PostInitializeImpl()
    {
        if (Building is null) return;
        SaveData = LocalLevel.SaveData.FestivalBuildingSaveData;
        StovanicSave.Instance.GetData<FestivalBuildingSaveData>()!.HandOver(SaveData);
        TargetValue = _stationsLevelMultiplier * LocalLevel.StationsController.SumStationsLevel;
        _progress = new MinMaxFloat(0, TargetValue);
        this.Hear(Building.Config.UnlockConditions, TryOpen);
        Building.ShowSite();
        this.Follow(LocalLevel.StationsController.CurrentStationsLevel, Refresh);
        TryOpen();
    }

    protected override void DisposeImpl()
    {
        if (Building is not { IsOpen: true }) return;
        SwitchMark(false);
        Building.Dispose();
    }

    private void TryOpen()
    {
        if (Building!.IsOpen || !CommonConditionsUtils.IsConditionsSuccess(Building.Config.UnlockConditions)) return;
        Building.Initialize(this);
        this.Follow(Building.CanUpgrade, SwitchMark);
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
        if (Woc is null || Building!.WocTarget is not { } target) return;
        if (isMarked) LocalLevel.WocController.TryAddTarget(target, Woc);
        else LocalLevel.WocController.TryRemoveTarget(target, Woc);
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
