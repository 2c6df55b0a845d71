/*
 * Routes each change of a store through one `ResourceChanges`, which calls the matching `Impl`
 * method of the subclass and then `RefreshHandler`. That call comes back through `Announce` to
 * `RefreshHandlerImpl`, unless announcements are held back.
 */
namespace Farmstead.Money;

/// <summary>
/// A store of something that the player owns, where several stores hold the same kind and their owner keeps them. Else it is as
/// <see cref="ResourceHandler{TSelf,TData}"/>.
/// </summary>
public abstract class RuntimeResourceHandler<TData> : IResourceHandler<TData>, IRefreshableHandler, IHandler
{
    private readonly ResourceChanges<TData> _changes;

    /// <summary>
    /// The delegates reach the subclass's overrides but none runs here, so a subclass may still set
    /// the fields they use in its own constructor.
    /// </summary>
    protected RuntimeResourceHandler() =>
        _changes = new(this, AddResourceImpl, RemoveResourceImpl, SetResourceImpl, RefreshHandlerImpl);

    public virtual void AddResource(TData addData, ResourceChangeInfo changeInfo) => _changes.Add(addData, changeInfo);

    public virtual void RemoveResource(TData removeData, ResourceChangeInfo changeInfo) =>
        _changes.Remove(removeData, changeInfo);

    public virtual void SetResource(TData setData, ResourceChangeInfo changeInfo) => _changes.Set(setData, changeInfo);

    /// <summary>
    /// Stores the gain at once, but leaves telling of it to a later `RefreshHandler`.
    /// </summary>
    public virtual void CollectWithoutUpdateBalance(TData data, ResourceChangeInfo changeInfo) =>
        _changes.AddSilently(data, changeInfo);

    /// <summary>
    /// `withRefresh` counts only when `canRefresh` is true: (false, true) announces nothing.
    /// </summary>
    public virtual void SwitchHandlerRefresh(bool canRefresh, bool withRefresh) => _changes.Switch(canRefresh, withRefresh);

    public virtual void RefreshHandler() => _changes.Announce();

    protected abstract void AddResourceImpl(TData addData, ResourceChangeInfo changeInfo);

    protected abstract void RemoveResourceImpl(TData removeData, ResourceChangeInfo changeInfo);

    protected abstract void SetResourceImpl(TData setData, ResourceChangeInfo changeInfo);

    protected virtual void RefreshHandlerImpl() { }
}
