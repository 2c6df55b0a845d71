namespace Farmstead.Tasks;

/// <summary>How far the player has come with a mission that has several stages.</summary>
public abstract class StagedTaskSaveData
{
    public string Id { get; set; } = "";

    /// <summary>How much had to be done for the last stage of the mission whose reward the player has taken.</summary>
    public int CollectedProgress { get; set; }

    /// <summary>How often the task was done, counted over all stages.</summary>
    public int RealProgress { get; set; }
}

/// <summary>What is saved of a mission's stage, with the numbers that were drawn for it.</summary>
public class TaskSaveInfo
{
    /// <summary>How often the task has to be done for this stage, counted from the beginning of the first one.</summary>
    public int Target { get; set; }

    /// <summary>
    /// Whether a mission's saved stages can be used: each wants more than the one before, which damaged records may not.
    /// </summary>
    public static bool AreSound(IReadOnlyList<TaskSaveInfo> stages) =>
        stages.Count > 0 && stages.Index().All(stage => stage.Item.Target > (stage.Index == 0 ? 0 : stages[stage.Index - 1].Target));
}
