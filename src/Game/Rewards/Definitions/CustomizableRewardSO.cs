using Farmstead.Money;

namespace Farmstead.Rewards;

/// <summary>A reward that goes to one store of the player's things.</summary>
/// <typeparam name="TData">What one change of the store consists of.</typeparam>
public abstract class CustomizableRewardSO<THandler, TData> : RewardSO where THandler : IResourceHandler<TData>, IHandler
{
    public override IHandler? BaseHandler => Handler;

    public abstract THandler Handler { get; }

    /// <summary>Turns an amount of the reward into what the store takes that keeps such things for the player.</summary>
    protected abstract TData DataForAdd(double value);

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        Handler.AddResource(DataForAdd(value), changeInfo);

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        Handler.RemoveResource(DataForAdd(value), changeInfo);
}
