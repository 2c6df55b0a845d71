using Farmstead.Rewards;

namespace Farmstead.Levels;

/// <summary>An extension of a level that has something to add to what the player gets on arrival.</summary>
public interface ILevelRewardExt
{
    void FillRewards(CommonRewardsList rewards);

    /// <summary>The player has everything.</summary>
    void RewardsCollected();
}
