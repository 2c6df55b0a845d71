namespace Farmstead.Service;

/// <summary>A place of a figure where objects are put.</summary>
public sealed class ObjectSkinContainerInfo
{
    /// <summary>What goes here.</summary>
    [Authored] public SkinType SkinType { get; private set; }

    /// <summary>Each gets a copy.</summary>
    [Authored] public List<Transform> SkinPoint { get; private set; } = [];

    private readonly List<SceneObject> _createdObjects = [];

    public event Action<SceneObject, ObjectSkinContainerInfo>? OnSkinRemoving;

    public IReadOnlyList<SceneObject> CreatedObjects => _createdObjects;

    /// <summary>Empties the place.</summary>
    public void ClearAll(bool isImmediate) => RemoveAll(shouldDestroy: true, isImmediate);

    /// <summary>Lets go of the objects without destroying them.</summary>
    public void Dispose() => RemoveAll(shouldDestroy: false, isImmediate: false);

    internal SceneObject Spawn(SceneObject template, Transform point)
    {
        var created = template.Instantiate(point.Object);
        created.Get<ICreatingSkinObject>()?.Initialize();
        _createdObjects.Add(created);
        return created;
    }

    private void RemoveAll(bool shouldDestroy, bool isImmediate)
    {
        foreach (var created in _createdObjects)
        {
            // The figure may have gone with all that it wore.
            if (!created.Exists()) continue;
            OnSkinRemoving?.Invoke(created, this);
            created.Get<ICreatingSkinObject>()?.Dispose();
            if (!shouldDestroy) continue;
            if (isImmediate) created.DestroyNow();
            else created.Destroy();
        }
        _createdObjects.Clear();
    }
}
