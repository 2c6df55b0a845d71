using System.Runtime.CompilerServices;
using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>Keeps unused copies of every object template below its own object, ready for the next use.</summary>
public sealed class DefaultPoolManager : SingletonComponentAutoCreate<DefaultPoolManager>
{
    /// <summary>The pools by their templates, each for as long as its template or an instance of it is there.</summary>
    private readonly ConditionalWeakTable<Component, DefaultPoolContainer> _containers = [];

    public PoolContainer GetContainer(Component template)
    {
        if (!_containers.TryGetValue(template, out var container))
            _containers.Add(template, container = new DefaultPoolContainer(template, Object));
        return container;
    }

    /// <summary>
    /// Makes an object from its template, or takes one from the pool. What lies in a scene already comes back itself.
    /// </summary>
    public T GetFromPool<T>(T template, Vector3 position, Quaternion rotation, SceneObject? spawnRoot) where T : Component =>
        template.Object.Parent is null ? (T)GetContainer(template).GetObject(position, rotation, spawnRoot) : template;

    /// <summary>Makes copies of an object in advance, so that they lie ready in the pool when the game needs them.</summary>
    public void PoolPreload<T>(PoolPreloadInfo<T> info) where T : Component
    {
        if (info.PoolObject is { } template) GetContainer(template).Initialize(info.Config);
    }

    public void ReturnObject(Component instance) => PoolContainer.Return(instance);

    /// <summary>Destroys all unused objects in the pools. Those in use come back as ever.</summary>
    public void DestroyIdle()
    {
        foreach (var (_, container) in _containers) container.Clear(withDestroy: true);
    }

    private sealed class DefaultPoolContainer(Component source, SceneObject owner) : PoolContainer(source)
    {
        private readonly Vector3 _baseScale = source.Transform.LocalScale;

        protected override void ReturnObject(Component instance)
        {
            base.ReturnObject(instance);
            instance.Object.SetParent(owner);
        }

        protected override void ApplyObjectImpl(Component instance, Vector3 position, Quaternion rotation, SceneObject? spawnRoot)
        {
            base.ApplyObjectImpl(instance, position, rotation, spawnRoot);
            instance.Object.SetParent(spawnRoot);
            instance.Transform.LocalScale = _baseScale;
        }
    }
}
