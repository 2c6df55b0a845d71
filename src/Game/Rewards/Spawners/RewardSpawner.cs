using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>
/// Makes views for rewards, and passes calls on to all of them at once. Whoever is called may take views away meanwhile.
/// </summary>
public abstract class RewardSpawner
{
    public abstract IEnumerable<RewardView> RewardsUis { get; }

    /// <summary>Makes a view for a reward; none when the reward has no look in this place.</summary>
    public abstract RewardView? Spawn(CommonRewardEntity reward, ICanvasVisual visual);

    public virtual void Spawn(IReadOnlyList<CommonRewardEntity> rewards, ICanvasVisual visual)
    {
        foreach (var reward in rewards) Spawn(reward, visual);
        FinishSpawn();
    }

    public void Spawn(Dictionary<RewardSO, CommonRewardEntity> rewards, ICanvasVisual visual) =>
        Spawn(ResourceUtils.ToList(rewards), visual);

    public void Spawn(CommonRewardsList rewardsList, ICanvasVisual visual) => Spawn(rewardsList.Rewards, visual);

    public abstract void DeSpawn(RewardView element);

    public void DeSpawn(CommonRewardEntity reward)
    {
        if (RewardsUis.FirstOrDefault(view => view.RewardEntity == reward) is { } view) DeSpawn(view);
    }

    public void DeSpawn()
    {
        foreach (var view in RewardsUis.ToArray()) DeSpawn(view);
    }

    /// <summary>Called when the views for a whole list of rewards are there.</summary>
    public virtual void FinishSpawn() { }

    public virtual void ApplyInfoTag(string tag)
    {
        foreach (var view in RewardsUis.ToArray()) view.ApplyUiInfoTag(tag);
    }

    public void RefreshRewards()
    {
        foreach (var view in RewardsUis.ToArray()) view.Refresh();
    }

    public void Collect(ResourceChangeInfo changeInfo)
    {
        foreach (var view in RewardsUis.ToArray()) view.Collect(changeInfo, true);
    }

    public void TryPlayAnimation(RewardAnimationInfo animationInfo, CurrencyAnimationSpawnInfo spawnInfo)
    {
        foreach (var view in RewardsUis.ToArray()) view.TryPlayAnimation(animationInfo, spawnInfo);
    }

    public RewardView? RewardViewBySO(RewardSO reward) => RewardsUis.FirstOrDefault(view => view.Reward == reward);
}
