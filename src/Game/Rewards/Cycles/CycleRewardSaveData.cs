using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>How far the player is in one cycle of rewards. The cycle's owner keeps it.</summary>
public sealed class CycleRewardSaveData
{
    /// <summary>What is saved of the cycle's states, by their ids.</summary>
    public Dictionary<string, DefaultStateSaveData> DefaultSave { get; set; } = [];

    /// <summary>What is saved of the cycle's waits, by their ids.</summary>
    public Dictionary<string, CooldownStateSaveData> CooldownSave { get; set; } = [];

    /// <summary>Forgets what was done in the cycle's round, which begins anew.</summary>
    public void Reset()
    {
        foreach (var state in DefaultSave.Values) state.IsCompleted.Value = false;
        foreach (var wait in CooldownSave.Values) wait.FinishDate = DateTime.MinValue;
    }
}

public sealed class DefaultStateSaveData
{
    /// <summary>Whether the cycle's state has done its part in this round.</summary>
    public ChangeableValue<bool> IsCompleted { get; set; } = new();
}

public sealed class CooldownStateSaveData
{
    /// <summary>When the cycle's wait ends; the smallest date while it has not begun.</summary>
    public DateTime FinishDate { get; set; }
}
