using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Levels;

/// <summary>What a level remembers of its goals.</summary>
public sealed class LevelQuestsSave
{
    /// <summary>What is saved of the goals, by their ids.</summary>
    public Dictionary<string, LevelQuestsSaveInfo> Quests { get; set; } = [];

    /// <summary>The id of the current goal, which may have gone before others.</summary>
    public string Current { get; set; } = "";

    /// <summary>Seconds of play since the last look whether another goal is nearer than the current one.</summary>
    public int Waited { get; set; }

    /// <summary>The id of the goal that was put aside last; empty before the first.</summary>
    public string Tiresome { get; set; } = "";

    /// <summary>Takes over the goals from the save of an earlier version.</summary>
    public void Migrate(LevelQuestsSaveData old) => (Quests, old.Quests) = (old.Quests, []);
}

/// <summary>
/// The goals of a level as earlier versions saved them, apart from the level. The farm's next level takes them over.
/// </summary>
[SaveName("LevelQuestsSaveData")]
public sealed class LevelQuestsSaveData : StovanicSaveData
{
    [StovanicSave] public Dictionary<string, LevelQuestsSaveInfo> Quests { get; set; } = [];
}

public sealed class LevelQuestsSaveInfo
{
    public LevelQuestState State { get; set; }

    public double Progress { get; set; }

    /// <summary>The player was lucky: the goal's reward is multiplied.</summary>
    public ChangeableValue<bool> IsXReward { get; set; } = new();

    /// <summary>What the player gets for the goal; 0 until its turn comes.</summary>
    public double RewardAmount { get; set; }

    /// <summary>
    /// How much of what the level's income makes of it the gift of a reached goal is worth: less than all where a limit held it
    /// back until then. It keeps this share while it waits.
    /// </summary>
    public double RewardShare { get; set; } = 1;
}
