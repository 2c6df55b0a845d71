using System.Collections;

namespace Farmstead.Engine;

/// <summary>
/// A piece of behaviour on a scene object. Override only the callbacks that are needed: the others cost nothing.
/// </summary>
public abstract class Component : EngineObject
{
    private bool _enabled = true;

    /// <summary>The object that bears this component.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public override string Name
    {
        get => Object.Name;
        set => Object.Name = value;
    }

    /// <summary>The place, turn and size of the object.</summary>
    public Transform Transform => Object.Transform;

    /// <summary>The object's rectangle; only objects on a canvas have one.</summary>
    public Rectangle Rectangle => Object.Rectangle
        ?? throw new InvalidOperationException($"{Object.Path} is not on a canvas and has no rectangle.");

    /// <summary>Whether this component is switched on. Its object and the object's routines go on without it.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            if (Object is not null) Lifecycle.ComponentChanged(this);
        }
    }

    /// <summary>Whether the component is enabled, on an object that is active together with all its parents.</summary>
    public bool IsRunning => _enabled && !IsDestroyed && Object is { ActiveInHierarchy: true };

    internal LifecycleState State { get; set; }

    /// <summary>Takes the component off its object at the end of the frame; it reads as missing at once.</summary>
    public void Destroy() => Lifecycle.Destroy(this);

    /// <summary>Starts a routine on this component's object and runs it up to its first wait.</summary>
    public Routine StartRoutine(IEnumerator steps) => EngineHost.Current.Routines.Start(this, steps);

    /// <summary>Ends all routines that this component started.</summary>
    public void StopRoutines() => EngineHost.Current.Routines.StopAll(this);

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>The object's path and the component's class, for logs.</summary>
    public override string ToString() => Object is null ? GetType().Name : $"{Object.Path} ({GetType().Name})";

    internal void SetEnabledSilently(bool enabled) => _enabled = enabled;

    /// <summary>
    /// Called once on a component, when its object is active for the first time: inside the call that made or activated the
    /// object.
    /// </summary>
    protected internal virtual void OnCreated() { }

    /// <summary>Called on a component when it, its object or a parent is switched on, within the same call.</summary>
    protected internal virtual void OnEnabled() { }

    /// <summary>Called once on a component, at the start of the next frame, before the first update.</summary>
    protected internal virtual void OnStarted() { }

    protected internal virtual void OnUpdate() { }

    /// <summary>Called on a component in each frame, after its tweens, routines and animators.</summary>
    protected internal virtual void OnLateUpdate() { }

    protected internal virtual void OnFixedUpdate() { }

    protected internal virtual void OnDisabled() { }

    protected internal virtual void OnDestroyed() { }

    /// <summary>Called when the component's own rectangle has another size than before.</summary>
    protected internal virtual void OnSizeChanged() { }

    /// <summary>
    /// Called when the game's window became wide or narrow, and a content file gives the component other values for that.
    /// </summary>
    protected internal virtual void OnFormChanged() { }

    /// <summary>Called when a child of the component's object was added, removed or moved among its siblings.</summary>
    protected internal virtual void OnChildrenChanged() { }
}
