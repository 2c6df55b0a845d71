using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>A festival with balloons that rise over the level, wave after wave. Each balloon that is tapped pays.</summary>
public sealed class BalloonsMiniGameConfigExt : MiniGameConfigExt, ICreatableFestivalConfigExt
{
    /// <summary>The looks of balloons; one is drawn for each.</summary>
    [Authored(Needed = true)] public List<BalloonView> BalloonPrefabs { get; private set; } = [];

    /// <summary>In a wave the first pack pays as often as it is drawn, every other one once.</summary>
    [Authored] public RandomData<PackInfo> Rewards { get; private set; } = new();

    /// <summary>The labels that name what a balloon has brought, one for each of the best rewards.</summary>
    [Authored(Needed = true)] public List<RewardLabelView> RewardWinLabelViews { get; private set; } = [];

    /// <summary>Seconds before the first wave of a festival.</summary>
    [Authored(Needed = true, Most = 600)] public MinMaxFloat FirstSpawnDelay { get; private set; }

    /// <summary>Seconds between two waves.</summary>
    [Authored(Needed = true, Most = 600)] public MinMaxFloat SpawnDelay { get; private set; }

    [Authored(Needed = true)] public MinMaxInt SpawnCount { get; private set; }

    /// <summary>The share of its way that each balloon rises in a second.</summary>
    [Authored(Needed = true)] public MinMaxFloat MovingSpeed { get; private set; }

    /// <summary>Keeps balloons off the edges of the screen.</summary>
    [Authored(Signed = true)] public float HorizontalPadding { get; private set; }

    /// <summary>How far below the screen balloons start.</summary>
    [Authored(Signed = true)] public float SpawnBottomOffset { get; private set; } = 200;

    /// <summary>How far above the upper edge of the screen they disappear.</summary>
    [Authored(Signed = true)] public float DespawnTopOffset { get; private set; } = 200;

    /// <summary>Seconds before the very first wave in the game.</summary>
    [Authored] public MinMaxFloat TutorialSpawnDelay { get; private set; }

    /// <summary>How many fly in the wave that teaches the player to tap them; with 0 that wave is like any other.</summary>
    [Authored] public int TutorialSpawnCount { get; private set; } = 7;

    /// <summary>What the first balloon that the player ever taps brings.</summary>
    [Authored] public BalloonRewardConfig? TutorialReward { get; private set; }

    public FestivalEntityExt CreateEntityExt => new BalloonsMiniGameEntityExt(this);
}

/// <summary>A pack of balloon rewards that are drawn together.</summary>
public sealed class PackInfo : RandomDataInfo
{
    public PackInfo() { }

    /// <summary>Copies a pack from the config, so that the copy can count how often each reward may still be drawn.</summary>
    public PackInfo(PackInfo source, int configPackIndex)
    {
        (Chance, ConfigPackIndex) = (source.Chance, configPackIndex);
        foreach (var reward in source.Rewards.Infos) Rewards.AddInfo(new RewardInfo(reward));
    }

    [Authored] public RandomData<RewardInfo> Rewards { get; private set; } = new();

    /// <summary>The pack's number in the config's list, which tells from which pack it was copied.</summary>
    public int ConfigPackIndex { get; }
}

/// <summary>One reward that balloons can pay.</summary>
public sealed class RewardInfo : RandomDataInfo, ILimitedRandomData
{
    public RewardInfo() { }

    public RewardInfo(RewardInfo source) =>
        (Chance, RewardConfig, AvailableRandomCount) = (source.Chance, source.RewardConfig, source.AvailableRandomCount);

    [Authored] public BalloonRewardConfig RewardConfig { get; private set; } = null!;

    /// <summary>How often the reward can come in one festival; left out, without limit.</summary>
    [Authored] public int AvailableRandomCount { get; set; } = -1;
}

/// <summary>The config of a reward that a balloon pays.</summary>
public sealed class BalloonRewardConfig : ConfigAsset
{
    /// <summary>Whether the reward is great enough for a few words.</summary>
    [Authored] public bool IsTopRarity { get; private set; }

    /// <summary>Whether the balloon shows what the player gets; if not, it shows what is written here.</summary>
    [Authored] public bool IsSpawnTargetRewardView { get; private set; } = true;

    [Authored] public RewardSO Reward { get; private set; } = null!;

    [Authored(Needed = true)] public MinMaxDouble RewardAmount { get; private set; }

    [Authored] public RewardsListCreator RewardsCreator { get; private set; } = new();
}
