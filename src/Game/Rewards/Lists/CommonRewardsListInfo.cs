namespace Farmstead.Rewards;

/// <summary>Rewards as content files write them.</summary>
[Authored]
public class CommonRewardsListInfo : ISelfChecking
{
    public CommonRewardsListInfo() { }

    public CommonRewardsListInfo(IEnumerable<CommonRewardEntity> rewards) => Rewards = [.. rewards];

    [Authored(Needed = true)] public List<CommonRewardEntity> Rewards { get; set; } = [];

    /// <summary>Whether the player has a use for all of these rewards.</summary>
    public bool CanCollect => Rewards.TrueForAll(static reward => reward.Reward.CanCollect);

    public IEnumerable<string> FindMistakes() => CommonRewardEntity.FindMistakes(Rewards);
}
