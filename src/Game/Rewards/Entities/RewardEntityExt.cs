namespace Farmstead.Rewards;

/// <summary>An extension that has a say in what becomes of one reward.</summary>
public abstract class RewardEntityExt
{
    public CommonRewardEntity Entity { get; private set; } = null!;

    public virtual bool CanCollect => true;

    public virtual bool CanPlayAnimation => true;

    public void Create(CommonRewardEntity entity)
    {
        Entity = entity;
        CreateImpl();
    }

    protected virtual void CreateImpl() { }
}

/// <summary>Other code gives the player what this reward stands for.</summary>
public sealed class SkipCollectRewardEntityExt : RewardEntityExt
{
    public override bool CanCollect => false;
}

/// <summary>Keeps this reward from flying to its counter.</summary>
public sealed class SkipAnimationRewardsEntityExt : RewardEntityExt
{
    public override bool CanPlayAnimation => false;
}

/// <summary>The player gets this reward by luck alone, beside what was promised.</summary>
public sealed class LuckyRewardEntityExt : RewardEntityExt;
