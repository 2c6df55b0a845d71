using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>Follows what comes into a list and leaves it. Emptying the list as a whole is not told.</summary>
public abstract class CommonRewardsListExt : OwnedPart<CommonRewardsList>
{
    public CommonRewardsList List => Owner;

    public virtual void AddReward(CommonRewardListEntity entity) { }

    public virtual void RemoveReward(CommonRewardListEntity entity) { }
}
