using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Rewards;

/// <summary>A reward whose amount is a time, which the player can learn to make longer.</summary>
public interface IDurationExtendReward;

/// <summary>Lengthens those rewards of a list that are a span of time, by as much as the player's things allow.</summary>
public sealed class DurationExtendRewardListExt : CommonRewardsListExt
{
    private readonly List<CommonRewardListEntity> _durationRewards = [];
    private LevelProfitImpl _profit = null!;

    public override void AddReward(CommonRewardListEntity entity)
    {
        if (entity.SourceReward.Reward is not IDurationExtendReward) return;
        _durationRewards.Add(entity);
        RefreshValue();
    }

    public override void RemoveReward(CommonRewardListEntity entity) => _durationRewards.RemoveAll(e => e == entity);

    public void RefreshValue()
    {
        foreach (var entity in _durationRewards) entity.SetFactor(_profit.Value);
    }

    protected override void CreateImpl() => _profit = ProfitService.Instance.DurationRewardsMult;

    protected override void InitializeImpl() => this.Follow(_profit.OnVoidRefreshed, RefreshValue);

    protected override void DisposeImpl() => _durationRewards.Clear();
}
