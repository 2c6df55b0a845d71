namespace Farmstead.Levels;

/// <summary>How far the player is with a goal of the level.</summary>
public enum LevelQuestState
{
    /// <summary>The goal waits for its turn, and nothing counts for it yet.</summary>
    None = 0,
    Progress = 1,
    ReadyToCollect = 2,
    Completed = 3,
}
