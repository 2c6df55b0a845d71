using System.Collections;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

// What the current grade looks like, what comes at its end, and what a new one has brought.
public sealed partial class LevelStationUpgradePopup : ISequentialExec
{
    /// <summary>What the rewards of the current grade are put below.</summary>
    [Authored] private SceneObject _gradeRewardsRoot = null!;

    [Authored] private CustomResizableRect? _gradeRewardsSizeFitter;

    /// <summary>Tells how many times as much one piece will bring from the next grade on.</summary>
    [Authored] private TextUniversal? _nextProfitText;

    /// <summary>On where a grade ends without a reward.</summary>
    [Authored] private SwitchableUiElementBase? _noRewardSwitcher;

    /// <summary>Tells what a new grade has brought.</summary>
    [Authored] private StationProfitUiElement? _profitPrefab;

    [Authored] private SceneObject? _profitRoot;
    [Authored] private CustomResizableRect? _profitSizeFitter;

    /// <summary>Seconds between two things that it tells.</summary>
    [Authored] private float _delayBetweenProfitsSpawn = 0.5f;

    /// <summary>The words for each kind of thing.</summary>
    [Authored] private Dictionary<ProfitInfoType, ProfitUiInfo> _profitInfoData = [];

    private readonly List<RewardView> _gradeRewards = [];
    private readonly List<Vector3> _positions = [];
    private readonly List<StationProfitUiElement> _profits = [];
    private readonly List<Routine> _waitingProfits = [];
    private StationGrade? _shownGrade;

    /// <summary>Lasts until the player has seen what the new grade brings: what the game shows next may close this window.</summary>
    public IEnumerator ProcessRoutine()
    {
        while (_profits.Count > 0) yield return null;
    }

    private void FollowGrades()
    {
        Station.CurrentGrade.OnValueChangedEvent += OnGradeChanged;
        Station.CurrentGroupIndex.OnValueChangedEvent += RebuildStars;
        ShowGrade(Station.CurrentGrade.Value!);
        RebuildStars();
    }

    private void LeaveGrades()
    {
        Station.CurrentGrade.OnValueChangedEvent -= OnGradeChanged;
        Station.CurrentGroupIndex.OnValueChangedEvent -= RebuildStars;
        if (_shownGrade is not null) _shownGrade.OnRewardsChanged -= RebuildRewards;
        _shownGrade = null;
        foreach (var waiting in _waitingProfits) waiting.Stop();
        _waitingProfits.Clear();
        while (_profits.Count > 0) RemoveProfit(_profits[^1]);
    }

    private void RebuildStars() => _gradesUiController.Rebuild(Station.CurrentGrade.Value!);

    private void OnGradeChanged(StationGrade? grade)
    {
        ShowGrade(grade!);
        grade!.GetProfitInfo(TellProfit);
        if (_profits.Count > 0) LocalGameManager.Instance.GameSequential.Add(this, 0);
    }

    private void ShowGrade(StationGrade grade)
    {
        _gradesUiController.Refresh(grade);
        _nextProfitText?.SetText("x{0}", Station.GradeForLevel(grade.LevelRange.Max - 1).Profit);
        _positions.Clear();
        foreach (var view in _gradeRewards) _positions.Add(view.Transform.Position);
        if (_shownGrade is not null) _shownGrade.OnRewardsChanged -= RebuildRewards;
        _shownGrade = grade;
        grade.OnRewardsChanged += RebuildRewards;
        RebuildRewards();
    }

    private void RebuildRewards()
    {
        ClearRewards();
        var rewards = _shownGrade!.Rewards;
        for (var i = 0; i < rewards.Count; i++)
        {
            var info = rewards[i].UiInfo(RewardUiElementTag.Station);
            if (info?.UIElement is not { } template) continue;
            var view = PoolUtils.GetFromPool(template, _gradeRewardsRoot);
            view.Initialize(rewards[i], this, info);
            _gradeRewards.Add(view);
        }
        _noRewardSwitcher?.SwitchActivity(!_shownGrade.IsMax && _gradeRewards.Count == 0);
        _gradeRewardsSizeFitter?.ForceRefresh();
    }

    private void ClearRewards()
    {
        foreach (var view in _gradeRewards)
        {
            view.Dispose();
            PoolUtils.ReturnObject(view);
        }
        _gradeRewards.Clear();
    }

    private void TellProfit(ProfitInfoType type, int value)
    {
        if (_profitPrefab is null || !_profitInfoData.TryGetValue(type, out var info)) return;
        if (_profits.Count == 0) AddProfit(info.Format, value);
        else _waitingProfits.Add(DelayManager.Instance.ExecuteInTime(_delayBetweenProfitsSpawn, () => AddProfit(info.Format, value)));
    }

    private void AddProfit(string format, int value)
    {
        var profit = PoolUtils.GetFromPool(_profitPrefab!, _profitRoot);
        _profits.Add(profit);
        profit.OnFinished += RemoveProfit;
        profit.Initialize(format, value, _gradesUiController.GradeSprite);
        _profitSizeFitter?.ForceRefresh();
    }

    private void RemoveProfit(StationProfitUiElement profit)
    {
        _profits.Remove(profit);
        profit.Dispose();
        PoolUtils.ReturnObject(profit);
    }

    /// <summary>How one kind of thing is told.</summary>
    [Authored]
    public sealed class ProfitUiInfo
    {
        /// <summary>{0} is how much of it.</summary>
        [Authored(Text = true)] public string Format { get; set; } = "{0}";
    }
}
