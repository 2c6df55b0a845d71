using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Puts the offer of festival tickets that can be had just now into a popup.</summary>
public sealed class FestivalCycleRewardSpawnPopupExt : CycleRewardSpawnPopupExt
{
    protected override CycleRewardEntity FindCycle(CycleRewardConfig config) => FestivalManager.Instance.GetCycleReward(config);
}

/// <summary>Shows the offer of festival tickets whenever the popup appears.</summary>
public sealed class AutoSpawnFestivalCycleOffer : CanvasVisualExt
{
    protected override void InitializeImpl() => Visual.CanvasExts.GetExt<FestivalCycleRewardSpawnPopupExt>()?.TrySpawn();
}
