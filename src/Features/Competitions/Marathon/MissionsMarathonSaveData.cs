using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Saving;
using Farmstead.Tasks;

namespace Farmstead.Competitions;

public enum MarathonEntityState
{
    None = 0,

    /// <summary>The marathon is announced, and cannot be visited yet.</summary>
    Locked = 1,
    Active = 2,

    /// <summary>The marathon is over, and something that was won there still waits.</summary>
    ReadyToCollect = 4,
    Finished = 8,
}

/// <summary>What is saved of the present marathon.</summary>
[SaveName("Tovra.MissionsMarathon.MissionsMarathonSaveData")]
public sealed class MissionsMarathonSaveData : StovanicSaveData
{
    /// <summary>The present marathon, or the last one; none before the first.</summary>
    [StovanicSave] public MarathonEntitySaveData? EntitySave { get; set; }

    /// <summary>What the farm earned in a minute by itself when the player left.</summary>
    [StovanicSave] public double FarmIncome { get; set; }

    /// <summary>What the farm has earned during the marathon, until the player comes back for it.</summary>
    [StovanicSave] public double FarmCoins { get; set; }
}

public sealed class MarathonEntitySaveData
{
    public string EntityId { get; set; } = "";

    public ChangeableValue<MarathonEntityState> State { get; set; } = new();

    /// <summary>When the marathon's present state ends.</summary>
    public DateTime FinishTime { get; set; }

    /// <summary>How long the marathon's present state lasts in all.</summary>
    public TimeSpan Duration { get; set; }

    /// <summary>The marathon's level as the player left it.</summary>
    public LevelSaveData LevelSaveData { get; set; } = new();

    public List<TaskSaveData> Tasks { get; set; } = [];

    /// <summary>Whether the player was told that one can go to the marathon, or has been there.</summary>
    public bool WasAnnounced { get; set; }

    /// <summary>Whether the player has looked at the marathon's tasks.</summary>
    public bool WasShowedTasks { get; set; }
}

public sealed class TaskSaveData : StagedTaskSaveData
{
    public List<TaskSaveInfo> MissionsInfos { get; set; } = [];
}
