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

/// <summary>Makes it dearer to prolong festivals the more of them run.</summary>
public sealed class ChangePricePurchaseConfigExt : RenewPurchaseConfigExt, ICreatableRenewPurchaseConfigExt
{
    /// <summary>The price of making festivals longer: this amount for each festival that runs, and once more on top.</summary>
    [Authored(Needed = true)] public double PricePerFestival { get; private set; }

    public RenewPurchaseEntityExt CreateEntityExt => new ChangePricePurchaseEntityExt(this);
}

public sealed class ChangePricePurchaseEntityExt(ChangePricePurchaseConfigExt configExt) : RenewPurchaseEntityExt
{
    public ChangeableValue<double> CurrentPrice { get; } = new();

    protected override void InitializeImpl()
    {
        if (Entity.Config.RewardsMultiState.UnlockInfo is not SpendMultiStateInfo { SpendInfo: var spend }) return;
        this.Follow(Entity.Controller.Manager.ActiveCount, count =>
        {
            spend.Value = configExt.PricePerFestival * (count + 1);
            CurrentPrice.Value = spend.Value;
        });
    }
}
