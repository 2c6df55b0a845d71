using Farmstead.Competitions;
using Farmstead.Levels;

namespace Farmstead.Economy;

// How the station grows: one level after the other, and from time to time a grade that changes more than numbers.
public sealed partial class StationContainer
{
    public StationGrade GradeForLevel(int level)
    {
        if (level < 0) return _grades[0];
        foreach (var grade in _grades)
            if (grade.LevelRange.Max - 1 > level) return grade;
        return _grades[^1];
    }

    /// <summary>Builds the station, or raises it by a level. Whoever calls this has paid.</summary>
    public void Upgrade(StationUpgradeInfo info)
    {
        if (CurrentGrade.Value is { IsFoundation: true })
        {
            _indicatorComponent?.IsNotification.Value = false;
            _foundationSwitcher?.SwitchActivity(false);
        }
        FinishUpgrade(info);
        StationListener.Upgrade();
    }

    private void FinishUpgrade(StationUpgradeInfo info)
    {
        var old = CurrentGrade.Value!;
        CurrentLevel.Value++;
        ReportUpgrade();
        if (old.IsFoundation)
        {
            _buildImpact.Impact();
            _buildSequence?.AnimateShow();
            OnUpgradeBuilt?.Invoke(this);
            foreach (var ext in _exts.Exts) (ext as ISuccessOpenExt)?.SuccessOpenStation();
            return;
        }
        if (CurrentGrade.Value == old) _levelImpact.Impact();
        else
        {
            PayGrade(old, info);
            OnStationUpgradeWithGrade?.Invoke(this);
        }
        OnStationUpgrade?.Invoke(this);
    }

    private void ReportUpgrade()
    {
        var quests = Level.QuestsController;
        if (IsMax.Value) quests.SetProgress<StationUpgradeQuestImpl>(double.MaxValue, _config.Id);
        else quests.AddProgress<StationUpgradeQuestImpl>(1, _config.Id);
        TasksManager.Instance.AddProgress<UpgradeAnyStationTaskImpl>(1);
        TasksManager.Instance.AddProgress<UpgradeStationTaskImpl>(1, _config.Id);
    }

    private void OnLevelChanged(int level)
    {
        _saveData.StationLevel = level;
        var grade = GradeForLevel(level);
        if (grade != CurrentGrade.Value)
        {
            // A level begins with everything that the player has reached before.
            if (CurrentGrade.Value is null)
                foreach (var reached in _grades.TakeWhile(g => g != grade)) ApplyGrade(reached);
            ApplyGrade(grade);
        }
        CurrentGrade.Value = grade;
        CurrentGroupIndex.Value = grade.Group;
        RefreshReward();
        RefreshPrice();
        ChangeState(level < 0 ? StationState.Foundation : level >= MaxLevel ? StationState.MaxLevel : StationState.Default);
        IsMax.Value = State == StationState.MaxLevel;
        RefreshIndicator();
        OnStationLevelChanged?.Invoke(this, level);
    }

    private void ChangeState(StationState state)
    {
        if (state == State) return;
        var old = State;
        State = state;
        _foundationSwitcher?.SwitchActivity(state == StationState.Foundation);
        OnStateChanged?.Invoke(this, old, state);
        if (old is StationState.None or StationState.Foundation && state is StationState.Default or StationState.MaxLevel)
            OnStationBuilt?.Invoke(this);
    }

    private void ApplyGrade(StationGrade grade)
    {
        IncomeMultiplier.Value *= grade.Profit;
        if (!Level.IsInitialized) RestoreGrade(grade);
        else if (grade.GarbageIndex >= 0)
        {
            if (grade.ShouldAddEntity) _isClickBlocked = grade.IsBlockClick;
            _cleanGarbageSequences[grade.GarbageIndex].AnimateShow(grade.ShouldAddEntity ? Deliver : null);
        }
        else if (grade.ShouldAddEntity) Deliver();
    }

    /// <summary>What was cleared away and opened before is so from the start.</summary>
    private void RestoreGrade(StationGrade grade)
    {
        if (grade.GarbageIndex >= 0) _cleanGarbageSequences[grade.GarbageIndex].AnimateShow(isForce: true);
        if (grade.ShouldAddEntity) CreateStation();
    }
}

/// <summary>How the player is given the rewards of a grade.</summary>
/// <param name="WithAnimation">They fly to their counters.</param>
/// <param name="RewardsPositions">Where they start, in the order of the rewards.</param>
public readonly record struct StationUpgradeInfo(bool WithAnimation, IReadOnlyList<Vector3>? RewardsPositions = null);
