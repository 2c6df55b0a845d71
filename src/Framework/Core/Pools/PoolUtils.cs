using Farmstead.Life;

namespace Farmstead.Core;

/// <summary>Which pool an object goes back to.</summary>
public enum PoolType
{
    Default = 0,
    Optimized = 1,
}

/// <summary>Takes objects that come and go often from a store of spare ones, and gives them back.</summary>
public static class PoolUtils
{
    private static FarewellList? _farewell;

    private static SceneObject? DefaultRoot => GameContainer.Instance.DefaultSpawnObjectsRoot;

    public static T GetFromPool<T>(T template) where T : Component => GetFromPool(template, Vector3.Zero);

    /// <summary>Takes an object from the pool and puts it exactly where its new parent is.</summary>
    public static T GetFromPool<T>(T template, SceneObject? spawnRoot) where T : Component
    {
        var instance = GetFromPool(template, Vector3.Zero, Quaternion.Identity, spawnRoot);
        instance.Transform.LocalPosition = Vector3.Zero;
        instance.Transform.LocalRotation = Quaternion.Identity;
        return instance;
    }

    public static T GetFromPool<T>(T template, Vector3 position) where T : Component =>
        GetFromPool(template, position, Quaternion.Identity);

    public static T GetFromPool<T>(T template, Vector3 position, Quaternion rotation) where T : Component =>
        GetFromPool(template, position, rotation, DefaultRoot);

    public static T GetFromPool<T>(T template, Vector3 position, Quaternion rotation, SceneObject? spawnRoot)
        where T : Component =>
        DefaultPoolManager.Instance.GetFromPool(template, position, rotation, spawnRoot);

    /// <summary>Makes copies of an object's template beforehand, so that they are ready when the game needs them.</summary>
    public static void Initialize<T>(PoolPreloadInfo<T> info) where T : Component
    {
        if (info.Config.PreloadType != PoolPreloadType.None) DefaultPoolManager.Instance.PoolPreload(info);
    }

    public static void Initialize<T>(IReadOnlyList<PoolPreloadInfo<T>> infos) where T : Component
    {
        foreach (var info in infos) Initialize(info);
    }

    public static void ReturnObject(Component instance, PoolType type = PoolType.Default)
    {
        if (_farewell?.TryKeep(instance) == true) return;
        if (type == PoolType.Optimized) OptimizedPoolUtils.ReturnToOptimizedPool(instance);
        else DefaultPoolManager.Instance.ReturnObject(instance);
    }

    /// <summary>
    /// Objects given back for reuse during the call stay in a window that is still to be seen, until the list lets them go.
    /// </summary>
    public static void KeepIn(FarewellList list, Action call)
    {
        var outer = _farewell;
        _farewell = list;
        try
        {
            call();
        }
        finally
        {
            _farewell = outer;
        }
    }

    /// <summary>Gives all objects in a list back to the stores of spare copies, and empties the list.</summary>
    /// <param name="close">Ends each of them before.</param>
    public static void ReturnAll<T>(List<T> instances, Action<T>? close = null) where T : Component
    {
        foreach (var instance in instances)
        {
            close?.Invoke(instance);
            ReturnObject(instance);
        }
        instances.Clear();
    }
}
