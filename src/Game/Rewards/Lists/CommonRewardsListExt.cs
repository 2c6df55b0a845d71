using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>
/// An extension that follows which rewards come into a list and leave it. Emptying the list as a whole is not told.
/// </summary>
public abstract class CommonRewardsListExt : OwnedPart<CommonRewardsList>
{
    public CommonRewardsList List => Owner;

    public virtual void AddReward(CommonRewardListEntity entity) { }

    public virtual void RemoveReward(CommonRewardListEntity entity) { }
}
