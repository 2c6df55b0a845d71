using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>A reward that is time of one festival, which it starts if need be. Its amount is seconds.</summary>
public sealed class FestivalEntityDurationReward : RewardSO
{
    [Authored] public FestivalEntityConfig EntityConfig { get; private set; } = null!;

    public override string RewardType => EntityConfig.Id;

    public override IHandler BaseHandler => EntityConfig.Entity.ActivateExt;

    public override bool ActsAtOnce => true;

    protected override bool IsTime => true;

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        EntityConfig.Entity.ActivateExt.AddTime(TimeSpan.FromSeconds(value));

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        CollectValueImpl(-value, changeInfo);
}

/// <summary>A reward that is time of every festival that runs; it starts none. Its amount is minutes.</summary>
public sealed class FestivalAllActiveDurationReward : RewardSO
{
    public const string RewardTypeKey = "festival_duration";

    public override string RewardType => RewardTypeKey;

    public override IHandler BaseHandler => FestivalManager.Instance;

    public override bool ActsAtOnce => true;

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo)
    {
        foreach (var entity in FestivalManager.Instance.Entities)
            if (entity.ActivateExt.IsActive.Value) entity.ActivateExt.AddTime(TimeSpan.FromMinutes(value));
    }

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) { }
}

/// <summary>The tickets of all festivals.</summary>
public sealed class FestivalTicketsRewardsContainerExt : ListableAllRewardsContainerExt
{
    public override IEnumerable<RewardSO> RewardsEnumerable => FestivalManager.Instance.AllTickets;

    public override bool Holds(RewardSO reward) => reward is FestivalTicketReward;
}
