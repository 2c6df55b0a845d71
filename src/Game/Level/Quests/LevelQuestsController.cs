namespace Farmstead.Levels;

/// <summary>Keeps the player's goals in this level. There are none yet, so that whatever is reported is not needed.</summary>
public sealed class LevelQuestsController : LevelController
{
    /// <summary>Completed and all, for the statistics.</summary>
    public string AnalyticsData => "0/0";

    /// <summary>The player has done so much more of a kind; with a key, only goals that ask for it hear of it.</summary>
    public void AddProgress<T>(double value, string key = "") where T : QuestImpl { }

    /// <summary>The player has so much of a kind now.</summary>
    public void SetProgress<T>(double value, string key = "") where T : QuestImpl { }

    public void RefreshCurrentQuest() { }

    public void RefreshCurrentReward() { }
}

/// <summary>What is saved of the goals.</summary>
public sealed class LevelQuestsSave;
