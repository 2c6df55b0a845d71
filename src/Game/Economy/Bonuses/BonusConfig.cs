using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Saving;

namespace Farmstead.Economy;

/// <summary>A bonus that the player is offered for a while.</summary>
public sealed class BonusConfig : ConfigAsset
{
    /// <summary>Names the bonus in the save.</summary>
    [Authored, Guid] public string Key { get; private set; } = "";

    [Authored(Text = true)] public string Title { get; private set; } = "";

    [Authored(Text = true)] public string Description { get; private set; } = "";

    /// <summary>The name under which the statistics count how often the bonus was offered and taken.</summary>
    [Authored] public string AnalyticsName { get; private set; } = "";

    [Authored] public Sprite? Icon { get; private set; }

    /// <summary>Seconds before the bonus ends at which its button begins to hurry.</summary>
    [Authored] public float StartFinalAnimationTimeLeft { get; private set; }

    /// <summary>Tells the player about a bonus and gives it.</summary>
    [Authored, ResourceLink(typeof(BonusPopupBase))] public ResourceAssetLink Popup { get; private set; } = new();

    /// <summary>The bonus's button on the screen.</summary>
    [Authored] public BonusUiElement IngameUiElement { get; private set; } = null!;

    [Authored] public CommonRewardEntity RewardEntity { get; private set; } = null!;

    [Authored] public List<CommonConditionBase> BonusConditions { get; private set; } = [];
}

/// <summary>All bonuses that the player can be offered, and the order in which they come.</summary>
public sealed class BonusContainerConfig : ConfigAsset
{
    [Authored] public List<BonusConfig> AllBonuses { get; private set; } = [];

    /// <summary>Bonuses that the player is offered before all others, in any order.</summary>
    [Authored] public List<BonusConfig> FirstPriorityBonuses { get; private set; } = [];

    /// <summary>The bonuses that new players get first, in this order.</summary>
    [Authored] public List<StartBonusInfo> StartBonuses { get; private set; } = [];

    /// <summary>Seconds for which bonuses are offered. Each length is used once before any comes again.</summary>
    [Authored(Needed = true)] public List<float> DelaysBetweenBonuses { get; private set; } = [];

    /// <summary>While one of these conditions fails, the time of bonuses stands still.</summary>
    [Authored] public List<CommonConditionBase> ShowConditions { get; private set; } = [];
}

/// <summary>A bonus for new players, and for how many seconds it is offered.</summary>
[Authored]
public sealed class StartBonusInfo
{
    public BonusConfig Bonus { get; set; } = null!;

    public float PrepareTime { get; set; }
}

[SaveName("BonusManagerSaveData")]
public sealed class BonusManagerSaveData : StovanicSaveData
{
    [StovanicSave] public int ShowedBonusCount { get; set; }

    /// <summary>Bonuses that could not be had when their turn came.</summary>
    [StovanicSave] public List<string> SkipedBonuses { get; set; } = [];

    /// <summary>Bonuses that come next.</summary>
    [StovanicSave] public List<string> SequenceBonuses { get; set; } = [];
}
