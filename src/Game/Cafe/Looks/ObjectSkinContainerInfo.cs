using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>A place of a figure, such as its head, where things are put that it wears or holds.</summary>
public sealed class ObjectSkinContainerInfo
{
    /// <summary>The kind of thing that goes to this part of the figure.</summary>
    [Authored] public SkinType SkinType { get; private set; }

    /// <summary>The points of the figure that each get a copy of the thing.</summary>
    [Authored] public List<Transform> SkinPoint { get; private set; } = [];

    private readonly List<SceneObject> _createdObjects = [];

    public event Action<SceneObject, ObjectSkinContainerInfo>? OnSkinRemoving;

    public IReadOnlyList<SceneObject> CreatedObjects => _createdObjects;

    public void ClearAll()
    {
        foreach (var created in _createdObjects)
        {
            // The piece of clothing may have been destroyed together with the figure.
            if (!created.Exists()) continue;
            OnSkinRemoving?.Invoke(created, this);
            created.Get<ICreatingSkinObject>()?.Dispose();
            PoolUtils.ReturnObject(created.Transform);
        }
        _createdObjects.Clear();
    }

    /// <summary>Puts a copy on each of the points.</summary>
    /// <param name="source">A template, or something that another figure wears.</param>
    internal void Spawn(SceneObject source, Action<SceneObject>? onCreated = null)
    {
        foreach (var point in SkinPoint)
        {
            var created = source.IsTemplate
                ? PoolUtils.GetFromPool(source.Transform, point.Object).Object
                : source.Instantiate(point.Object);
            onCreated?.Invoke(created);
            created.Get<ICreatingSkinObject>()?.Initialize();
            _createdObjects.Add(created);
        }
    }
}
