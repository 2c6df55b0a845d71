using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>Adds something to the view of a reward.</summary>
public abstract class RewardUiExt : OwnedPart<RewardView>
{
    public RewardView RewardView => Owner;

    /// <summary>Called before any of the view's extensions is initialised.</summary>
    public virtual void PreInitialize() { }

    /// <summary>The reward or its look has changed.</summary>
    public virtual void Refresh() { }

    /// <summary>The view has appeared.</summary>
    public virtual void FinishShow() { }

    /// <summary>The view is collected; the task ends when this extension has done its part.</summary>
    public virtual Task Collect() => Task.CompletedTask;
}
