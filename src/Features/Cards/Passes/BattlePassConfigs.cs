using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>A pass: a way of many steps with something to collect at each.</summary>
public sealed class BattlePassConfig : ConfigAsset, ISelfChecking
{
    /// <summary>The pass's name in saves.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    [Authored(Text = true, Distinct = true)] public new string Name { get; private set; } = "";

    /// <summary>The pass's name in the statistics.</summary>
    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>The picture of the land that the pass's road leads over; left out, that of the window stays.</summary>
    [Authored] public Sprite? Ground { get; private set; }

    /// <summary>Seconds in which a window catches up with the progress of the pass.</summary>
    [Authored] public float VisualFillDuration { get; private set; } = 1;

    /// <summary>The progress at which each step of the pass is reached, the first one included.</summary>
    [Authored] public CommonProgressionConfig Progression { get; private set; } = null!;

    /// <summary>The lines of the pass, in the order in which they are shown.</summary>
    [Authored(Needed = true)] public List<PassLineConfig> Lines { get; private set; } = [];

    public IEnumerable<string> FindMistakes() =>
        from line in Lines
        where line.ElementConfigs.Count != Progression.Impl.LevelsCount
        select $"The line \"{line.AnalyticsName}\" has {line.ElementConfigs.Count} gifts, but the \"progression\" leads through {Progression.Impl.LevelsCount} steps.";
}

/// <summary>A line of a pass: gifts along the way, one at each step.</summary>
[Authored]
public sealed class PassLineConfig : ISelfChecking
{
    /// <summary>The statistics put it behind the name of the pass.</summary>
    public string AnalyticsName { get; set; } = "";

    /// <summary>The picture behind the gifts of this line.</summary>
    public Sprite? ElementPadSprite { get; set; }

    [Authored(Needed = true)] public List<LineElementConfig> ElementConfigs { get; set; } = [];

    /// <summary>What the player does to get this line; a free one is there from the start.</summary>
    public MultiButtonStateInfo UnlockInfo { get; set; } = new FreeMultiStateInfo();

    public IEnumerable<string> FindMistakes() => SpendMultiStateInfo.FindMissingPrice(UnlockInfo);
}

/// <summary>The gifts that lie at a step of a pass.</summary>
[Authored]
public sealed class LineElementConfig
{
    public CommonRewardsListInfo Rewards { get; set; } = null!;
}

/// <summary>The pass that goes on with each place that the player reaches.</summary>
public sealed class LevelPassConfig : ConfigAsset, ICheckedAmongAll
{
    /// <summary>
    /// The locations along which this pass leads. Its progress is the number of the highest one that the player has reached.
    /// </summary>
    [Authored] public CommonLocationsSettings Location { get; private set; } = null!;

    [Authored] public BattlePassConfig Pass { get; private set; } = null!;

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        if (Pass.Progression.Impl.LevelsCount != Location.LevelsCount)
            yield return $"The pass has {Pass.Progression.Impl.LevelsCount} steps, but its road has {Location.LevelsCount} levels: each needs a step of its own.";
    }
}

/// <summary>A step for each level of a road, whose progress is the level's number.</summary>
public sealed class RoadConfigImpl : ProgressionConfigImpl
{
    [Authored] private CommonLocationsSettings _road = null!;

    public override Curve CalculateExpForLvl => ByLevel(Numbers);

    public override Curve CalculateLvlForExp => ByExp(Numbers);

    private float[] Numbers => [.. Enumerable.Range(1, _road.LevelsCount)];
}

/// <summary>The passes of the seasons, of which one always runs.</summary>
public sealed class RegularBattlePassConfig : ConfigAsset
{
    [Authored(Needed = true)] public List<RegularBattlePassInfo> RegularBattlePasses { get; private set; } = [];

    /// <summary>The conditions for the first season, which begins when all of them hold.</summary>
    [Authored] public List<CommonConditionBase> MainConditions { get; private set; } = [];

    /// <summary>A player who misses no more points than this for the last step of a season gets a day more, once.</summary>
    [Authored] public float NearlyThere { get; private set; }

    /// <summary>
    /// The points beyond a season's last step that bring a small gift, again and again until the season ends.
    /// </summary>
    [Authored(Least = 1)] public float PointsForMore { get; private set; } = float.MaxValue;

    /// <summary>The gift for points beyond the last step of a season.</summary>
    [Authored] public CommonRewardEntity? More { get; private set; }

    /// <summary>What is said when points beyond the last step of a season have brought a gift.</summary>
    [Authored(Text = true)] public string MoreWords { get; private set; } = "";

    /// <summary>The game says this when it hands over gifts of a season that is over.</summary>
    [Authored(Text = true)] public string LateGiftsWords { get; private set; } = "";
}

/// <summary>A season: when it runs, and with which pass.</summary>
[Authored]
public sealed class RegularBattlePassInfo : ISelfChecking
{
    [Authored(Distinct = true)] public BattlePassConfig Config { get; set; } = null!;

    /// <summary>How long a season lasts, in whole days, of which the one on which it begins is the first.</summary>
    [Authored(Needed = true)] public TimeInfo Duration { get; set; }

    public IEnumerable<string> FindMistakes()
    {
        if (Duration.Time < TimeSpan.FromDays(1)) yield return "The \"duration\" of a season is whole days, such as \"14d\".";
    }
}
