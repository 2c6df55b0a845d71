using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>
/// The festival building in the level. Each step stands for a share of the stations' levels, is built by a press, and pays.
/// </summary>
public sealed class FestivalBuildingEntity : ComponentControllerBase<FestivalBuildingController>, ISelfChecking
{
    private const float Accuracy = 0.001f;

    [Authored] public FestivalBuildingConfig Config { get; private set; } = null!;

    /// <summary>The stages of the building until it is finished, in order.</summary>
    [Authored] private List<FestivalStageSetup> _upgradeStages = [];

    /// <summary>The finished building.</summary>
    [Authored] private FestivalBuildingEntityStage _endStagePrefab = null!;

    /// <summary>What is shown as soon as work begins.</summary>
    [Authored] private SwitchableUiElementBase? _openSwitchable;

    /// <summary>What is shown when the building is finished.</summary>
    [Authored] private SwitchableUiElementBase? _completeSwitchable;

    /// <summary>What is heard and felt when a step gives way to the next.</summary>
    [Authored] private GameImpactInfo _changeEntityImpact = new();

    /// <summary>What is heard and felt when the building is finished.</summary>
    [Authored] private GameImpactInfo _completeEntityImpact = new();

    /// <summary>The object whose children are the places where guests help to build.</summary>
    [Authored] private SceneObject? _buildPointsRoot;

    [Authored] private List<FestivalBuildingProgressBase> _progressElements = [];

    [Authored] public IWocTarget? WocTarget { get; private set; }

    private readonly List<FestivalBuildingEntityStageInfo> _infos = [];
    private readonly List<BuildingPoint> _buildPoints = [];
    private int _currentIndex;
    private bool _isChanging;

    public event Action? OnStageChanged;

    public string Id => Config.Id;

    /// <summary>Whether work has begun.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>The levels of all stations together with which it is finished.</summary>
    public float FullPrice { get; private set; }

    public float CurrentAmount => IsOpen ? Main.SaveData.CollectedAmount.Value : 0;

    public float Progress => IsOpen ? CurrentAmount / FullPrice : 0;

    /// <summary>Whether the stations are far enough for all steps.</summary>
    public bool IsMax => Progress >= 1;

    /// <summary>Whether guests can still help.</summary>
    public bool CanMoveToBuild => CurrentAmount <= FullPrice;

    /// <summary>Whether the next step can be built.</summary>
    public ChangeableValue<bool> CanUpgrade { get; } = new();

    public FestivalBuildingEntityStage? CurrentStage { get; private set; }

    public IReadOnlyList<BuildingPoint> BuildPoints => _buildPoints;

    /// <summary>The present step, counted from 1.</summary>
    public int StepNumber => _currentIndex + 1;

    public int StepCount => _infos.Count;

    /// <summary>Shows the site where the building will stand, and nothing else.</summary>
    public void ShowSite() => _openSwitchable?.SwitchActivity(false);

    /// <summary>
    /// Builds the next step and pays for the present one. A second press before the step stands counts for nothing.
    /// </summary>
    public void Upgrade()
    {
        if (!CanUpgrade.Value || _isChanging) return;
        foreach (var element in _progressElements) element.Upgrade();
        _currentIndex = Math.Min(_currentIndex + 1, _infos.Count - 1);
        Main.SaveData.LastStageIndex = _currentIndex;
        CurrentStage!.PlayUpgrade();
        _changeEntityImpact.Impact();
        TasksManager.Instance.AddProgress<FestivalBuildingUpgradeTaskImpl>(1, Id);
        _isChanging = true;
        CurrentStage.Hide(ShowNextStage);
    }

    /// <summary>Says what makes the building grow, and how many levels are missing for its next step.</summary>
    public void Explain()
    {
        if (CurrentStage is { StageInfo.IsLast: false, Left: > 0 and var levels })
            TaskInfoPopup.Tell("stage_missing", MathF.Ceiling(levels - Accuracy));
        else TaskInfoPopup.Tell("stage_hint");
    }

    /// <summary>Pays in the next level for steps that could have been built.</summary>
    public void LeaveGifts(LocalLevelsManagerSave next)
    {
        foreach (var info in _infos.Skip(_currentIndex).TakeWhile(info => info.Range.RatioByValue(CurrentAmount) >= 1 - Accuracy))
            if (info.Prefab.Reward is { } gift) next.LeaveGift(gift.Reward, gift.Value);
    }

    /// <summary>The player travels on: no task is left that nobody can do any more.</summary>
    public void Leave()
    {
        TasksManager.Instance.AddProgress<FestivalBuildingUpgradeTaskImpl>(_infos.Count - 1 - _currentIndex, Id);
        _currentIndex = _infos.Count - 1;
        CanUpgrade.Value = false;
    }

