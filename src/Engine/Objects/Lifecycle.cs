namespace Farmstead.Engine;

/// <summary>The callbacks that a component has had so far.</summary>
[Flags]
internal enum LifecycleState
{
    None = 0,
    Created = 1,
    Enabled = 2,
    Started = 4,
    Destroyed = 8,
}

/// <summary>
/// Tells components when they are created, enabled, started and destroyed: the one place that decides which callback runs when.
/// </summary>
internal static class Lifecycle
{
    /// <summary>Runs one callback of a component. An exception ends that call alone.</summary>
    public static void Guard<T>(T component, Action<T> call) where T : Component
    {
        try
        {
            call(component);
        }
        catch (Exception exception)
        {
            Failures.Report(component, exception, component);
        }
    }

    /// <summary>Called when a component is new on its object, or was switched on or off.</summary>
    public static void ComponentChanged(Component component)
    {
        Create(component);
        Refresh(component);
    }

    /// <summary>
    /// Called when an object was switched on or off, or its parent or its scene changed: brings the object and everything below
    /// it up to date.
    /// </summary>
    public static void ActivityChanged(SceneObject changed)
    {
        var components = TakeList();
        Spread(changed, changed.Parent?.ActiveInHierarchy ?? changed.Scene is not null, components);
        Tell(components);
        if (changed.Parent?.Rectangle is { Group: not null } parent) Layout.Mark(parent);
    }

    /// <summary>Called when a scene was put together: its objects hear of it as if they had been made in one call.</summary>
    public static void SceneLoaded(Scene scene)
    {
        var components = TakeList();
        foreach (var root in scene.Roots.ToArray()) Spread(root, parentIsActive: true, components);
        Tell(components);
    }

    public static void SizeChanged(SceneObject resized)
    {
        if (!resized.ActiveInHierarchy) return;
        var components = resized.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i].IsRunning) Guard(components[i], static c => c.OnSizeChanged());
    }

    public static void Destroy(EngineObject doomed)
    {
        if (doomed.IsDestroyed) return;
        Mark(doomed);
        // This frame's picture is drawn before its destroyed objects are cleared away.
        DrawOrder.Touch();
        EngineHost.Current.Doomed.Add(doomed);
    }

    public static void DestroyLater(SceneObject doomed, float seconds) =>
        EngineHost.Current.Routines.After(seconds, () => Destroy(doomed));

    public static void DestroyNow(SceneObject doomed)
    {
        if (!doomed.IsDestroyed) Mark(doomed);
        Bury(doomed);
    }

    /// <summary>
    /// Tells an object that was marked as destroyed, and everything below it, that they end, and takes it out of the scene's
    /// tree.
    /// </summary>
    public static void Bury(EngineObject doomed)
    {
        var components = TakeList();
        if (doomed is SceneObject tree) Collect(tree, components);
        else components.Add((Component)doomed);

        foreach (var component in components) Disable(component);
        foreach (var component in components) End(component);
        GiveBack(components);

        if (doomed is SceneObject root) root.RemoveFromParent();
        else ((Component)doomed).Object.Detach((Component)doomed);
    }

    private static void Tell(List<Component> components)
    {
        foreach (var component in components) Create(component);
        foreach (var component in components) Refresh(component);
        GiveBack(components);
    }

    /// <summary>
    /// An empty list of components, used again since pooled objects come and go all the time. There are several lists, since a
    /// callback may switch other objects.
    /// </summary>
    private static List<Component> TakeList() => EngineHost.Current.SpareLists.TryPop(out var list) ? list : [];

    private static void GiveBack(List<Component> list)
    {
        list.Clear();
        EngineHost.Current.SpareLists.Push(list);
    }

    private static void Spread(SceneObject changed, bool parentIsActive, List<Component> changedComponents)
    {
        var active = parentIsActive && changed.Active;
        if (changed.ActiveInHierarchy == active) return;
        changed.ActiveInHierarchy = active;
        changedComponents.AddRange(changed.Components);
        var children = changed.Children;
        for (var i = 0; i < children.Count; i++) Spread(children[i], active, changedComponents);
        if (!active) EngineHost.Current.Routines.StopAll(changed);
    }

    private static void Create(Component component)
    {
        if ((component.State & LifecycleState.Created) != 0 || component.IsDestroyed || !component.Object.ActiveInHierarchy)
            return;
        component.State |= LifecycleState.Created;
        Guard(component, static c => c.OnCreated());
    }

    private static void Refresh(Component component)
    {
        if ((component.State & LifecycleState.Created) == 0) return;
        if (!component.IsRunning)
        {
            Disable(component);
            return;
        }
        if ((component.State & LifecycleState.Enabled) != 0) return;
        component.State |= LifecycleState.Enabled;
        EngineHost.Current.Frame.Add(component);
        Guard(component, static c => c.OnEnabled());
    }

    private static void Disable(Component component)
    {
        if ((component.State & LifecycleState.Enabled) == 0) return;
        component.State &= ~LifecycleState.Enabled;
        EngineHost.Current.Frame.Remove(component);
        Guard(component, static c => c.OnDisabled());
    }

    private static void End(Component component)
    {
        EngineHost.Current.Routines.StopAll(component);
        if ((component.State & LifecycleState.Created) == 0 || (component.State & LifecycleState.Destroyed) != 0) return;
        component.State |= LifecycleState.Destroyed;
        Guard(component, static c => c.OnDestroyed());
    }

    /// <summary>Marks an object as destroyed: from now on it and everything below it read as missing.</summary>
    private static void Mark(EngineObject doomed)
    {
        doomed.IsDestroyed = true;
        if (doomed is not SceneObject tree) return;
        tree.Transform.IsDestroyed = true;
        foreach (var component in tree.Components) component.IsDestroyed = true;
        foreach (var child in tree.Children) Mark(child);
    }

    private static void Collect(SceneObject from, List<Component> components)
    {
        components.AddRange(from.Components);
        foreach (var child in from.Children) Collect(child, components);
    }
}
