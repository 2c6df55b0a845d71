using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>How far the player is in one cycle of rewards. The cycle's owner keeps it.</summary>
public sealed class CycleRewardSaveData
{
    /// <summary>What is saved of the states of the reward cycle, by their ids.</summary>
    public Dictionary<string, DefaultStateSaveData> DefaultSave { get; set; } = [];

    /// <summary>What is saved of the waits in the reward cycle, by their ids.</summary>
    public Dictionary<string, CooldownStateSaveData> CooldownSave { get; set; } = [];

    /// <summary>Forgets what was done in the round of the reward cycle, which begins anew.</summary>
    public void Reset()
    {
        foreach (var state in DefaultSave.Values) state.IsCompleted.Value = false;
        foreach (var wait in CooldownSave.Values) wait.FinishDate = DateTime.MinValue;
    }
}

public sealed class DefaultStateSaveData
{
    /// <summary>Whether this state of a cycle of rewards is over in the present round of the cycle.</summary>
    public ChangeableValue<bool> IsCompleted { get; set; } = new();
}

public sealed class CooldownStateSaveData
{
    /// <summary>When the wait in the reward cycle ends; the smallest date while it has not begun.</summary>
    public DateTime FinishDate { get; set; }
}
