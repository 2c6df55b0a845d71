namespace Farmstead.Rewards;

/// <summary>Rewards as content files write them.</summary>
[Authored]
public sealed class CommonRewardsListInfo
{
    public CommonRewardsListInfo() { }

    public CommonRewardsListInfo(IEnumerable<CommonRewardEntity> rewards) => Rewards = [.. rewards];

    public List<CommonRewardEntity> Rewards { get; set; } = [];

    /// <summary>The player has a use for all of them.</summary>
    public bool CanCollect => Rewards.TrueForAll(static reward => reward.Reward.CanCollect);
}
