using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.LadderRewards;

public enum EntityState
{
    /// <summary>The time of the ladder has not begun.</summary>
    None = 0,

    /// <summary>The player cannot climb it for a while.</summary>
    Locked = 1,
    Active = 2,

    /// <summary>The time of the ladder ends just now.</summary>
    Finished = 8,
}

/// <summary>What is saved of the ladders: how far the player is on each.</summary>
[SaveName("Tovra.LadderRewards.LadderRewardsSaveData")]
public sealed class LadderRewardsSaveData : StovanicSaveData
{
    /// <summary>The id of the ladder that can be climbed; empty between two ladders.</summary>
    [StovanicSave] public string CurrentEntityId { get; set; } = "";

    /// <summary>The id of the ladder that ended last: the next one is looked for after it.</summary>
    [StovanicSave] public string LastEntityId { get; set; } = "";

    /// <summary>How far the player has climbed, by the ids of the ladders.</summary>
    [StovanicSave] public Dictionary<string, EntitySaveData> EntitiesSaves { get; private set; } = [];

    /// <summary>The only ladder of earlier versions, until this version has taken it over.</summary>
    [StovanicSave] public EntitySaveData? EntitySave { get; set; }
}

/// <summary>What is saved of one ladder.</summary>
public sealed class EntitySaveData
{
    /// <summary>Which ladder was climbed; only earlier versions wrote it.</summary>
    public string EntityId { get; set; } = "";

    /// <summary>The number of the next step; that of all steps when the player has taken every one.</summary>
    public int AvailableRewardIndex { get; set; }

    public ChangeableValue<EntityState> State { get; set; } = new();

    /// <summary>When the ladder's time ends, or its rest.</summary>
    public DateTime FinishTime { get; set; }
}
