using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>
/// Makes things that many features need in the same way, such as lists of rewards and numbers that rise over the screen.
/// </summary>
public static class LocalUtils
{
    /// <summary>An empty list of rewards that grow with what the player owns.</summary>
    public static CommonRewardsList CreateLocalRewards()
    {
        var rewards = new CommonRewardsList();
        rewards.Exts.AddExt(new LevelRewardListExt());
        rewards.Exts.AddExt(new DurationExtendRewardListExt());
        foreach (var step in GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>()?.ListSteps ?? []) step.ApplyRewards(rewards);
        return rewards;
    }

    public static CommonRewardsList CreateLocalRewardsWith(IReadOnlyList<CommonRewardEntity> rewards)
    {
        var list = CreateLocalRewards();
        list.AddRewards(rewards);
        return list;
    }

    /// <summary>A single reward as the player gets it: a boost lasts longer for somebody who wears the right things.</summary>
    public static CommonRewardEntity CreateLocalReward(CommonRewardEntity reward) => new(
        reward.Reward,
        reward.Reward is IDurationExtendReward ? reward.Value * ProfitService.Instance.DurationRewardsMult.Value : reward.Value);

    /// <summary>Whether the interface keeps a press at the point from the level, and what does.</summary>
    public static bool IsPointerOverUIObject(Vector2 pointerPos, out PointerHit topObject) =>
        ScreenUtils.IsPointerOverUIObject(pointerPos, out topObject);

    /// <summary>Lets a number rise and fade at a place of the interface, or below a given object of the level.</summary>
    public static AnimatedNumberInfoUiElement PlayLocalAnimatedNumber(
        AnimatedNumberInfoUiElement template, Vector3 position, SceneObject? root = null)
    {
        root ??= ScreensManager.Instance.CurrenciesController.GetSpawnRoot(CurrencyAnimationSpawnType.Default);
        var number = PoolUtils.GetFromPool(template, position, Quaternion.Identity, root);
        number.Initialize(null);
        return number;
    }
}
