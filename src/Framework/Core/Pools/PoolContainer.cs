using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Farmstead.Core;

/// <summary>A component that switches itself on and off, where activating its whole object would cost too much.</summary>
public interface IPoolEntity
{
    void SwitchPoolObjectActivity(bool isActive);
}

/// <summary>When a pool makes copies of an object in advance, before anybody needs them.</summary>
public enum PoolPreloadType
{
    None = 0,

    /// <summary>The pool makes all its copies of an object in advance, unless an unused one is there already.</summary>
    WhenEmpty = 1,

    /// <summary>An object pool makes as many objects ahead as it lacks.</summary>
    CountCheck = 2,
}

[Authored]
public record struct PoolPreloadConfig(PoolPreloadType PreloadType, int PoolInitializeCount)
{
    public static readonly PoolPreloadConfig Default = new(PoolPreloadType.None, 10);
}

/// <summary>A template whose instances are made beforehand.</summary>
[Authored]
public sealed class PoolPreloadInfo<T> where T : Component
{
    public static PoolPreloadInfo<T> Default => new();

    public T? PoolObject { get; set; }

    public PoolPreloadConfig Config { get; set; } = PoolPreloadConfig.Default;
}

/// <summary>
/// Makes copies of one object and keeps the unused ones; the copy that was given back first is used again first.
/// </summary>
public abstract class PoolContainer(Component source)
{
    private static readonly ConditionalWeakTable<SceneObject, Origin> Origins = [];

    private readonly Queue<Component> _objects = [];

    protected Component Source => source;

    /// <summary>Takes an idle object from the pool, or makes a new one when there is none.</summary>
    public virtual Component GetObject(Vector3 position, Quaternion rotation, SceneObject? spawnRoot)
    {
        while (_objects.TryDequeue(out var idle))
        {
            if (!idle.Exists()) continue;
            ApplyObjectImpl(idle, position, rotation, spawnRoot);
            Switch(idle, true);
            return idle;
        }
        var instance = Make(position, rotation, spawnRoot);
        (instance as IPoolEntity)?.SwitchPoolObjectActivity(true);
        return instance;
    }

    /// <summary>
    /// Gives an instance, or any component on its object, back to the pool that made it. What no pool has made stays where it is
    /// and is switched off.
    /// </summary>
    public static void Return(Component instance)
    {
        if (Origins.TryGetValue(instance.Object, out var origin)) origin.Pool.ReturnObject(origin.Instance);
        else Switch(instance, false);
    }

    protected virtual void ReturnObject(Component instance)
    {
        Debug.Assert(!_objects.Contains(instance), $"{instance.Name} was returned twice and would get two owners.");
        Switch(instance, false);
        _objects.Enqueue(instance);
    }

    public void Initialize(PoolPreloadConfig config)
    {
        var count = config.PreloadType switch
        {
            PoolPreloadType.WhenEmpty when _objects.Count == 0 => config.PoolInitializeCount,
            PoolPreloadType.CountCheck => config.PoolInitializeCount - _objects.Count,
            _ => 0,
        };
        for (var i = 0; i < count; i++) SourcePreload();
    }

    /// <summary>Makes one more copy of the pool's object and keeps it for later use.</summary>
    public void SourcePreload() => ReturnObject(Make(Vector3.Zero, Quaternion.Identity, null));

    /// <summary>Forgets the objects that wait in the pool to be used again; those in use are not touched.</summary>
    public void Clear(bool withDestroy)
    {
        if (withDestroy)
            foreach (var instance in _objects)
                if (instance.Exists()) instance.Object.Destroy();
        _objects.Clear();
    }

    protected virtual void ApplyObjectImpl(Component instance, Vector3 position, Quaternion rotation, SceneObject? spawnRoot)
    {
        instance.Transform.Position = position;
        instance.Transform.Rotation = rotation;
    }

    private static void Switch(Component instance, bool isActive)
    {
        if (instance is IPoolEntity entity) entity.SwitchPoolObjectActivity(isActive);
        else instance.Object.Active = isActive;
    }

    private Component Make(Vector3 position, Quaternion rotation, SceneObject? spawnRoot)
    {
        var instance = source.Instantiate(position, rotation, spawnRoot);
        Origins.Add(instance.Object, new Origin(this, instance));
        return instance;
    }

    private sealed record Origin(PoolContainer Pool, Component Instance);
}
