using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>How far the player is in one cycle. Its owner keeps it.</summary>
public sealed class CycleRewardSaveData
{
    /// <summary>By the ids of the states.</summary>
    public Dictionary<string, DefaultStateSaveData> DefaultSave { get; set; } = [];

    /// <summary>By the ids of the waits.</summary>
    public Dictionary<string, CooldownStateSaveData> CooldownSave { get; set; } = [];

    /// <summary>The round begins anew.</summary>
    public void Reset()
    {
        foreach (var state in DefaultSave.Values) state.IsCompleted.Value = false;
        foreach (var wait in CooldownSave.Values) wait.FinishDate = DateTime.MinValue;
    }
}

public sealed class DefaultStateSaveData
{
    /// <summary>The state has done its part in this round.</summary>
    public ChangeableValue<bool> IsCompleted { get; set; } = new();
}

public sealed class CooldownStateSaveData
{
    /// <summary>The smallest date while it has not begun.</summary>
    public DateTime FinishDate { get; set; }
}
