namespace Farmstead.Core;

/// <summary>Keeps objects that are no longer needed, but still seen until the object above them has disappeared.</summary>
public sealed class FarewellList(SceneObject root)
{
    private readonly List<Component> _kept = [];

    /// <summary>Gives all objects of the list back to their pools.</summary>
    public void LetGo()
    {
        foreach (var instance in _kept)
            if (instance.Exists()) PoolUtils.ReturnObject(instance);
        _kept.Clear();
    }

    internal bool TryKeep(Component instance)
    {
        if (!instance.Object.IsBelow(root)) return false;
        _kept.Add(instance);
        return true;
    }
}
