using Farmstead.Services;

namespace Farmstead.Money;

/// <summary>A store that exists once. It checks no amount: what a change means is up to each kind.</summary>
public abstract class ResourceHandler<TSelf, TData> : Singleton<TSelf>, IResourceHandler<TData>, IRefreshableHandler, IHandler
    where TSelf : ResourceHandler<TSelf, TData>, new()
{
    /// <summary>The end of each store's class name.</summary>
    public const string HandlerKey = "Handler";

    private bool _canHandlerRefresh = true;

    public override void Initialize()
    {
        base.Initialize();
        _canHandlerRefresh = true;
        RefreshHandler();
    }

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

    /// <summary>Announces what has changed since the last time.</summary>
    protected virtual void RefreshHandlerImpl() { }
}
