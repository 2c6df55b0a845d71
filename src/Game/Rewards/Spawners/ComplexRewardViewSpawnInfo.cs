using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Asks several makers of reward views in turn: the first one that takes a reward shows it.</summary>
public sealed class ComplexRewardViewSpawnInfo : RewardSpawner
{
    [Authored] private List<ComplexSpawnInfo> _complexInfos = [];

    public override IEnumerable<RewardView> RewardsUis => _complexInfos.SelectMany(static info => info.Spawner.RewardsUis);

    public override RewardView? Spawn(CommonRewardEntity reward, ICanvasVisual visual) =>
        _complexInfos.Find(info => info.Impl.CanSpawn(reward))?.Spawner.Spawn(reward, visual);

    public override void DeSpawn(RewardView element)
    {
        foreach (var info in _complexInfos) info.Spawner.DeSpawn(element);
    }

    public override void FinishSpawn()
    {
        foreach (var info in _complexInfos) info.Spawner.FinishSpawn();
    }

    public override void ApplyInfoTag(string tag)
    {
        foreach (var info in _complexInfos) info.Spawner.ApplyInfoTag(tag);
    }
}

/// <summary>A spawner, which makes the views that show rewards, and the choice of rewards for which it does so.</summary>
[Authored]
public sealed class ComplexSpawnInfo
{
    public RewardSpawner Spawner { get; set; } = new RewardViewSpawnInfo();

    /// <summary>Chooses the rewards that are shown by this kind of view; left out, all are.</summary>
    public ComplexSpawnImpl Impl { get; set; } = new DefaultComplexSpawnImpl();
}

/// <summary>Says for a way of showing rewards which rewards it is for.</summary>
public abstract class ComplexSpawnImpl
{
    public abstract bool CanSpawn(CommonRewardEntity rewardEntity);
}

public sealed class DefaultComplexSpawnImpl : ComplexSpawnImpl
{
    public override bool CanSpawn(CommonRewardEntity rewardEntity) => true;
}

/// <summary>Chooses rewards of the same class as another one.</summary>
public sealed class RewardAssemblyTypeComplexSpawnImpl : ComplexSpawnImpl
{
    [Authored] private RewardSO _reward = null!;

    public override bool CanSpawn(CommonRewardEntity rewardEntity) => rewardEntity.Reward.GetType() == _reward.GetType();
}

/// <summary>Picks out the rewards that are of the same kind as a given reward.</summary>
public sealed class RewardTypeComplexSpawnImpl : ComplexSpawnImpl
{
    [Authored] private RewardSO _reward = null!;

    public override bool CanSpawn(CommonRewardEntity rewardEntity) => rewardEntity.Reward.RewardType == _reward.RewardType;
}

/// <summary>Takes only rewards of a certain class, to show them in a way of their own.</summary>
public sealed class TypeComplexSpawnImpl : ComplexSpawnImpl
{
    [Authored] private Type _type = typeof(RewardSO);

    public override bool CanSpawn(CommonRewardEntity rewardEntity) => rewardEntity.Reward.GetType() == _type;
}

/// <summary>Chooses rewards that are clothes.</summary>
public sealed class SkinComplexSpawnImpl : ComplexSpawnImpl
{
    public override bool CanSpawn(CommonRewardEntity rewardEntity) => rewardEntity.Reward is ISkinReward;
}
