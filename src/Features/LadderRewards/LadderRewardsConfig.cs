using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.LadderRewards;

/// <summary>The ladders, which take turns.</summary>
public sealed class ManagerConfig : ConfigAsset
{
    /// <summary>All ladders, in the order of their turns.</summary>
    [Authored] public List<EntityConfig> Entities { get; private set; } = [];

    /// <summary>The first ladder comes when all of them hold.</summary>
    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];
}

/// <summary>Gifts that are had one after the other: some for nothing, some for a price.</summary>
public sealed class EntityConfig : ConfigAsset
{
    /// <summary>Names the ladder in saves.</summary>
    [Authored] public string Id { get; private set; } = "";

    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>Coins grow with the income, which counts as at least so much.</summary>
    [Authored] public float DefaultIncome { get; private set; } = 2;

    /// <summary>The picture of the ladder's button on the main screen.</summary>
    [Authored] public Sprite ButtonIcon { get; private set; } = null!;

    /// <summary>How long the ladder can be climbed.</summary>
    [Authored] public TimeInfo ActiveDuration { get; private set; }

    /// <summary>How long the ladder rests after its time.</summary>
    [Authored] public TimeInfo LockedDuration { get; private set; }

    /// <summary>The steps from below.</summary>
    [Authored] public List<MultiStateRewardInfo> Infos { get; private set; } = [];

    /// <summary>The window that shows it, with as many steps.</summary>
    [Authored] public ResourceAssetLink Popup { get; private set; } = new();
}
