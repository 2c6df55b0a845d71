using Farmstead.App;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>What many features make in the same way.</summary>
public static class LocalUtils
{
    /// <summary>An empty list of rewards that grow with what the player owns.</summary>
    public static CommonRewardsList CreateLocalRewards()
    {
        var rewards = new CommonRewardsList();
        rewards.Exts.AddExt(new LevelRewardListExt());
        rewards.Exts.AddExt(new DurationExtendRewardListExt());
        return rewards;
    }

    public static CommonRewardsList CreateLocalRewardsWith(IReadOnlyList<CommonRewardEntity> rewards)
    {
        var list = CreateLocalRewards();
        list.AddRewards(rewards);
        return list;
    }

    /// <summary>Lets a number rise at a place; below the interface's own things unless a root is given.</summary>
    public static AnimatedNumberInfoUiElement PlayLocalAnimatedNumber(AnimatedNumberInfoUiElement template, Vector3 position, SceneObject? root = null)
    {
        var number = PoolUtils.GetFromPool(template, position, Quaternion.Identity, root ?? GameContainer.Instance.DefaultUiSpawnObjectsRoot);
        number.Initialize(null);
        return number;
    }
}
