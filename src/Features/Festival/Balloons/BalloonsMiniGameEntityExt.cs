using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>What is saved of the balloons.</summary>
public sealed class BalloonsMiniGameSaveData
{
    /// <summary>The first wave of this festival has been waited for.</summary>
    public bool HasFirstSpawnDelayRolled { get; set; }

    /// <summary>
    /// How often each reward of each pack can still be drawn, as the config lists them; none while no festival runs.
    /// </summary>
    public List<List<int>>? RewardAvailableCounts { get; set; }

    public bool HasSpawnedTutorialWave { get; set; }

    public bool HasClaimedTutorialReward { get; set; }
}

/// <summary>Lets balloons rise in the level while the festival runs, and remembers what they have paid.</summary>
public sealed class BalloonsMiniGameEntityExt(BalloonsMiniGameConfigExt configExt) : FestivalEntityAddLevelExt
{
    public BalloonsMiniGameConfigExt ConfigExt => configExt;

    public BalloonsMiniGameSaveData SaveData { get; private set; } = null!;

    protected override void CreateImpl()
    {
        base.CreateImpl();
        SaveData = Entity.Manager.SaveData.BalloonsMiniGameSaves.ExtractValue(Entity.Id);
    }

    protected override void InitializeImpl()
    {
        // Before the base class: the game's part in the level begins with the rewards that are left.
        this.Hear(Entity.ActivateExt.IsActive, BeginAnew);
        if (Entity.ActivateExt.IsActive.Value && SaveData.RewardAvailableCounts is null) BeginAnew(true);
        base.InitializeImpl();
    }

    protected override LocalLevelExt CreateLevelExt() => new BalloonsMiniGameLevelExt(this);

    private void BeginAnew(bool isActive)
    {
        SaveData.HasFirstSpawnDelayRolled = false;
        SaveData.RewardAvailableCounts = !isActive ? null
            : [.. configExt.Rewards.Infos.Select(
                static pack => pack.Rewards.Infos.Select(static reward => reward.AvailableRandomCount).ToList())];
    }
}
