using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>What is saved of the balloons.</summary>
public sealed class BalloonsMiniGameSaveData
{
    /// <summary>Whether the first wave of balloons in this festival has been waited for.</summary>
    public bool HasFirstSpawnDelayRolled { get; set; }

    /// <summary>
    /// How often each balloon reward of each pack can still be drawn, as the config lists them; none while no festival runs.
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

    protected override void CreateImpl() => SaveData = Entity.Manager.SaveData.BalloonsMiniGameSaves.ExtractValue(Entity.Id);

    protected override void InitializeImpl()
    {
        // The festival's start and end are heard here before the base class hears them: the balloons' part in the level begins
        // with the rewards that are left.
        this.Hear(Entity.ActivateExt.IsActive, IsActiveOnValueChanged);
        if (Entity.ActivateExt.IsActive.Value && SaveData.RewardAvailableCounts is null) IsActiveOnValueChanged(true);
        base.InitializeImpl();
    }

    protected override LocalLevelExt CreateLevelExt() => new BalloonsMiniGameLevelExt(this);

    private void IsActiveOnValueChanged(bool isActive)
    {
        ClearSave();
        if (isActive) ResetRewardCountsToDefaults();
    }

    private void ClearSave() => (SaveData.HasFirstSpawnDelayRolled, SaveData.RewardAvailableCounts) = (false, null);

    private void ResetRewardCountsToDefaults() => SaveData.RewardAvailableCounts =
        [.. configExt.Rewards.Infos.Select(
            static pack => pack.Rewards.Infos.Select(static reward => reward.AvailableRandomCount).ToList())];
}
