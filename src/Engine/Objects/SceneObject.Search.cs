namespace Farmstead.Engine;

public sealed partial class SceneObject
{
    /// <summary>The first component of the class, a derived one or the interface; the transform counts too.</summary>
    public T? Get<T>() where T : class => Get(typeof(T)) as T;

    public object? Get(Type type)
    {
        if (type.IsInstanceOfType(Transform)) return Transform;
        foreach (var component in _components)
            if (type.IsInstanceOfType(component) && !component.IsDestroyed) return component;
        return null;
    }

    /// <summary>All components of the class here and below: the object itself first, then depth first in sibling order.</summary>
    public List<T> GetBelow<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        GetBelow(found, includeInactive);
        return found;
    }

    /// <summary>As <see cref="GetBelow{T}(bool)"/>, into a list that the caller keeps.</summary>
    public void GetBelow<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (IsDestroyed || (!includeInactive && !_active)) return;
        if (Transform is T transform) found.Add(transform);
        foreach (var component in _components)
            if (component is T match && !component.IsDestroyed) found.Add(match);
        foreach (var child in _children) child.GetBelow(found, includeInactive);
    }

    /// <summary>The nearest component of the class here or above.</summary>
    public T? GetAbove<T>(bool includeSelf = true, bool includeInactive = true) where T : class
    {
        for (var candidate = includeSelf ? this : Parent; candidate is not null; candidate = candidate.Parent)
            if ((includeInactive || candidate.ActiveInHierarchy) && candidate.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The object of that exact name, breadth first from this one.</summary>
    public SceneObject? Find(string name)
    {
        var waiting = new Queue<SceneObject>([this]);
        while (waiting.TryDequeue(out var candidate))
        {
            if (candidate.Name == name && !candidate.IsDestroyed) return candidate;
            foreach (var child in candidate._children) waiting.Enqueue(child);
        }
        return null;
    }
}
