using Farmstead.DebugMenu;
using Farmstead.Services;

namespace Farmstead.Competitions;

/// <summary>Lets the marathon come at once, and does its tasks, from the debug menu.</summary>
public sealed class MarathonDebugRows : DebugRows
{
    private static MarathonEntity? Marathon => MissionsMarathonManager.Instance.Entity.Value;

    public override IEnumerable<ElementBase> Create() =>
    [
        new ButtonElement("Begin or end Marathon", static () => Marathon?.SaveData.FinishTime = CommonDateManager.Instance.Now),
        new ButtonElement("Complete Marathon Tasks", CompleteTasks),
    ];

    private static void CompleteTasks()
    {
        foreach (var task in Marathon?.TasksController.CurrentMissions ?? []) task.SetProgress(task.MaxTarget);
    }
}
