namespace Farmstead.Money;

/// <summary>
/// How each store of what the player owns, such as coins or clothes, changes: first the change is made, then it is announced,
/// unless announcements are held back.
/// </summary>
internal sealed class ResourceChanges<TData>(
    IRefreshableHandler store,
    Action<TData, ResourceChangeInfo> add,
    Action<TData, ResourceChangeInfo> remove,
    Action<TData, ResourceChangeInfo> set,
    Action announce)
{
    private bool _canAnnounce = true;

    public void Add(TData data, ResourceChangeInfo changeInfo)
    {
        add(data, changeInfo);
        store.RefreshHandler();
    }

    public void Remove(TData data, ResourceChangeInfo changeInfo)
    {
        remove(data, changeInfo);
        store.RefreshHandler();
    }

    public void Set(TData data, ResourceChangeInfo changeInfo)
    {
        set(data, changeInfo);
        store.RefreshHandler();
    }

    public void AddSilently(TData data, ResourceChangeInfo changeInfo)
    {
        store.SwitchHandlerRefresh(false, true);
        add(data, changeInfo);
        store.SwitchHandlerRefresh(true, false);
    }

    public void Switch(bool canAnnounce, bool withRefresh)
    {
        _canAnnounce = canAnnounce;
        if (canAnnounce && withRefresh) store.RefreshHandler();
    }

    public void Announce()
    {
        if (_canAnnounce) announce();
    }
}
