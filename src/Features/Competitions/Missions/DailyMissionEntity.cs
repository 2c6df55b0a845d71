/*
 * Pairs each saved stage with the config's reward in that stage's drawn amount, then hands both to
 * StagedTask.
 */
using Farmstead.Rewards;
using Farmstead.Tasks;

namespace Farmstead.Competitions;

/// <summary>A mission of today.</summary>
public sealed class DailyMissionEntity(DailyMissionConfig config, DailyMissionSaveInfo saved, float fillDuration)
    : StagedTask(saved, saved.MissionsInfos,
        saved.MissionsInfos.Select(stage => new CommonRewardEntity(config.Reward, stage.Reward)), fillDuration)
{
    public DailyMissionConfig Config => config;

    public override TaskConfig TaskConfig => config.TaskConfig;

    /// <summary>
    /// Stage index 0 shows Name and index 1 shows MoreName, or Name again if MoreName is empty.
    /// </summary>
    public override string Name => StageIndex > 0 && config.MoreName.Length > 0 ? config.MoreName : config.Name;

    public override Sprite? Icon => config.Icon;
}
