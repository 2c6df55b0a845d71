using Farmstead.Money;

namespace Farmstead.Rewards;

/// <summary>Gives one reward out of a list, and chooses again after each.</summary>
public sealed class ListRewardSO : RewardSO
{
    [Authored] private List<CommonRewardEntity> _rewards = [];

    /// <summary>The reward that is given when nothing else in the list can be.</summary>
    [Authored] private CommonRewardEntity? _defaultReward;

    /// <summary>
    /// Whether the reward is drawn from the list by chance; if not, it is the first in the list that the player can collect.
    /// </summary>
    [Authored] private bool _isRandom;

    private CommonRewardEntity? _currentReward;

    public override string RewardType => Reward?.Reward.RewardType ?? "";

    public override IHandler? BaseHandler => null;

    public override bool CanCollect => Reward?.Reward.CanCollect == true;

    public override float RewardWeight => Reward?.Reward.RewardWeight ?? 0;

    public override string Id => Reward?.Reward.Id ?? "";

    /// <summary>The reward that the list gives next; none when there is nothing to give.</summary>
    public CommonRewardEntity? Reward
    {
        get
        {
            if (_currentReward is null) RefreshReward();
            return _currentReward;
        }
    }

    public override string TextForValue(double value) => Reward?.Reward.TextForValue(value) ?? "";

    public void RefreshReward()
    {
        var available = _rewards.FindAll(r => r.Reward.CanCollect);
        _currentReward = available.Count == 0 ? _defaultReward : available[_isRandom ? Chance.Range(0, available.Count) : 0];
    }

    public CommonRewardEntity? GetRewardForId(string id) =>
        _rewards.Find(r => r.Reward.Id == id) ?? (_defaultReward?.Reward.Id == id ? _defaultReward : null);

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo)
    {
        if (Reward is { } reward) new CommonRewardEntity(reward).Collect(changeInfo);
        _currentReward = null;
    }

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo)
    {
        Reward?.UnCollect(changeInfo);
        _currentReward = null;
    }
}
