using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Services;

namespace Farmstead.Tasks;

/// <summary>Tells the missions that are running what the player does. It keeps nothing itself.</summary>
public sealed class TasksManager : Singleton<TasksManager>
{
    private readonly List<ITasksManager> _tasksManagers = [];

    private enum TaskProgressType
    {
        None = 0,
        Add = 1,
        Set = 2,
    }

    public override void Initialize()
    {
        PremiumMoneyHandler.Instance.UpdateBalance += OnGemsChanged;
        AdSkipHandler.Instance.UpdateBalance += OnSkipTicketsChanged;
        AdvertisementManager.Instance.OnRewardAdWatched += static () => Instance.AddProgress<WatchAdTaskImpl>(1);
        // A frame later all missions of the new day are there.
        CommonDateManager.Instance.OnDayChanged += () => DelayManager.Instance.ExecuteInOneFrame(ReportLaunch);
    }

    /// <summary>
    /// Tells all missions of one kind that the player has done so much more of what they count; with a key, only those that ask
    /// for it hear of it.
    /// </summary>
    public void AddProgress<T>(int progress, string key = "") where T : TaskImpl =>
        ApplyProgress<T>(progress, key, TaskProgressType.Add);

    /// <summary>Sets how much the player has of what one kind of mission counts.</summary>
    public void SetProgress<T>(int progress, string key = "") where T : TaskImpl =>
        ApplyProgress<T>(progress, key, TaskProgressType.Set);

    /// <summary>Lets a manager's missions hear of everything that is done from now on.</summary>
    public void TryAdd(ITasksManager manager)
    {
        if (_tasksManagers.Contains(manager)) return;
        _tasksManagers.Add(manager);
        ReportLaunch();
    }

    public void TryRemove(ITasksManager manager) => _tasksManagers.Remove(manager);

    private void ReportLaunch() => SetProgress<LaunchGameTaskImpl>(1);

    private void OnGemsChanged(CurrencyUpdateData change)
    {
        var gained = change.newBalance - change.oldBalance;
        if (gained >= 1) AddProgress<GetGemsTaskImpl>((int)gained);
    }

    /// <summary>For missions, a ticket in place of an advert counts like an advert.</summary>
    private void OnSkipTicketsChanged(CurrencyUpdateData change)
    {
        var spent = (int)Math.Round(change.oldBalance - change.newBalance);
        if (spent > 0) AddProgress<WatchAdTaskImpl>(spent);
    }

    private void ApplyProgress<T>(int progress, string key, TaskProgressType type) where T : TaskImpl
    {
        // Both loops over the missions go by index, since a finished mission may end others and so change the lists. This code
        // runs for each portion that is sold.
        for (var i = 0; i < _tasksManagers.Count; i++)
        {
            var tasks = _tasksManagers[i].GetTasks;
            for (var k = 0; k < tasks.Count; k++)
            {
                var task = tasks[k];
                if (task.TaskConfig.Impl is not T impl || impl.GetType() != typeof(T) || (key.Length > 0 && impl.Key != key))
                    continue;
                if (task.TaskState is TaskState.Progress or TaskState.ReadyToCollect)
                    task.SetProgress(type == TaskProgressType.Add ? task.TaskProgress + progress : progress);
            }
        }
    }
}
