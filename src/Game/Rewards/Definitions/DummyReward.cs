using Farmstead.Money;
using Farmstead.Services;

namespace Farmstead.Rewards;

/// <summary>An empty reward, for places of the code that ask for a reward where the player gets nothing.</summary>
public sealed class DummyReward : RewardSO
{
    public override string RewardType => "";

    public override IHandler BaseHandler => DummyRewardHandler.Instance;

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo) { }

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) { }
}

/// <summary>A store for rewards that give nothing, which never holds anything.</summary>
public sealed class DummyRewardHandler : Singleton<DummyRewardHandler>, IHandler;
