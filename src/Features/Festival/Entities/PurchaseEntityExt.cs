using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>Sells the festival's time. The button takes the price.</summary>
public sealed class PurchaseEntityExt : FestivalEntityExt
{
    public PurchaseEntityExt(PurchaseConfigExt configExt)
    {
        ConfigExt = configExt;
        Rewards = LocalUtils.CreateLocalRewardsWith(configExt.RewardInfo.RewardsList);
    }

    public event Action? OnPurchased;

    public PurchaseConfigExt ConfigExt { get; }

    /// <summary>What the player does for more time of the festival.</summary>
    public MultiButtonStateInfo? UnlockInfo => ConfigExt.RewardInfo.UnlockInfo;

    public CommonRewardsList Rewards { get; }

    /// <summary>Whether the player could pay for more time of the festival.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>
    /// Whether the festival's time that one purchase brings still fits below the longest time that the festival can last.
    /// </summary>
    public ChangeableValue<bool> HasRoom { get; } = new(true);

    private TimeSpan SoldTime => TimeSpan.FromSeconds(
        Rewards.Rewards.Where(static reward => reward.Reward is FestivalEntityDurationReward).Sum(static reward => reward.Value));

    /// <summary>
    /// Gives what was paid for. Nothing else starts the festival: one of these rewards is its time, in seconds, and it runs while
    /// some is left.
    /// </summary>
    public void Purchase(ResourceChangeInfo changeInfo)
    {
        Rewards.CollectAll(changeInfo);
        OnPurchased?.Invoke();
    }

    protected override void InitializeImpl()
    {
        Rewards.Initialize();
        this.Follow(Entity.ActivateExt.ActivityTimer, () => HasRoom.Value = Entity.ActivateExt.HasRoomFor(SoldTime));
        if (UnlockInfo is not SpendMultiStateInfo { SpendInfo.Settings.Implementation: var payer }) return;
        this.Hear(payer, RefreshNotification);
        RefreshNotification();
    }

    protected override void DisposeImpl() => Rewards.Dispose();

    private void RefreshNotification() => IsNotification.Value = UnlockInfo!.CanPurchase;
}
