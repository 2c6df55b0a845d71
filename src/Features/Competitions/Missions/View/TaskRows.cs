using Farmstead.Core;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>A list of missions: first what can be collected, last what is done.</summary>
[Authored]
public sealed class TaskRows
{
    private readonly List<MissionsUiElement> _rows = [];

    public SceneObject Root { get; set; } = null!;

    /// <summary>Copied for each mission.</summary>
    public MissionsUiElement Row { get; set; } = null!;

    /// <summary>Shows these missions in place of those that were there.</summary>
    public void Show(IEnumerable<StagedTask> missions, ICanvasVisual visualRoot)
    {
        Clear();
        foreach (var mission in missions.OrderBy(static mission => Place(mission.TaskState)))
        {
            var row = PoolUtils.GetFromPool(Row, Root);
            _rows.Add(row);
            row.Initialize(mission, visualRoot);
            row.OnCollect += CalmOthers;
        }
    }

    /// <summary>Takes what is done: of some missions several stages.</summary>
    public void CollectAll()
    {
        foreach (var row in _rows)
            while (row.Entity!.TaskState == TaskState.ReadyToCollect) row.Collect();
    }

    public void Clear() => PoolUtils.ReturnAll(_rows, static row => row.Dispose());

    /// <summary>A player who presses the same spot again wants the next reward, not to leave for a task.</summary>
    private void CalmOthers(MissionsUiElement collected)
    {
        foreach (var row in _rows)
            if (row != collected) row.RestBeside();
    }

    private static int Place(TaskState state) => state switch { TaskState.ReadyToCollect => 0, TaskState.Completed => 2, _ => 1 };
}
