namespace Farmstead.Rewards;

/// <summary>Makes lists of rewards, still empty, that behave as a feature wants.</summary>
public interface IRewardsListCreator
{
    CommonRewardsList CreateRewardsList { get; }
}

/// <summary>One step of a recipe for a list of rewards.</summary>
public abstract class RewardsListCreatorExt
{
    public void ApplyRewards(CommonRewardsList rewards) => ApplyRewardsImpl(rewards);

    protected virtual void ApplyRewardsImpl(CommonRewardsList rewards) { }
}

/// <summary>Chooses the income by which rewards in the level's currency grow.</summary>
public abstract class LevelCurrencyRewardsCreatorExt : RewardsListCreatorExt
{
    protected abstract LevelRewardListExtBase CreateExt { get; }

    protected override void ApplyRewardsImpl(CommonRewardsList rewards)
    {
        rewards.Exts.RemoveExt(rewards.Exts.GetExt<LevelRewardListExtBase>());
        rewards.Exts.AddExt(CreateExt);
    }
}

public sealed class DefaultLevelCurrencyRewardsCreator : LevelCurrencyRewardsCreatorExt
{
    protected override LevelRewardListExtBase CreateExt => new LevelRewardListExt();
}

public sealed class ComplexLevelCurrencyRewardsCreator : LevelCurrencyRewardsCreatorExt
{
    protected override LevelRewardListExtBase CreateExt => new ComplexLevelRewardListExt();
}

public sealed class InvestorBasicRewardCreator : LevelCurrencyRewardsCreatorExt
{
    protected override LevelRewardListExtBase CreateExt => new InvestorBasicRewardListExt();
}

/// <summary>Makes lists of rewards, such as those in a chest, step by step.</summary>
public sealed class RewardsListCreator : IRewardsListCreator
{
    /// <summary>The steps by which it is made, in this order.</summary>
    [Authored] private List<RewardsListCreatorExt> _exts = [];

    public CommonRewardsList CreateRewardsList
    {
        get
        {
            var rewards = LocalUtils.CreateLocalRewards();
            foreach (var ext in _exts) ext.ApplyRewards(rewards);
            return rewards;
        }
    }
}

/// <summary>A recipe for lists of rewards, which several features share.</summary>
public sealed class RewardsListCreatorConfig : ConfigAsset
{
    [Authored] public RewardsListCreator Creator { get; private set; } = new();
}

/// <summary>Makes lists of rewards by settings that several owners share.</summary>
public sealed class RewardsListCreatorConfigContainer : IRewardsListCreator
{
    [Authored] private RewardsListCreatorConfig _config = null!;

    public CommonRewardsList CreateRewardsList => _config.Creator.CreateRewardsList;
}
