using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Tasks;

/// <summary>A mission in stages, each with its reward. What is done beyond a stage counts for the next one.</summary>
public abstract class StagedTask : ITaskEntity, IFollower
{
    private readonly StagedTaskSaveData _saved;
    private readonly IReadOnlyList<TaskSaveInfo> _stages;
    private readonly float _fillDuration;
    private CommonRewardEntity[] _rewards;
    private Tween? _progressFillTween;

    /// <param name="rewards">One for each stage.</param>
    /// <param name="fillDuration">Seconds in which the bar fills.</param>
    protected StagedTask(
        StagedTaskSaveData saved, IReadOnlyList<TaskSaveInfo> stages, IEnumerable<CommonRewardEntity> rewards, float fillDuration)
    {
        (_saved, _stages, _rewards, _fillDuration) = (saved, stages, [.. rewards], fillDuration);
        RealProgress.Value = saved.RealProgress;
        RefreshStage();
        AnimatedProgress.Value = CurrentProgress;
        this.Hear(CanChangeAnimatedProgress, RefreshAnimatedProgress);
    }

    /// <summary>Raised before the reward of a stage is given.</summary>
    public event Action? OnPreCollect;

    public event Action? OnCollectedEvent;

    public abstract TaskConfig TaskConfig { get; }

    /// <summary>What is to be done; {0} is how often.</summary>
    public abstract string Name { get; }

    public abstract Sprite? Icon { get; }

    public TaskState TaskState => State.Value;

    public int TaskProgress => RealProgress.Value;

    public ChangeableValue<TaskState> State { get; } = new();

    /// <summary>How often the task was done, over all stages.</summary>
    public ChangeableValue<int> RealProgress { get; } = new();

    /// <summary>How much of the current stage the bar shows.</summary>
    public ChangeableValue<float> AnimatedProgress { get; } = new();

    /// <summary>Whether the player sees the bar, so that it may move.</summary>
    public ChangeableValue<bool> CanChangeAnimatedProgress { get; } = new();

    public int StageIndex { get; private set; }

    /// <summary>How often the task has to be done for its current stage.</summary>
    public int Target => _stages[StageIndex].Target - StageStart;

    public int MaxTarget => _stages[^1].Target;

    /// <summary>How often the task was done for its current stage.</summary>
    public int CurrentProgress => Math.Clamp(_saved.RealProgress - StageStart, 0, Target);

    public int StagesCount => _stages.Count;

    /// <summary>How many stages are collected.</summary>
    public int CollectedCount => TaskState == TaskState.Completed ? _stages.Count : StageIndex;

    /// <summary>How many of the stages are collected, from 0 to 1.</summary>
    public float CollectedShare => (float)CollectedCount / _stages.Count;

    /// <summary>The reward of the current stage.</summary>
    public CommonRewardEntity RewardEntity => RewardOf(StageIndex);

    /// <summary>The rewards of all stages that were not collected yet.</summary>
    public IEnumerable<CommonRewardEntity> RemainingRewards => RewardsUpTo(MaxTarget);

    /// <summary>The rewards of the stages that were reached and not yet collected.</summary>
    public IEnumerable<CommonRewardEntity> UncollectedRewards => RewardsUpTo(_saved.RealProgress);

    private int StageStart => StageIndex == 0 ? 0 : _stages[StageIndex - 1].Target;

    /// <summary>Sets how often the task was done, over all stages. The number never becomes less.</summary>
    public void SetProgress(int progress)
    {
        progress = Math.Clamp(progress, 0, MaxTarget);
        if (progress <= _saved.RealProgress) return;
        _saved.RealProgress = progress;
        RealProgress.Value = progress;
        RefreshState();
        RefreshAnimatedProgress();
    }

    /// <summary>Gives the reward of the current stage if that is done.</summary>
    /// <param name="change">Where and why the player takes the reward; none when somebody else has given it.</param>
    public bool TryCollect(ResourceChangeInfo? change)
    {
        if (State.Value != TaskState.ReadyToCollect) return false;
        OnPreCollect?.Invoke();
        _saved.CollectedProgress = _stages[StageIndex].Target;
        if (change is { } info) RewardEntity.Collect(info);
        RefreshStage();
        if (State.Value != TaskState.Completed) AnimatedProgress.Value = 0;
        RefreshAnimatedProgress();
        OnCollectedEvent?.Invoke();
        return true;
    }

    public void Dispose()
    {
        this.StopFollowing();
        _progressFillTween?.Kill();
    }

    /// <param name="rewards">One for each stage.</param>
    protected void ChangeRewards(IEnumerable<CommonRewardEntity> rewards) => _rewards = [.. rewards];

    private IEnumerable<CommonRewardEntity> RewardsUpTo(int progress) => Enumerable.Range(0, _stages.Count)
        .Where(i => _stages[i].Target > _saved.CollectedProgress && _stages[i].Target <= progress).Select(RewardOf);

    /// <summary>The content files may list fewer stages by now than when the mission was drawn.</summary>
    private CommonRewardEntity RewardOf(int stage) => _rewards[Math.Min(stage, _rewards.Length - 1)];

    private void RefreshStage()
    {
        StageIndex = 0;
        while (StageIndex < _stages.Count - 1 && _stages[StageIndex].Target <= _saved.CollectedProgress) StageIndex++;
        RefreshState();
    }

    private void RefreshState() => State.Value = _saved.CollectedProgress >= MaxTarget ? TaskState.Completed
        : CurrentProgress < Target ? TaskState.Progress : TaskState.ReadyToCollect;

    private void RefreshAnimatedProgress()
    {
        _progressFillTween?.Kill();
        if (CanChangeAnimatedProgress.Value)
            _progressFillTween = Tween.To(() => AnimatedProgress.Value, value => AnimatedProgress.Value = value, CurrentProgress,
                _fillDuration).InRealTime();
    }
}
