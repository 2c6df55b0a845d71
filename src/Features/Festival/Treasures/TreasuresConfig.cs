using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>
/// A festival in which now and then a treasure lies somewhere in the level. Whoever finds it may look for more, for a short
/// time each.
/// </summary>
public sealed class FoundTreasuresMiniGameConfigExt : MiniGameConfigExt, ICreatableFestivalConfigExt, ISelfChecking
{
    /// <summary>Turns what each treasure holds into what the player gets.</summary>
    [Authored] public RewardsListCreator RewardsCreator { get; private set; } = new();

    /// <summary>What the first treasure of a hunt holds.</summary>
    [Authored] public CommonRewardEntity Reward { get; private set; } = null!;

    /// <summary>The treasures of one hunt.</summary>
    [Authored(Needed = true)] public List<StreakConfig> StreakInfos { get; private set; } = [];

    [Authored] public SpawnSchedulerConfig SchedulerConfig { get; private set; } = new();

    /// <summary>The treasure as it lies in the level.</summary>
    [Authored] public TreasureElementView TreasurePrefab { get; private set; } = null!;

    /// <summary>Shows the hunt on the main screen.</summary>
    [Authored] public TreasureScreenView TreasureScreenPrefab { get; private set; } = null!;

    /// <summary>How often a pointer flies to the first treasure.</summary>
    [Authored] public TimeInfo HelperSpawnDelay { get; private set; }

    [Authored] public IngameDirectionView DirectionHelper { get; private set; } = null!;

    public FestivalEntityExt CreateEntityExt => new FoundTreasuresMiniGameEntityExt(this);

    public IEnumerable<string> FindMistakes()
    {
        if (StreakInfos.Skip(1).Any(static treasure => treasure.Timer.Time <= TimeSpan.Zero))
            yield return "All \"streakInfos\" but the first need a \"timer\": else the hunt is lost as soon as it begins.";
    }
}

/// <summary>One treasure of a hunt.</summary>
[Authored]
public sealed class StreakConfig
{
    /// <summary>How long the treasure lies there. The first one waits for ever.</summary>
    public TimeInfo Timer { get; set; }

    /// <summary>How many times as much as the first treasure this one brings.</summary>
    [Authored(Least = 1)] public float RewardMultiplier { get; set; } = 1;

    public Color TextColor { get; set; } = Color.White;

    public Color ImageColor { get; set; } = Color.White;

    /// <summary>Shows the treasure on the panel of the hunt.</summary>
    public TreasureView? ScreenViewPrefab { get; set; }
}

/// <summary>When treasure hunts begin. All times are seconds.</summary>
[Authored]
public sealed class SpawnSchedulerConfig : ISelfChecking
{
    /// <summary>The least time from the end of one to the next.</summary>
    public float MinSpawnDelayAfterCollect { get; set; } = 10;

    /// <summary>After this time, the windows below come round again.</summary>
    [Authored(Needed = true)] public float SpawnCycleDuration { get; set; } = 600;

    /// <summary>The windows of time in each of which one hunt begins.</summary>
    [Authored(Needed = true)] public List<CauldronSpawnWindowConfig> SpawnWindows { get; set; } = [];

    public IEnumerable<string> FindMistakes()
    {
        foreach (var window in SpawnWindows)
            if (window.SpawnRandomFrom > window.SpawnRandomTo || window.SpawnRandomTo > SpawnCycleDuration)
                yield return $"The window from {window.SpawnRandomFrom} to {window.SpawnRandomTo} does not lie within the {SpawnCycleDuration} seconds of a cycle.";
    }
}

/// <summary>A window of time in which a treasure hunt begins, counted from the start of the cycle.</summary>
[Authored]
public readonly record struct CauldronSpawnWindowConfig(float SpawnRandomFrom, float SpawnRandomTo);

public sealed class FoundTreasureMiniGameSave
{
    /// <summary>How many hunts are over since festival time was last bought.</summary>
    public int CompleteCount { get; set; }

    /// <summary>How often the festival had started when these hunts began to count.</summary>
    public int StartsCount { get; set; }
}
