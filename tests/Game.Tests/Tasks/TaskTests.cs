/*
 * Checks which tasks take up which reports of progress. The test class plays the manager itself:
 * it hands its list to the shared hub through GetTasks, and each task just keeps the number it is
 * given, so the totals are the hub's own work. Reports come through AddProgress, by way of the
 * money handlers, or with the passing of a day.
 */
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Tasks;

namespace Farmstead.Game.Tests.Tasks;

[Collection(RunningGame.Name)]
public sealed class TaskTests : IDisposable, ITasksManager
{
    private readonly MoneyGame _game = new();
    private readonly List<Task> _tasks = [];

    public IReadOnlyList<ITaskEntity> GetTasks => _tasks;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ReportsReachTheMissionsThatAskForThem()
    {
        var (milk, eggs) = (new StationConfig().With("id", "milk"), new StationConfig().With("id", "eggs"));
        var (milkUp, eggsUp) = (Add(new UpgradeStationTaskImpl().With("station", milk)), Add(new UpgradeStationTaskImpl().With("station", eggs)));
        var (any, done) = (Add(new UpgradeAnyStationTaskImpl()), Add(new UpgradeAnyStationTaskImpl(), TaskState.Completed));
        var (gems, adverts, launch) = (Add(new GetGemsTaskImpl()), Add(new WatchAdTaskImpl()), Add(new LaunchGameTaskImpl(), TaskState.ReadyToCollect));
        var hub = TasksManager.Instance;
        hub.TryAdd(this);
        // Registering twice must count once, or the totals below would double.
        hub.TryAdd(this);

        hub.AddProgress<UpgradeStationTaskImpl>(2, "milk");
        // Without an id the report goes to both stations, so milk ends at 2 + 1 = 3.
        hub.AddProgress<UpgradeStationTaskImpl>(1);
        hub.AddProgress<UpgradeAnyStationTaskImpl>(1);
        PremiumMoneyHandler.Instance.AddResource(3.9, MoneyGame.Change);
        // Each sum is cut to a whole number by itself: 3 + 0, not 4 from 4.4.
        PremiumMoneyHandler.Instance.AddResource(0.5, MoneyGame.Change);
        AdSkipHandler.Instance.AddResource(5, MoneyGame.Change);
        // Spending is what counts here: the 5 gained add nothing, the 2 removed do.
        AdSkipHandler.Instance.RemoveResource(2, MoneyGame.Change);
        Assert.Equal([3, 1, 1, 0, 3, 2, 1], new[] { milkUp, eggsUp, any, done, gems, adverts, launch }.Select(task => task.TaskProgress));

        launch.SetProgress(0);
        _game.Pass(TimeSpan.FromDays(1));
        Assert.Equal(1, launch.TaskProgress);
        hub.TryRemove(this);
        hub.AddProgress<UpgradeAnyStationTaskImpl>(1);
        Assert.Equal(1, any.TaskProgress);
    }

    private Task Add(TaskImpl impl, TaskState state = TaskState.Progress)
    {
        _tasks.Add(new Task(new TaskConfig().With("impl", impl), state));
        return _tasks[^1];
    }

    private sealed record Task(TaskConfig TaskConfig, TaskState TaskState) : ITaskEntity
    {
        public int TaskProgress { get; private set; }

        public void SetProgress(int progress) => TaskProgress = progress;
    }
}
