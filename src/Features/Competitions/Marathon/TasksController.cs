using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Tasks;

namespace Farmstead.Competitions;

/// <summary>A task of a marathon.</summary>
public sealed class TaskEntity(MarathonTaskData data, TaskSaveData saved, float fillDuration)
    : StagedTask(saved, saved.MissionsInfos, FindRewards(data), fillDuration)
{
    public override TaskConfig TaskConfig => data.Task;

    public override string Name => data.Name;

    public override Sprite? Icon => data.Icon;

    public void ChooseRewards() => ChangeRewards(FindRewards(data));

    private static IEnumerable<CommonRewardEntity> FindRewards(MarathonTaskData data) =>
        data.MissionsInfos.Select(static stage => new CommonRewardEntity(stage.Reward.Reward.Choice ?? stage.Reward));
}

/// <summary>The tasks of one marathon.</summary>
public sealed class TasksController : ITasksManager
{
    private readonly MarathonEntityConfig _config;
    private readonly MarathonEntitySaveData _saved;
    private readonly List<TaskEntity> _currentMissions = [];

    public TasksController(MarathonEntityConfig config, MarathonEntitySaveData saved, float fillDuration)
    {
        (_config, _saved) = (config, saved);
        if (saved.Tasks.Count == 0) saved.Tasks.AddRange(config.Tasks.Select(Draw));
        for (var i = 0; i < saved.Tasks.Count; i++)
        {
            if (config.Tasks.Find(data => data.Id == saved.Tasks[i].Id) is not { } data) continue;
            if (!TaskSaveInfo.AreSound(saved.Tasks[i].MissionsInfos)) saved.Tasks[i] = Draw(data);
            Add(new TaskEntity(data, saved.Tasks[i], fillDuration));
        }
        Refresh();
    }

    public IReadOnlyList<TaskEntity> CurrentMissions => _currentMissions;

    public IReadOnlyList<ITaskEntity> GetTasks => _currentMissions;

    /// <summary>Whether a marathon's task can be collected, or the player has not seen the tasks yet.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>How many tasks of the marathon are done to the last stage.</summary>
    public ChangeableValue<int> CompleteCount { get; } = new();

    /// <summary>How many gifts of the marathon the player has taken; each task has some.</summary>
    public ChangeableValue<int> GiftsTaken { get; } = new();

    public int GiftsCount => _currentMissions.Sum(static task => task.StagesCount);

    public bool HasUncollectedMission => _currentMissions.Exists(static task => task.TaskState == TaskState.ReadyToCollect);

    /// <summary>The marathon's rewards that were won and not collected, each kind once.</summary>
    public List<CommonRewardEntity> UncollectedRewards => Sum(static task => task.UncollectedRewards);

    /// <summary>The marathon's rewards that can still be won, each kind once.</summary>
    public List<CommonRewardEntity> RemainingRewards => Sum(static task => task.RemainingRewards);

    /// <summary>
    /// Looks again at what the player lacks, where a reward of the marathon goes by that. Called before rewards are shown, and not
    /// while they are: what is read is what is given.
    /// </summary>
    public void ChooseRewards()
    {
        foreach (var task in _currentMissions) task.ChooseRewards();
    }

    /// <summary>Marks the marathon's tasks as seen.</summary>
    public void ShowTasks()
    {
        _saved.WasShowedTasks = true;
        Refresh();
    }

    /// <summary>Marks all won rewards of the marathon as given to the player.</summary>
    public void CollectFinished()
    {
        foreach (var task in _currentMissions)
            while (task.TryCollect(change: null)) { }
    }

    public void Dispose()
    {
        foreach (var task in _currentMissions) task.Dispose();
    }

    private static TaskSaveData Draw(MarathonTaskData data)
    {
        var target = 0;
        var stages = data.MissionsInfos.Select(stage => new TaskSaveInfo { Target = target += stage.Target.RandomValue });
        return new TaskSaveData { Id = data.Id, MissionsInfos = [.. stages] };
    }

    private List<CommonRewardEntity> Sum(Func<TaskEntity, IEnumerable<CommonRewardEntity>> rewards) =>
        [.. _currentMissions.SelectMany(rewards)
            .GroupBy(static reward => reward.Reward)
            .Select(static kind => new CommonRewardEntity(kind.Key, kind.Sum(static reward => reward.Value)))];

    private void Add(TaskEntity task)
    {
        _currentMissions.Add(task);
        task.Hear(task.State, Refresh);
        task.OnCollectedEvent += () =>
        {
            Refresh();
            SendCollectEvent(task);
        };
    }

    private void Refresh()
    {
        CompleteCount.Value = _currentMissions.Count(static task => task.TaskState == TaskState.Completed);
        GiftsTaken.Value = _currentMissions.Sum(static task => task.CollectedCount);
        IsNotification.Value = HasUncollectedMission || !_saved.WasShowedTasks;
    }

    private void SendCollectEvent(TaskEntity task) =>
        AnalyticsManager.Instance.SendEvent(AnalyticsKeys.CollectTaskEventName, new Dictionary<string, object>
    {
        [AnalyticsKeys.TaskNameParam] = task.TaskConfig.AnalyticsName,
        [AnalyticsKeys.TaskCountParam] = CompleteCount.Value,
        [AnalyticsKeys.EventParam] = _config.AnalyticsName,
    });

    /// <summary>What the statistics call a mission of the market that was done.</summary>
    private static class AnalyticsKeys
    {
        public const string CollectTaskEventName = "marathon_event_mission_complete";
        public const string EventParam = "event_type";
        public const string TaskCountParam = "mission_count";
        public const string TaskNameParam = "mission_name";
    }
}
