using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Rewards;

namespace Farmstead.Competitions;

/// <summary>A mission of today. What is done beyond a stage counts for the next one.</summary>
public sealed class DailyMissionEntity : ITaskEntity, IFollower
{
    private readonly DailyMissionSaveInfo _saveInfo;
    private readonly float _fillDuration;
    private Tween? _progressFillTween;

    public DailyMissionEntity(DailyMissionConfig config, DailyMissionSaveInfo saveInfo, float fillDuration)
    {
        (Config, _saveInfo, _fillDuration) = (config, saveInfo, fillDuration);
        RewardEntity = new CommonRewardEntity(config.Reward, 0);
        RealProgress.Value = saveInfo.RealProgress;
        RefreshStage();
        AnimatedProgress.Value = CurrentProgress;
        this.Hear(CanChangeAnimatedProgress, RefreshAnimatedProgress);
    }

    /// <summary>Before the reward of a stage is given.</summary>
    public event Action<DailyMissionEntity>? OnPreCollect;

    public event Action<DailyMissionEntity>? OnCollectedEvent;

    public DailyMissionConfig Config { get; }

    public TaskConfig TaskConfig => Config.TaskConfig;

    public TaskState TaskState => State.Value;

    public int TaskProgress => RealProgress.Value;

    public ChangeableValue<TaskState> State { get; } = new();

    /// <summary>Counted over all stages.</summary>
    public ChangeableValue<int> RealProgress { get; } = new();

    /// <summary>What the bar shows of the current stage.</summary>
    public ChangeableValue<float> AnimatedProgress { get; } = new();

    /// <summary>Somebody looks at the bar.</summary>
    public ChangeableValue<bool> CanChangeAnimatedProgress { get; } = new();

    public int StageIndex { get; private set; }

    /// <summary>How often it has to be done for the current stage.</summary>
    public int Target => Stage.Target - StageStart;

    public int MaxTarget => _saveInfo.MissionsInfos[^1].Target;

    /// <summary>What has been done for the current stage.</summary>
    public int CurrentProgress => Math.Clamp(_saveInfo.RealProgress - StageStart, 0, Target);

    /// <summary>What the current stage brings.</summary>
    public CommonRewardEntity RewardEntity { get; }

    private MissionSaveInfo Stage => _saveInfo.MissionsInfos[StageIndex];

    private int StageStart => StageIndex == 0 ? 0 : _saveInfo.MissionsInfos[StageIndex - 1].Target;

    /// <summary>Has it done so often, over all stages. It never becomes less.</summary>
    public void SetProgress(int progress)
    {
        progress = Math.Clamp(progress, 0, MaxTarget);
        if (progress <= _saveInfo.RealProgress) return;
        _saveInfo.RealProgress = progress;
        RealProgress.Value = progress;
        RefreshState();
        RefreshAnimatedProgress();
    }

    /// <summary>Gives the reward of the current stage, if that is done.</summary>
    /// <param name="placement">Where the player took it.</param>
    public bool TryCollect(string placement)
    {
        if (State.Value != TaskState.ReadyToCollect) return false;
        OnPreCollect?.Invoke(this);
        _saveInfo.CollectedProgress = Stage.Target;
        RewardEntity.Collect(new ResourceChangeInfo(placement));
        RefreshStage();
        if (State.Value != TaskState.Completed) AnimatedProgress.Value = 0;
        RefreshAnimatedProgress();
        OnCollectedEvent?.Invoke(this);
        return true;
    }

    /// <summary>Its day is over.</summary>
    public void Dispose()
    {
        this.StopFollowing();
        _progressFillTween?.Kill();
    }

    private void RefreshStage()
    {
        var stages = _saveInfo.MissionsInfos;
        var next = stages.FindIndex(stage => stage.Target > _saveInfo.CollectedProgress);
        StageIndex = next < 0 ? stages.Count - 1 : next;
        RewardEntity.Value = Stage.Reward;
        RefreshState();
    }

    private void RefreshState() => State.Value = _saveInfo.CollectedProgress >= MaxTarget ? TaskState.Completed
        : CurrentProgress < Target ? TaskState.Progress : TaskState.ReadyToCollect;

    private void RefreshAnimatedProgress()
    {
        _progressFillTween?.Kill();
        if (CanChangeAnimatedProgress.Value)
            _progressFillTween = Tween.To(() => AnimatedProgress.Value, value => AnimatedProgress.Value = value, CurrentProgress, _fillDuration).InRealTime();
    }
}
