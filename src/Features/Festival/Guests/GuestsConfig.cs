using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>A festival in which now and then a guest of honour can be called, who leaves something better than coins.</summary>
public sealed class SpawnVipMiniGameConfigExt : MiniGameConfigExt, ICreatableFestivalConfigExt
{
    /// <summary>Where the guest will come; whoever taps the mark calls them.</summary>
    [Authored] public VipPlacementView PlacementPrefab { get; private set; } = null!;

    /// <summary>Explains the mark to players who see it at their first such festival.</summary>
    [Authored(Text = true)] public string PlacementHint { get; private set; } = "";

    /// <summary>Seconds before the first guest.</summary>
    [Authored(Most = 600)] public MinMaxFloat FirstSpawnDelay { get; private set; }

    /// <summary>Seconds from one call to the next.</summary>
    [Authored(Needed = true, Most = 600)] public MinMaxFloat CooldownDelay { get; private set; }

    /// <summary>What the guests leave.</summary>
    [Authored] public RandomData<VipRewardRandomInfo> Rewards { get; private set; } = new();

    /// <summary>How often a pointer flies to a guest who waits to be called.</summary>
    [Authored] public TimeInfo HelperSpawnDelay { get; private set; }

    [Authored] public IngameDirectionView DirectionHelper { get; private set; } = null!;

    public FestivalEntityExt CreateEntityExt => new SpawnVipMiniGameEntityExt(this);
}

/// <summary>One of the things that guests of honour leave.</summary>
public sealed class VipRewardRandomInfo : RandomDataInfo
{
    [Authored(Needed = true)] public MinMaxInt RewardValue { get; private set; }

    [Authored] public RewardSO Reward { get; private set; } = null!;
}

/// <summary>Marks the group of people from which guests of honour come.</summary>
public sealed class FestivalVipMiniGameCharactersContainerExt : SelectiveCharactersContainerExt
{
    /// <summary>The places where guests can come.</summary>
    [Authored] private List<Transform> _spawnPoints = [];

    /// <summary>The counter where guests order.</summary>
    [Authored] public CustomerCounter Counter { get; private set; } = null!;

    private List<Transform> _activePoints = [];

    public IReadOnlyList<Transform> SpawnPoints => _spawnPoints;

    public Vector3 RandomPosition => _activePoints.GetRandomElement()?.Position ?? Vector3.Zero;

    protected override void InitializeImpl() => _activePoints = [.. _spawnPoints.Where(static point => point.Object.Active)];
}