    public IEnumerable<string> FindMistakes()
    {
        if (_upgradeStages.Count == 0) yield return $"The building \"{Object.Name}\" needs at least one of \"upgradeStages\".";
    }

    protected override void InitializeImpl()
    {
        FillInfos();
        if (_buildPointsRoot is not null)
            _buildPoints.AddRange(_buildPointsRoot.Children.Select(static child => new BuildingPoint(child.Transform)));
        IsOpen = true;
        _openSwitchable?.SwitchActivity(true);
        // The value is written before anybody listens, since the first write tells everybody even if it brings nothing new.
        CanUpgrade.Value = false;
        foreach (var element in _progressElements) element.Initialize(this);
        _currentIndex = Math.Clamp(Main.SaveData.LastStageIndex, 0, _infos.Count - 1);
        CreateStage(_infos[_currentIndex]);
        CurrentStage!.Show(isAnimated: false);
        _completeSwitchable?.SwitchActivity(CurrentStage.StageInfo.IsLast);
        this.Follow(Main.SaveData.CollectedAmount, OnAmountChanged);
    }

    protected override void DisposeImpl()
    {
        DestroyStage();
        foreach (var element in _progressElements) element.Dispose();
        _buildPoints.Clear();
        (IsOpen, _isChanging) = (false, false);
    }

    /// <summary>The finished building has no end.</summary>
    private void FillInfos()
    {
        _infos.Clear();
        FullPrice = Main.TargetValue;
        var (start, whole) = (0f, _upgradeStages.Sum(static setup => setup.Weight));
        foreach (var setup in _upgradeStages)
        {
            var end = start + FullPrice * setup.Weight / whole;
            _infos.Add(new FestivalBuildingEntityStageInfo(setup.Prefab, new MinMaxFloat(start, end), false, setup));
            start = end;
        }
        _infos.Add(new FestivalBuildingEntityStageInfo(
            _endStagePrefab, new MinMaxFloat(start, float.MaxValue), true, _upgradeStages[^1]));
    }

    private void CreateStage(FestivalBuildingEntityStageInfo info)
    {
        DestroyStage();
        CurrentStage = info.Prefab.Instantiate(Object);
        CurrentStage.Initialize(this, info);
        RefreshStage();
        foreach (var element in _progressElements)
        {
            element.SetStage(CurrentStage);
            element.ApplyInfo(info);
        }
        OnStageChanged?.Invoke();
    }

    private void DestroyStage()
    {
        if (CurrentStage is not { } stage) return;
        CurrentStage = null;
        foreach (var element in _progressElements) element.DisposeCurrentStage();
        stage.Dispose();
        stage.Object.Destroy();
    }

    private void ShowNextStage()
    {
        _isChanging = false;
        CreateStage(_infos[_currentIndex]);
        CurrentStage!.Show(isAnimated: true);
        if (!CurrentStage.StageInfo.IsLast) return;
        _completeEntityImpact.Impact();
        _completeSwitchable?.SwitchActivity(true);
        Main.ReportProgress(double.MaxValue);
    }

    private void OnAmountChanged(float amount)
    {
        RefreshStage();
        foreach (var element in _progressElements) element.AnimateChange(amount, Main.ChangeValueDuration);
    }

    private void RefreshStage() => CanUpgrade.Value = CurrentStage is { } stage && stage.Ratio() >= 1 - Accuracy;
}

/// <summary>A step of the festival building as it is written in the content.</summary>
[Authored]
public sealed class FestivalStageSetup
{
    public FestivalBuildingEntityStage Prefab { get; set; } = null!;

    /// <summary>How large a part of the stations' levels this step takes, compared with the others.</summary>
    [Authored(Needed = true)] public float Weight { get; set; } = 1;

    /// <summary>Where the bubble with the reward for this step hangs, seen from the building's foot.</summary>
    public Vector3 BubblePosition { get; set; }
}

/// <summary>A step in its level.</summary>
/// <param name="Range">The stations' levels for which it stands.</param>
/// <param name="IsLast">Whether this step finishes the building.</param>
public sealed record FestivalBuildingEntityStageInfo(
    FestivalBuildingEntityStage Prefab, MinMaxFloat Range, bool IsLast, FestivalStageSetup Setup);

/// <summary>A place where guests help.</summary>
public sealed class BuildingPoint(Transform point)
{
    public Transform Point => point;

    /// <summary>How many guests have taken this place, as a number below zero: -1 is one guest.</summary>
    public int EntryCount { get; private set; }

    public bool IsFree => EntryCount == 0;

    public void Take() => EntryCount--;

    public void Release() => EntryCount++;
}
