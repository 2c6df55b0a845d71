namespace Farmstead.Tasks;

/// <summary>How far a mission with stages is.</summary>
public abstract class StagedTaskSaveData
{
    public string Id { get; set; } = "";

    /// <summary>The target of the last stage that was collected.</summary>
    public int CollectedProgress { get; set; }

    /// <summary>How often the task was done, counted over all stages.</summary>
    public int RealProgress { get; set; }
}

/// <summary>A stage with the numbers that were drawn for it.</summary>
public class TaskSaveInfo
{
    /// <summary>Counted from the beginning of the first stage.</summary>
    public int Target { get; set; }

    /// <summary>Whether stages can be used: each wants more than the one before, which damaged records may not.</summary>
    public static bool AreSound(IReadOnlyList<TaskSaveInfo> stages) =>
        stages.Count > 0 && stages.Index().All(stage => stage.Item.Target > (stage.Index == 0 ? 0 : stages[stage.Index - 1].Target));
}
