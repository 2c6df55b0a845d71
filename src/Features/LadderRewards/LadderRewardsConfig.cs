using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.LadderRewards;

/// <summary>The config of the ladders of rewards, which take turns.</summary>
public sealed class ManagerConfig : ConfigAsset
{
    /// <summary>All ladders of rewards, in the order in which they take turns.</summary>
    [Authored(Needed = true)] public List<EntityConfig> Entities { get; private set; } = [];

    /// <summary>The conditions for the first ladder of rewards, which comes when all of them hold.</summary>
    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];
}

/// <summary>A ladder: gifts that the player gets one after the other, some for nothing, some for a price.</summary>
public sealed class EntityConfig : ConfigAsset
{
    /// <summary>Names the ladder in saves.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>The least income that counts for the coins on the ladder of rewards, which grow with the income.</summary>
    [Authored] public float DefaultIncome { get; private set; } = 2;

    /// <summary>The picture of the ladder's button on the main screen.</summary>
    [Authored] public Sprite ButtonIcon { get; private set; } = null!;

    /// <summary>For how long the player can climb the ladder of rewards.</summary>
    [Authored(Needed = true)] public TimeInfo ActiveDuration { get; private set; }

    /// <summary>How long the ladder of rewards rests after its time.</summary>
    [Authored] public TimeInfo LockedDuration { get; private set; }

    /// <summary>The steps of the ladder of rewards, from below.</summary>
    [Authored(Needed = true)] public List<MultiStateRewardInfo> Infos { get; private set; } = [];

    /// <summary>The window that shows the ladder of rewards, with as many steps as the ladder has.</summary>
    [Authored, ResourceLink(typeof(LadderRewardsPopup))] public ResourceAssetLink Popup { get; private set; } = new();
}
