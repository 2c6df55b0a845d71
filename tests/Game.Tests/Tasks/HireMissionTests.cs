using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Tasks;

namespace Farmstead.Game.Tests.Tasks;

/// <summary>A mission to hire somebody, which is given as long as an upgrade brings somebody.</summary>
[Collection(RunningGame.Name)]
public sealed class HireMissionTests : ITasksManager, ITaskEntity
{
    public IReadOnlyList<ITaskEntity> GetTasks => [this];

    public TaskState TaskState => TaskState.Progress;

    public TaskConfig TaskConfig { get; } = new TaskConfig().With("impl", new HireEmployeeTaskImpl());

    public int TaskProgress { get; private set; }

    void ITaskEntity.SetProgress(int progress) => TaskProgress = progress;

    [Fact]
    public void WhoeverCanBeHiredCounts()
    {
        using var player = Player.At(1);
        TasksManager.Instance.TryAdd(this);
        var uncounted = new List<string>();
        foreach (var _ in player.TravelFrom(1))
            foreach (var upgrade in Player.Level.BoostersController.BoosterInfos)
            {
                if (upgrade.ImplData is not AddEmployeeUpgradeData { Container: EmployeeContainer staff } hired) continue;
                TaskProgress = 0;
                Player.Level.BoostersController.Purchase(upgrade, ResourceChangeInfo.EmptyCollect);
                staff.BoxController.OpenAllBoxes();
                if (TaskProgress != hired.Count) uncounted.Add($"{Player.Level.Name}: {upgrade.Id}");
            }
        Assert.True(uncounted.Count == 0, string.Join("\n", uncounted));
    }
}
