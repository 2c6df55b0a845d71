using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Rewards;

namespace Farmstead.Competitions;

/// <summary>
/// Gives the player the race's currency for each new star that a station of the level earns, as long as a race goes on. Always
/// counts them, since the rivals in races go by how fast the player is.
/// </summary>
public sealed class RegularCompetitionLevelExt : LocalLevelExt
{
    private CommonRewardEntity? _reward;

    private static RegularCompetitionManager Manager => RegularCompetitionManager.Instance;

    protected override void PostInitializeImpl()
    {
        // Races stand still while the player is away, so stars on the market count for none.
        if (!Competition.IsOnFarm) return;
        this.Follow(Manager.IsEntityActive, SetReward);
        foreach (var station in LocalLevel.StationsController.Stations)
        {
            station.OnStationUpgradeWithGrade += LearnStar;
            this.AtEnd(() => station.OnStationUpgradeWithGrade -= LearnStar);
        }
        this.EverySecond(Manager.LeagueController.LearnSecond);
    }

    private static void LearnStar(StationContainer station) => Manager.LeagueController.LearnStar();

    private void SetReward(bool isActive)
    {
        foreach (var station in LocalLevel.StationsController.Stations)
            if (_reward is not null) station.RemoveAdditionalReward(_reward);
        _reward = isActive ? Manager.Entity.Value!.Config.StationReward : null;
        foreach (var station in LocalLevel.StationsController.Stations)
            if (_reward is not null) station.AddAdditionalReward(_reward);
    }
}
