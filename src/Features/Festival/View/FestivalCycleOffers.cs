using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Puts tickets that can be had just now into a popup.</summary>
public sealed class FestivalCycleRewardSpawnPopupExt : CycleRewardSpawnPopupExt
{
    protected override CycleRewardEntity FindCycle(CycleRewardConfig config) => FestivalManager.Instance.GetCycleReward(config);
}

/// <summary>Spawns the offer whenever the popup appears.</summary>
public sealed class AutoSpawnFestivalCycleOffer : CanvasVisualExt
{
    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        Visual.CanvasExts.GetExt<FestivalCycleRewardSpawnPopupExt>()?.TrySpawn();
    }
}
