using Farmstead.Services;

namespace Farmstead.Money;

/// <summary>
/// A store of what the player owns that exists once. It checks no amount: what a change means is up to each kind.
/// </summary>
public abstract class ResourceHandler<TSelf, TData> : Singleton<TSelf>, IResourceHandler<TData>, IRefreshableHandler, IHandler
    where TSelf : ResourceHandler<TSelf, TData>, new()
{
    /// <summary>The end of the class name of each store of what the player owns.</summary>
    public const string HandlerKey = "Handler";

    private readonly ResourceChanges<TData> _changes;

    protected ResourceHandler() =>
        _changes = new(this, AddResourceImpl, RemoveResourceImpl, SetResourceImpl, RefreshHandlerImpl);

    public override void Initialize() => RefreshHandler();

    public virtual void AddResource(TData addData, ResourceChangeInfo changeInfo) => _changes.Add(addData, changeInfo);

    public virtual void RemoveResource(TData removeData, ResourceChangeInfo changeInfo) =>
        _changes.Remove(removeData, changeInfo);

    public virtual void SetResource(TData setData, ResourceChangeInfo changeInfo) => _changes.Set(setData, changeInfo);

    public virtual void CollectWithoutUpdateBalance(TData data, ResourceChangeInfo changeInfo) =>
        _changes.AddSilently(data, changeInfo);

    public virtual void SwitchHandlerRefresh(bool canRefresh, bool withRefresh) => _changes.Switch(canRefresh, withRefresh);

    public virtual void RefreshHandler() => _changes.Announce();

    protected abstract void AddResourceImpl(TData addData, ResourceChangeInfo changeInfo);

    protected abstract void RemoveResourceImpl(TData removeData, ResourceChangeInfo changeInfo);

    protected abstract void SetResourceImpl(TData setData, ResourceChangeInfo changeInfo);

    /// <summary>Tells listeners what the player has gained and lost since the last time.</summary>
    protected virtual void RefreshHandlerImpl() { }
}
