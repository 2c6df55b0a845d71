namespace Farmstead.Money;

/// <summary>
/// The same as <see cref="ResourceHandler{TSelf,TData}"/>, for stores of which there are several: their owner keeps them. The
/// others have a base class already, the singleton, so that both say how a store works.
/// </summary>
public abstract class RuntimeResourceHandler<TData> : IResourceHandler<TData>, IRefreshableHandler, IHandler
{
    private bool _canHandlerRefresh = true;

    public virtual void AddResource(TData addData, ResourceChangeInfo changeInfo)
    {
        AddResourceImpl(addData, changeInfo);
        RefreshHandler();
    }

    public virtual void RemoveResource(TData removeData, ResourceChangeInfo changeInfo)
    {
        RemoveResourceImpl(removeData, changeInfo);
        RefreshHandler();
    }

    public virtual void SetResource(TData setData, ResourceChangeInfo changeInfo)
    {
        SetResourceImpl(setData, changeInfo);
        RefreshHandler();
    }

    public virtual void CollectWithoutUpdateBalance(TData data, ResourceChangeInfo changeInfo)
    {
        SwitchHandlerRefresh(false, true);
        AddResourceImpl(data, changeInfo);
        SwitchHandlerRefresh(true, false);
    }

    public virtual void SwitchHandlerRefresh(bool canRefresh, bool withRefresh)
    {
        _canHandlerRefresh = canRefresh;
        if (canRefresh && withRefresh) RefreshHandler();
    }

    public virtual void RefreshHandler()
    {
        if (_canHandlerRefresh) RefreshHandlerImpl();
    }

    protected abstract void AddResourceImpl(TData addData, ResourceChangeInfo changeInfo);

    protected abstract void RemoveResourceImpl(TData removeData, ResourceChangeInfo changeInfo);

    protected abstract void SetResourceImpl(TData setData, ResourceChangeInfo changeInfo);

    protected virtual void RefreshHandlerImpl() { }
}
