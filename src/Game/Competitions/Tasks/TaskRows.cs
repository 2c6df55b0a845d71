using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>A list of missions, those that are done at its end.</summary>
[Authored]
public sealed class TaskRows
{
    private readonly List<MissionsUiElement> _rows = [];

    public SceneObject Root { get; set; } = null!;

    /// <summary>Copied for each mission.</summary>
    public MissionsUiElement Row { get; set; } = null!;

    /// <summary>In place of those that were there.</summary>
    public void Show(IEnumerable<StagedTask> missions, ICanvasVisual visualRoot)
    {
        Clear();
        foreach (var mission in missions.OrderBy(static mission => mission.TaskState == TaskState.Completed))
        {
            var row = PoolUtils.GetFromPool(Row, Root);
            _rows.Add(row);
            row.Initialize(mission, visualRoot);
        }
    }

    public void Clear()
    {
        foreach (var row in _rows)
        {
            row.Dispose();
            PoolUtils.ReturnObject(row);
        }
        _rows.Clear();
    }
}
