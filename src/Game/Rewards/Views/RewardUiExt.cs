using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>Adds something to the view of a reward.</summary>
public abstract class RewardUiExt : OwnedPart<RewardView>
{
    public RewardView RewardView => Owner;

    /// <summary>Called before any extension of the reward's view is initialised.</summary>
    public virtual void PreInitialize() { }

    /// <summary>Called when the reward or its look has changed.</summary>
    public virtual void Refresh() { }

    /// <summary>Called when the view of the reward has appeared.</summary>
    public virtual void FinishShow() { }

    /// <summary>
    /// Called when the player takes the reward that this view shows; the task ends when this extension has done its part.
    /// </summary>
    public virtual Task Collect() => Task.CompletedTask;
}
