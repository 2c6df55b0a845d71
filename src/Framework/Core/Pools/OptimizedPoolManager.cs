using System.Diagnostics.CodeAnalysis;
using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>The groups of objects that a level keeps ready for use again and again.</summary>
public enum OptimizedPoolTargetType
{
    None = 0,
    Default = 1,
    InGameUi = 2,
    Default2 = 3,
    InGameUi2 = 4,
    Ui = 5,
}

/// <summary>A pool whose objects never get another parent: idle ones wait outside the view.</summary>
public sealed class OptimizedPoolConfigData
{
    [Authored] public OptimizedPoolTargetType Type { get; set; }

    /// <summary>The parent of all objects that this group of pools keeps ready for use.</summary>
    [Authored] public SceneObject? DefaultTransform { get; set; }

    /// <summary>The place where the pool's unused objects wait, seen from their parent.</summary>
    [Authored] public Vector3 ReturnCoordinates { get; set; }

    /// <summary>The pools of unused objects, by the templates that the objects were made from.</summary>
    internal Dictionary<Component, PoolContainer> Containers { get; } = [];
}

/// <summary>The pools of a level, which keep objects ready that come and go often.</summary>
public sealed class OptimizedPoolConfig
{
    [Authored] private List<OptimizedPoolConfigData> _datas = [];

    public IReadOnlyList<OptimizedPoolConfigData> Datas => _datas;
}

/// <summary>Finds the groups of pools in which the present levels keep unused objects ready.</summary>
public sealed class OptimizedPoolManager : Singleton<OptimizedPoolManager>
{
    private readonly List<OptimizedPoolConfigData> _datas = [];

    public void Register(OptimizedPoolConfigData data) => _datas.Add(data);

    public void UnRegister(OptimizedPoolConfigData data) => _datas.Remove(data);

    public bool DataForType(OptimizedPoolTargetType type, [NotNullWhen(true)] out OptimizedPoolConfigData? data) =>
        (data = _datas.Find(d => d.Type == type)) is not null;

    public bool DataForKey(Component template, [NotNullWhen(true)] out OptimizedPoolConfigData? data) =>
        (data = _datas.Find(d => d.Containers.ContainsKey(template))) is not null;

    /// <summary>
    /// The store of spare copies of a template, in the wanted group or else wherever the template has one already.
    /// </summary>
    public PoolContainer? GetContainer(Component template, OptimizedPoolTargetType type)
    {
        if (!DataForType(type, out var data) && !DataForKey(template, out data))
        {
            Log.Error(
                $"No pool for object {template.Name} with target {type} when trying to return object! You should create it first");
            return null;
        }
        if (!data.Containers.TryGetValue(template, out var container))
            data.Containers[template] = container = new OptimizedPoolContainer(template, data);
        return container;
    }

    public T? GetFromPool<T>(T template, Vector3 position, Quaternion rotation, OptimizedPoolTargetType type)
        where T : Component =>
        (T?)GetContainer(template, type)?.GetObject(position, rotation, null);

    public void ReturnObject(Component instance) => PoolContainer.Return(instance);

    public void ClearAll(bool withDestroy)
    {
        foreach (var data in _datas) Clear(data, withDestroy);
    }

    public void ClearContainer(OptimizedPoolTargetType type, bool withDestroy)
    {
        if (DataForType(type, out var data)) Clear(data, withDestroy);
    }

    private static void Clear(OptimizedPoolConfigData data, bool withDestroy)
    {
        foreach (var container in data.Containers.Values) container.Clear(withDestroy);
    }

    private sealed class OptimizedPoolContainer(Component source, OptimizedPoolConfigData config) : PoolContainer(source)
    {
        public override Component GetObject(Vector3 position, Quaternion rotation, SceneObject? spawnRoot) =>
            base.GetObject(position, rotation, config.DefaultTransform);

        protected override void ReturnObject(Component instance)
        {
            instance.Transform.LocalPosition = config.ReturnCoordinates;
            base.ReturnObject(instance);
        }
    }
}

/// <summary>Short calls for the pools of reusable objects that a level describes in its content file.</summary>
public static class OptimizedPoolUtils
{
    public static void Register(OptimizedPoolConfigData data) => OptimizedPoolManager.Instance.Register(data);

    public static void UnRegister(OptimizedPoolConfigData data) => OptimizedPoolManager.Instance.UnRegister(data);

    public static void Initialize(OptimizedPoolConfig config)
    {
        foreach (var data in config.Datas) Register(data);
    }

    public static void Dispose(OptimizedPoolConfig config)
    {
        foreach (var data in config.Datas) UnRegister(data);
    }

    public static T? GetFromOptimizedPool<T>(T template, OptimizedPoolTargetType type) where T : Component =>
        GetFromOptimizedPool(template, Vector3.Zero, Quaternion.Identity, type);

    public static T? GetFromOptimizedPool<T>(T template, Vector3 position, Quaternion rotation, OptimizedPoolTargetType type)
        where T : Component =>
        OptimizedPoolManager.Instance.GetFromPool(template, position, rotation, type);

    public static void ReturnToOptimizedPool(Component instance) => OptimizedPoolManager.Instance.ReturnObject(instance);
}
