namespace Farmstead.Engine;

/// <summary>What a component has been told so far.</summary>
[Flags]
internal enum LifecycleState
{
    None = 0,
    Created = 1,
    Enabled = 2,
    Started = 4,
    DestroyedTold = 8,
}

/// <summary>Tells components about their life: the one place that decides which callback runs when.</summary>
internal static class Lifecycle
{
    /// <summary>Runs one callback. An exception ends that call alone.</summary>
    public static void Guard<T>(T component, Action<T> call) where T : Component
    {
        try
        {
            call(component);
        }
        catch (Exception exception)
        {
            Log.Error(exception, $"{component.Object.Path} ({component.GetType().Name})");
        }
    }

    public static void ComponentAdded(Component component)
    {
        Create(component);
        Refresh(component);
    }

    public static void EnabledChanged(Component component)
    {
        Create(component);
        Refresh(component);
    }

    /// <summary>The object's own flag, its parent or its scene changed: brings it and everything below it up to date.</summary>
    public static void ActivityChanged(SceneObject changed)
    {
        var components = new List<Component>();
        Spread(changed, changed.Parent?.ActiveInHierarchy ?? changed.Scene is not null, components);
        foreach (var component in components) Create(component);
        foreach (var component in components) Refresh(component);
    }

    public static void SizeChanged(SceneObject resized)
    {
        if (!resized.ActiveInHierarchy) return;
        var components = resized.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i].IsRunning) Guard(components[i], static c => c.OnSizeChanged());
    }

    public static void Destroy(SceneObject doomed)
    {
        if (doomed.IsDestroyed) return;
        Mark(doomed);
        EngineHost.Current.Doomed.Add(doomed);
    }

    public static void DestroyLater(SceneObject doomed, float seconds) =>
        EngineHost.Current.Routines.After(seconds, () => { if (doomed.Exists()) Destroy(doomed); });

    public static void DestroyNow(SceneObject doomed)
    {
        Mark(doomed);
        Bury(doomed);
    }

    /// <summary>Tells everything below the object, and the object, that it ends, and takes it out of the tree.</summary>
    public static void Bury(SceneObject doomed)
    {
        var components = new List<Component>();
        Collect(doomed, components);
        foreach (var component in components) Disable(component);
        foreach (var component in components)
        {
            if (!component.State.HasFlag(LifecycleState.Created) || component.State.HasFlag(LifecycleState.DestroyedTold)) continue;
            component.State |= LifecycleState.DestroyedTold;
            Guard(component, static c => c.OnDestroyed());
        }
        EngineHost.Current.Routines.StopBelow(doomed);
        doomed.RemoveFromParent();
    }

    private static void Spread(SceneObject changed, bool parentIsActive, List<Component> changedComponents)
    {
        var active = parentIsActive && changed.Active;
        if (changed.ActiveInHierarchy == active) return;
        changed.ActiveInHierarchy = active;
        changedComponents.AddRange(changed.Components);
        foreach (var child in changed.Children) Spread(child, active, changedComponents);
        if (!active) EngineHost.Current.Routines.StopOn(changed);
    }

    private static void Create(Component component)
    {
        if (component.State.HasFlag(LifecycleState.Created) || component.IsDestroyed || !component.Object.ActiveInHierarchy) return;
        component.State |= LifecycleState.Created;
        Guard(component, static c => c.OnCreated());
    }

    private static void Refresh(Component component)
    {
        if (!component.State.HasFlag(LifecycleState.Created)) return;
        if (!component.IsRunning)
        {
            Disable(component);
            return;
        }
        if (component.State.HasFlag(LifecycleState.Enabled)) return;
        component.State |= LifecycleState.Enabled;
        EngineHost.Current.Frame.Add(component);
        Guard(component, static c => c.OnEnabled());
    }

    private static void Disable(Component component)
    {
        if (!component.State.HasFlag(LifecycleState.Enabled)) return;
        component.State &= ~LifecycleState.Enabled;
        EngineHost.Current.Frame.Remove(component);
        Guard(component, static c => c.OnDisabled());
    }

    private static void Mark(SceneObject doomed)
    {
        doomed.IsDestroyed = true;
        doomed.Transform.IsDestroyed = true;
        foreach (var component in doomed.Components) component.IsDestroyed = true;
        foreach (var child in doomed.Children) Mark(child);
    }

    private static void Collect(SceneObject from, List<Component> components)
    {
        components.AddRange(from.Components);
        foreach (var child in from.Children) Collect(child, components);
    }
}
