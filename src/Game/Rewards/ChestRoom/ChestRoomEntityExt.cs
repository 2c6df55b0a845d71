using Farmstead.Core;
using Farmstead.Skins;

namespace Farmstead.Rewards;

/// <summary>A part of the chest room that works as long as the game runs.</summary>
public abstract class ChestRoomEntityExt : OwnedPart<ChestRoomManager>
{
    public ChestRoomManager Manager => Owner;
}

/// <summary>Lets Robin wear clothes from the boxes at once that are better than his own.</summary>
public sealed class CollectSkinEntityExt : ChestRoomEntityExt
{
    protected override void InitializeImpl()
    {
        Manager.OnRewardCollected += Wear;
        this.AtEnd(() => Manager.OnRewardCollected -= Wear);
    }

    private static void Wear(CommonRewardEntity reward)
    {
        if (reward.Reward is ISkinReward skin) LocalSkinsHandler.Instance.WearIfBetter(skin);
    }
}
