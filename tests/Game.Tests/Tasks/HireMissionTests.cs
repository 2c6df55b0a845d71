/*
 * Checks that hired staff count towards a hiring mission, with the test object itself posing as
 * both the tasks manager and its single task. Once TryAdd has handed it to the game, the game
 * reports through SetProgress, and the tests compare TaskProgress with the upgrade's Count after
 * the staff's boxes are opened.
 */
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Saving;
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
        using var player = Player.At("meadow1");
        TasksManager.Instance.TryAdd(this);
        var uncounted = new List<string>();
        // TravelOn is lazy: each turn of the loop moves the player on, so Player.Level is the
        // place just reached.
        foreach (var _ in player.TravelOn())
            foreach (var upgrade in Player.Level.BoostersController.BoosterInfos)
            {
                if (upgrade.ImplData is not AddEmployeeUpgradeData { Container: EmployeeContainer staff } hired) continue;
                // One task object serves the whole journey, so progress left by the previous
                // upgrade must be cleared.
                TaskProgress = 0;
                Player.Level.BoostersController.Purchase(upgrade, ResourceChangeInfo.EmptyCollect);
                staff.BoxController.OpenAllBoxes();
                // Mismatches are gathered rather than asserted here, so one run names every
                // failing level and upgrade.
                if (TaskProgress != hired.Count) uncounted.Add($"{Player.Level.Name}: {upgrade.Id}");
            }
        Assert.True(uncounted.Count == 0, string.Join("\n", uncounted));
    }

    [Fact]
    public void WhoeverLayInAParcelDuringAnUpdateCounts()
    {
        // No using declaration, since Pass disposes this player and returns another, which the
        // variable must then hold for the finally block.
        var player = Player.At("meadow1");
        try
        {
            var boosters = Player.Level.BoostersController;
            var hires = boosters.BoosterInfos.First(static upgrade => upgrade.ImplData is AddEmployeeUpgradeData);
            boosters.Purchase(hires, ResourceChangeInfo.EmptyCollect);
            // Written before the restart so that the next game loads a save with an old version,
            // while the boxes of the hired staff are still closed.
            StovanicSave.Instance.GetData<OwnStovanicSaveData>()!.SaveVersion = "0.0.1";
            player = player.Pass(TimeSpan.Zero, restarts: true);
            // Added only now, because the restart brings a new game and the purchase itself was
            // made before the mission existed.
            TasksManager.Instance.TryAdd(this);
            foreach (var staff in Player.Level.Employees) staff.BoxController.OpenAllBoxes();
            Assert.Equal(((AddEmployeeUpgradeData)hires.ImplData).Count, TaskProgress);
        }
        finally
        {
            player.Dispose();
        }
    }
}
