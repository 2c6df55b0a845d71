using Farmstead.Rewards;

namespace Farmstead.Levels;

/// <summary>An extension of a level that has something to add to what the player gets on arrival.</summary>
public interface ILevelRewardExt
{
    void FillRewards(CommonRewardsList rewards);

    /// <summary>Called when the player has all rewards of the level.</summary>
    void RewardsCollected();
}
