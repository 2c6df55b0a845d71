using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>A list of missions: first those whose reward can be collected, last those that are done.</summary>
[Authored]
public sealed class TaskRows
{
    private readonly List<MissionsUiElement> _rows = [];

    public SceneObject Root { get; set; } = null!;

    /// <summary>The row that is copied for each mission.</summary>
    public MissionsUiElement Row { get; set; } = null!;

    /// <summary>Fills the list with the given missions, in place of those that it has shown.</summary>
    /// <param name="change">Where and why the player takes the missions' rewards, for the statistics.</param>
    public void Show(IEnumerable<StagedTask> missions, ICanvasVisual visualRoot, ResourceChangeInfo change)
    {
        Clear();
        foreach (var mission in missions.OrderBy(static mission => Place(mission.TaskState)))
        {
            var row = PoolUtils.GetFromPool(Row, Root);
            _rows.Add(row);
            row.Initialize(mission, visualRoot, change);
            row.OnCollect += CalmOthers;
        }
    }

    /// <summary>Takes the rewards of all missions that are done: of some missions several stages.</summary>
    public void CollectAll()
    {
        foreach (var row in _rows)
            while (row.Entity!.TaskState == TaskState.ReadyToCollect) row.Collect();
        // The rows of all finished missions rest equally long, so that they keep their order in the list.
        foreach (var row in _rows) row.RestBeside();
    }

    public void Clear() => PoolUtils.ReturnAll(_rows, static row => row.Dispose());

    /// <summary>
    /// Keeps the other missions' rows from taking a press: a player who presses the same spot again wants the next reward, not
    /// to leave for a task.
    /// </summary>
    private void CalmOthers(MissionsUiElement collected)
    {
        foreach (var row in _rows)
            if (row != collected) row.RestBeside();
    }

    private static int Place(TaskState state) => state switch { TaskState.ReadyToCollect => 0, TaskState.Completed => 2, _ => 1 };
}
