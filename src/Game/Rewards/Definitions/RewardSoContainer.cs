using Farmstead.Services;

namespace Farmstead.Rewards;

/// <summary>What the game remembers of a kind of reward while it runs.</summary>
public class RewardSoEntity(RewardSO reward)
{
    public RewardSO Reward { get; } = reward;
}

/// <summary>Keeps what the game remembers of each reward, by the reward's id.</summary>
public sealed class RewardSoContainer : Singleton<RewardSoContainer>
{
    private readonly Dictionary<string, RewardSoEntity> _entities = [];

    public RewardSoEntity GetEntity(RewardSO reward)
    {
        if (!_entities.TryGetValue(reward.Id, out var entity)) _entities[reward.Id] = entity = reward.NewEntity;
        return entity;
    }
}
