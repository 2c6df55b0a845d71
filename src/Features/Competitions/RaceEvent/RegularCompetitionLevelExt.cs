using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;

namespace Farmstead.Competitions;

/// <summary>
/// Gives the player the race's currency for each new star that a station of the level earns, as long as a race goes on.
/// </summary>
public sealed class RegularCompetitionLevelExt : LocalLevelExt
{
    private CommonRewardEntity? _reward;

    protected override void PostInitializeImpl() => this.Follow(RegularCompetitionManager.Instance.IsEntityActive, SetReward);

    private void SetReward(bool isActive)
    {
        foreach (var station in LocalLevel.StationsController.Stations)
            if (_reward is not null) station.RemoveAdditionalReward(_reward);
        _reward = isActive ? RegularCompetitionManager.Instance.Entity.Value!.Config.StationReward : null;
        foreach (var station in LocalLevel.StationsController.Stations)
            if (_reward is not null) station.AddAdditionalReward(_reward);
    }
}
