using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>A visit to the chest room. What lies in the boxes is drawn before the first one is opened.</summary>
/// <param name="rewards">What can be found, by attempt.</param>
public sealed class ChestRoomChestData(ChestRoomSettings settings, IReadOnlyList<List<CommonRewardEntity>> rewards)
{
    private int _attempt;

    /// <summary>How many boxes of the chest room can still be opened in this attempt.</summary>
    public int CanOpenSlotsCount { get; private set; } = rewards[0].Count;

    /// <summary>How many attempts can still be added in this visit to the chest room.</summary>
    public int AttemptsLeft => rewards.Count - 1 - _attempt;

    /// <summary>What still lies in the boxes of this attempt and of those that can be added.</summary>
    internal List<List<CommonRewardEntity>> Left => [.. rewards.Skip(_attempt)];

    /// <summary>Adds boxes of the chest room that may be opened, but only when those of the last attempt are open.</summary>
    public bool AddSlots()
    {
        if (AttemptsLeft < 1 || CanOpenSlotsCount > 0) return false;
        _attempt++;
        CanOpenSlotsCount = Math.Min(settings.OpenSlotsCountPerAttempt, rewards[_attempt].Count);
        return true;
    }

    /// <summary>Opens a box of the chest room; none when there is none left in this attempt.</summary>
    public CommonRewardEntity? OpenSlot()
    {
        if (CanOpenSlotsCount < 1) return null;
        CanOpenSlotsCount--;
        var left = rewards[_attempt];
        var reward = left.GetRandomElement(out var index);
        left.RemoveAt(index);
        return reward;
    }
}
