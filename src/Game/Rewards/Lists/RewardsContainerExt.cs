using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Rewards;

/// <summary>Names some kinds of rewards: one, a list, or several lists.</summary>
public abstract class RewardsContainerExt
{
    public abstract IEnumerable<RewardSO> RewardsEnumerable { get; }

    /// <summary>Whether the reward is among these, also before the game has begun.</summary>
    public virtual bool Holds(RewardSO reward) => RewardsEnumerable.Contains(reward);

    public abstract bool HasReward(string id, [NotNullWhen(true)] out RewardSO? reward);

    /// <summary>Finds the first reward that belongs to a class, such as that of all clothes.</summary>
    public abstract bool HasReward<T>([NotNullWhen(true)] out T? reward) where T : RewardSO;
}

/// <summary>Looks for a reward, by its id or class, in the list that a derived class gives.</summary>
public abstract class ListableAllRewardsContainerExt : RewardsContainerExt
{
    public override bool HasReward(string id, [NotNullWhen(true)] out RewardSO? reward) =>
        (reward = RewardsEnumerable.FirstOrDefault(r => r.Id == id)) is not null;

    public override bool HasReward<T>([NotNullWhen(true)] out T? reward) where T : class =>
        (reward = RewardsEnumerable.OfType<T>().FirstOrDefault()) is not null;
}

public sealed class ListAllRewardsContainerExt : ListableAllRewardsContainerExt
{
    [Authored] private List<RewardSO> _list = [];

    public override IEnumerable<RewardSO> RewardsEnumerable => _list;
}

public sealed class SpecRewardAllContainerExt : ListableAllRewardsContainerExt
{
    [Authored] public RewardSO Reward { get; private set; } = null!;

    public override IEnumerable<RewardSO> RewardsEnumerable => [Reward];
}

public sealed class GroupRewardsContainerExt : ListableAllRewardsContainerExt
{
    [Authored] public List<RewardsContainerExt> Rewards { get; private set; } = [];

    public override IEnumerable<RewardSO> RewardsEnumerable => Rewards.SelectMany(static r => r.RewardsEnumerable);
}
