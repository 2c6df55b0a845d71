using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.DailyRewards;

public enum DailyRewardState
{
    None = 0,
    Locked = 1,

    /// <summary>The player has the gift of the calendar's day or chest.</summary>
    Completed = 2,
    ReadyToCollect = 3,
}

/// <summary>How far the player is in the calendar of gifts. Its dates are those of the place where the player is.</summary>
[SaveName("Tovra.DailyRewards.DailyRewardSaveData")]
public sealed class DailyRewardSaveData : StovanicSaveData
{
    /// <summary>When the calendar of gifts began for the last time.</summary>
    [StovanicSave] public DateTime StartMainDay { get; set; }

    /// <summary>The days of the calendar that were collected since the bar of chests began.</summary>
    [StovanicSave] public ChangeableValue<int> BarCounter { get; private set; } = new();

    /// <summary>The day on which the player last looked at the calendar.</summary>
    [StovanicSave] public DateTime LastEntryDay { get; set; }

    /// <summary>What is saved of each day of the gift calendar, in the calendar's order.</summary>
    [StovanicSave] public List<RewardSaveInfo> RewardInfos { get; set; } = [];

    /// <summary>What is saved of the calendar's chests, in the order of the bar.</summary>
    [StovanicSave] public List<RewardSaveInfo> BarInfos { get; set; } = [];
}

/// <summary>What is saved of one day of the calendar, or one chest.</summary>
public sealed class RewardSaveInfo
{
    public int Index { get; set; }

    public DailyRewardState State { get; set; }

    /// <summary>Which of the alternative rewards of the calendar's day or chest was drawn.</summary>
    public int RewardIndex { get; set; }
}
