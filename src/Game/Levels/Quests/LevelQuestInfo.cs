using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Levels;

/// <summary>One goal of a level.</summary>
[Authored]
public sealed class LevelQuestInfo : ICheckedAmongAll
{
    /// <summary>Names the goal in what is saved; unique in its level.</summary>
    [Guid] public string Id { get; set; } = "";

    public LevelQuestConfig QuestConfig { get; set; } = null!;

    /// <summary>How much the goal asks for.</summary>
    [Authored(Needed = true)] public double Target { get; set; } = 1;

    /// <summary>The reward for the goal; left out, the next goal follows at once.</summary>
    public RewardSO? Reward { get; set; }

    /// <summary>
    /// The amount of the goal's reward. Of the level's currency it is so many times the level's income; 0 means the level's own
    /// factor.
    /// </summary>
    public double RewardAmount { get; set; }

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all) => SavedId.FindMistakes(Id, QuestConfig, all);
}

/// <summary>Goals for certain players, in place of the level's usual ones.</summary>
[Authored]
public sealed class AdditionalLevelQuestInfo
{
    /// <summary>Conditions that must all hold when the level begins for these goals to replace the usual ones.</summary>
    [Authored(Needed = true)] public List<CommonConditionBase> Conditions { get; set; } = [];

    /// <summary>The bar on the screen that shows these goals of a level in a row.</summary>
    public LevelQuestUiBar UiBar { get; set; } = null!;

    [Authored(Needed = true)] public List<LevelQuestInfo> Infos { get; set; } = [];
}
