using Farmstead.Money;

namespace Farmstead.Rewards;

/// <summary>The moment in which a reward that flies to its counter becomes the player's.</summary>
public enum RewardCollectType
{
    /// <summary>The player gets the flying reward from other code, not from its flight.</summary>
    None = 0,

    /// <summary>The player gets the reward when the first piece lands.</summary>
    Callback = 1,

    /// <summary>The player has the reward before it flies.</summary>
    Immediate = 2,
}

/// <summary>When the player gets a reward that flies to its counter, and what the statistics hear of it.</summary>
public readonly record struct RewardAnimationInfo(RewardCollectType CollectType, ResourceChangeInfo ChangeInfo)
{
    public static readonly RewardAnimationInfo None = new(RewardCollectType.None, ResourceChangeInfo.EmptyCollect);

    public override string ToString() => $"AnimationInfo CollectType:{CollectType} changeInfo:{ChangeInfo}";
}
