/*
 * Turns each configured way to prolong festivals into a running object that holds its rewards and
 * its optional parts. The constructor builds both, then Initialize and Dispose bracket their use,
 * and Collect hands out the rewards. The part for a changing price follows the festivals' timers
 * and writes its result into the config's spend settings, where the purchase button reads it.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>One way to make festivals longer, for as long as the game runs.</summary>
public sealed class RenewPurchaseEntity
{
    public RenewPurchaseEntity(RenewController controller, RenewPurchaseConfig config)
    {
        (Controller, Config) = (controller, config);
        Rewards = config.RewardsCreator.CreateRewardsList;
        // Rewards from both config lists end up in one list, so Collect gives them together.
        Rewards.AddRewards(config.RewardsMultiState.RewardsList);
        Exts = ExtController.Of<RenewPurchaseEntityExt, RenewPurchaseEntity>(this);
        foreach (var ext in config.Exts.OfType<ICreatableRenewPurchaseConfigExt>()) Exts.AddExt(ext.CreateEntityExt);
        Exts.Create();
    }

    public RenewController Controller { get; }

    public RenewPurchaseConfig Config { get; }

    public CommonRewardsList Rewards { get; }

    public ExtController<RenewPurchaseEntityExt> Exts { get; }

    public void Initialize()
    {
        // Rewards come before the parts, since a part may read them while it starts, as the price
        // does; Dispose goes the other way round.
        Rewards.Initialize();
        Exts.Initialize();
    }

    public void Dispose()
    {
        Exts.Dispose();
        Rewards.Dispose();
    }

    public void Collect(ResourceChangeInfo changeInfo) => Rewards.CollectAll(changeInfo);
}

public abstract class RenewPurchaseEntityExt : OwnedPart<RenewPurchaseEntity>
{
    public RenewPurchaseEntity Entity => Owner;
}

/// <summary>Makes it dearer to prolong festivals the more of them can hold the time that is sold.</summary>
public sealed class ChangePricePurchaseConfigExt : RenewPurchaseConfigExt, ICreatableRenewPurchaseConfigExt
{
    /// <summary>The price of more time: this amount for each running festival that can hold all of it, and once more on top.</summary>
    [Authored(Needed = true)] public double PricePerFestival { get; private set; }

    public RenewPurchaseEntityExt CreateEntityExt => new ChangePricePurchaseEntityExt(this);
}

public sealed class ChangePricePurchaseEntityExt(ChangePricePurchaseConfigExt configExt) : RenewPurchaseEntityExt
{
    public ChangeableValue<double> CurrentPrice { get; } = new();

    protected override void InitializeImpl()
    {
        if (Entity.Config.RewardsMultiState.UnlockInfo is not SpendMultiStateInfo { SpendInfo: var spend }) return;
        var festivals = Entity.Controller.Manager.Entities.Select(static festival => festival.ActivateExt).ToList();
        // Reward values count as minutes: two duration rewards of 60 and 30 make 90 minutes sold.
        var sold = TimeSpan.FromMinutes(Entity.Rewards.Rewards
            .Where(static reward => reward.Reward is FestivalAllActiveDurationReward).Sum(static reward => reward.Value));
        foreach (var festival in festivals) this.Hear(festival.ActivityTimer, Refresh);
        Refresh();

        void Refresh()
        {
            var count = festivals.Count(festival => festival.ActivityTimer.Value > TimeSpan.Zero && festival.HasRoomFor(sold));
            // With 10 per festival and two running festivals that have room, the price is 30; with
            // none it is still 10.
            spend.Value = configExt.PricePerFestival * (count + 1);
            // Set after spend.Value, because followers of CurrentPrice refresh the button from the
            // spend settings.
            CurrentPrice.Value = spend.Value;
        }
    }
}
