using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>
/// A link that names an asset, which is loaded when somebody first asks for it, and can be let go again. However many ask while
/// the asset loads, it is loaded once.
/// </summary>
public abstract class AssetLinkBase : IDisposable
{
    private List<Action> _loadCallbacks = [];
    private EngineObject? _loadedAsset;

    // This number tells the answer to a cancelled load of an asset from the answer to the next load.
    private int _loadId;

    public virtual bool IsLoaded => _loadedAsset.Exists();

    public abstract bool IsEmpty { get; }

    public bool IsLoading { get; private set; }

    /// <summary>The asset, loaded now if need be; none when there is no such asset.</summary>
    public EngineObject? LoadedAsset
    {
        get
        {
            Load();
            return _loadedAsset;
        }
    }

    public void Load()
    {
        if (!IsLoaded) _loadedAsset = LoadAsset();
    }

    /// <summary>The asset, or the component of a class on a template's root.</summary>
    public virtual T? GetLoadedAssetAs<T>() where T : class =>
        LoadedAsset is SceneObject template && typeof(T) != typeof(SceneObject) ? template.Get<T>() : _loadedAsset as T;

    /// <summary>Calls back when the asset is there: at once if it is already, else in a later frame.</summary>
    public void LoadAsync(Action? callback = null)
    {
        if (IsLoaded)
        {
            callback?.Invoke();
            return;
        }
        if (callback is not null) _loadCallbacks.Add(callback);
        if (IsLoading) return;
        IsLoading = true;
        LoadAssetAsync(_loadId);
    }

    public Task LoadAsyncTask()
    {
        if (IsLoaded) return Task.CompletedTask;
        var loaded = new Signal<bool>();
        LoadAsync(() => loaded.Set(true));
        return loaded.Task;
    }

    /// <summary>Loads the asset and gives a routine something to wait for; nothing when the asset is there.</summary>
    public WaitForComplete? LoadAsyncRoutine()
    {
        if (IsLoaded) return null;
        var wait = new WaitForComplete();
        LoadAsync(wait.Complete);
        return wait;
    }

    /// <summary>Takes back a callback that still waits; the load itself goes on.</summary>
    public void CancelLoadAsync(Action? callback) => _loadCallbacks.RemoveAll(c => c == callback);

    /// <summary>Forgets the load of an asset and everybody who waits for it.</summary>
    public void CancelLoadAsync()
    {
        _loadCallbacks.Clear();
        if (!IsLoading) return;
        IsLoading = false;
        _loadId++;
        OnCancelLoadAsync();
    }

    /// <summary>Lets the asset go; the next request loads it again.</summary>
    public void Unload()
    {
        CancelLoadAsync();
        if (IsLoaded) Release(_loadedAsset!);
        _loadedAsset = null;
    }

    public virtual void Dispose()
    {
        Unload();
        GC.SuppressFinalize(this);
    }

    /// <summary>Called when a load of the asset that had begun was cancelled.</summary>
    protected virtual void OnCancelLoadAsync() { }

    /// <summary>Loads the asset now.</summary>
    protected abstract EngineObject? LoadAsset();

    /// <summary>Begins to load an asset, which ends in <see cref="CompleteLoadAsync"/> with this id.</summary>
    protected abstract void LoadAssetAsync(int loadId);

    protected abstract void Release(EngineObject asset);

    protected void CompleteLoadAsync(int loadId, EngineObject? asset)
    {
        if (loadId != _loadId || !IsLoading) return;
        _loadedAsset = asset;
        IsLoading = false;
        // A callback that asks for the asset again waits for a load of its own.
        var callbacks = _loadCallbacks;
        _loadCallbacks = [];
        foreach (var callback in callbacks) Listeners.Tell(callback, this);
    }
}
