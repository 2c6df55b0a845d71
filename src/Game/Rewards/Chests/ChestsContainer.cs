using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>All kinds of chests, and the free one that an advert brings now and then.</summary>
public sealed class ChestsContainer : ConfigAsset
{
    /// <summary>Those that do not grow.</summary>
    [Authored] public List<LocalChestReward> BasicChests { get; private set; } = [];

    /// <summary>Until there is a free chest again.</summary>
    [Authored] public TimeInfo FreeChestCooldown { get; private set; }

    /// <summary>The free chest is one of these.</summary>
    [Authored] public CommonRewardsListInfo FreeRewardsList { get; private set; } = new();

    /// <summary>All of them hold in the moment from which on there are free chests.</summary>
    [Authored] public List<CommonConditionBase> ShowFreeChestButtonConditions { get; private set; } = [];

    /// <summary>Also those that a growing chest becomes.</summary>
    public List<LocalChestReward> AllChests { get; } = [];

    public LocalChestReward? GetChest(string id) => AllChests.Find(chest => chest.Id == id);
}
