using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>What a level remembers of its goals.</summary>
public sealed class LevelQuestsSave
{
    /// <summary>By their ids.</summary>
    public Dictionary<string, LevelQuestsSaveInfo> Quests { get; set; } = [];

    /// <summary>The id of the current one, which may have gone before others.</summary>
    public string Current { get; set; } = "";
}

public sealed class LevelQuestsSaveInfo
{
    public LevelQuestState State { get; set; }

    public double Progress { get; set; }

    /// <summary>The player was lucky: the reward is multiplied.</summary>
    public ChangeableValue<bool> IsXReward { get; set; } = new();

    /// <summary>What the player gets for it; 0 until its turn comes.</summary>
    public double RewardAmount { get; set; }
}
