using Farmstead.Money;

namespace Farmstead.Rewards;

/// <summary>One entry of a list of rewards: the reward that is shown and given, and the one that it was made from.</summary>
public sealed class CommonRewardListEntity(CommonRewardEntity added, CommonRewardEntity sourceReward)
{
    /// <summary>What was put into the list: the source, or a reward that stands for it.</summary>
    public CommonRewardEntity Added => added;

    public CommonRewardEntity Reward { get; } = new(sourceReward);

    public CommonRewardEntity SourceReward { get; } = sourceReward;

    /// <summary>How many times as much as by itself the reward in the list is worth here.</summary>
    public double Factor { get; private set; } = 1;

    /// <summary>
    /// Whether this amount of the reward was promised to the player: from now on a smaller factor does not count.
    /// </summary>
    public bool NeverShrinks { get; set; }

    public void Collect(ResourceChangeInfo changeInfo) => Reward.Collect(changeInfo);

    public void TryPlayAnimation(RewardAnimationInfo animationInfo, CurrencyAnimationSpawnInfo spawnInfo) =>
        Reward.TryPlayAnimation(animationInfo, spawnInfo);

    /// <summary>
    /// Makes the list's reward so many times as much as it would be by itself, on top of whatever else has changed it.
    /// </summary>
    public void SetFactor(double factor)
    {
        if (factor == Factor || factor <= 0 || (NeverShrinks && factor < Factor)) return;
        // The reward's amount is divided by the old factor first: so whole amounts stay whole, and a player can pay with what
        // the counter shows.
        Reward.Value = Reward.Value / Factor * factor;
        Factor = factor;
    }

    internal void SetMultiplier(double multiplier) => Reward.Value = SourceReward.Value * Factor * multiplier;
}
