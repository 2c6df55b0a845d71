namespace Farmstead.Engine;

/// <summary>A thing in a scene or a template: a name, a place in the tree, and components.</summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<SceneObject> _children = [];
    private readonly List<Component> _components = [];
    private bool _active = true;

    /// <summary>Makes an empty object: below <paramref name="parent"/>, else as a root of the active scene.</summary>
    public SceneObject(string name, SceneObject? parent = null)
        : this(name, parent is null ? EngineHost.Current.Scenes.Active : parent.Scene, parent?.Rectangle is not null)
    {
        if (parent is not null) SetParent(parent, keepWorldPose: false);
        else Scene?.AddRoot(this);
        Lifecycle.ActivityChanged(this);
    }

    /// <summary>
    /// Makes an object with nothing but its transform; whoever calls this puts it into its place in the tree.
    /// </summary>
    internal SceneObject(string name, Scene? scene, bool onCanvas)
    {
        Name = name;
        Scene = scene;
        Transform = onCanvas ? new Rectangle() : new Transform();
        Transform.Object = this;
    }

    /// <summary>The scene in which the object stands; none for templates.</summary>
    public Scene? Scene { get; internal set; }

    public Transform Transform { get; }

    /// <summary>The transform of an object that lies on a canvas; else none.</summary>
    public Rectangle? Rectangle => Transform as Rectangle;

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;

    public IReadOnlyList<Component> Components => _components;

    /// <summary>The object's layer, by which taps and cameras select.</summary>
    public int Layer { get; set; }

    /// <summary>
    /// Whether the object itself is switched on. See <see cref="ActiveInHierarchy"/> for that with all its parents.
    /// </summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value) return;
            _active = value;
            Lifecycle.ActivityChanged(this);
        }
    }

    /// <summary>Whether the object is in a scene, and active together with all parents.</summary>
    public bool ActiveInHierarchy { get; internal set; }

    /// <summary>How many routines run on the object: most deactivations need not look for any.</summary>
    internal int RoutineCount { get; set; }

    /// <summary>Whether the object is a template or lies in one: it then runs no callback.</summary>
    public bool IsTemplate => Scene is null;

    public SceneObject Root => Parent?.Root ?? this;

    /// <summary>The object's name with those of all parents, from the root down, for logs.</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    public int SiblingIndex
    {
        get => Parent is not null ? Parent._children.IndexOf(this) : Scene?.RootIndex(this) ?? 0;
        set => MoveTo(value);
    }

    /// <summary>Without a parent it becomes a root. Its pose in the world, or its local values, stay.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPose = true)
    {
        if (parent == Parent) return;
        if (parent is not null && (parent == this || parent.IsBelow(this)))
            throw new InvalidOperationException($"{Path} cannot hang below itself ({parent.Path}).");

        var pose = keepWorldPose ? Transform.WorldPose : default;
        var old = Parent;
        if (old is not null) old._children.Remove(this);
        else Scene?.RemoveRoot(this);

        Parent = parent;
        if (parent is not null) parent._children.Add(this);
        SetScene(parent is null ? EngineHost.Current.Scenes.Active : parent.Scene);
        if (parent is null) Scene?.AddRoot(this);

        Transform.ParentChanged();
        if (keepWorldPose) Transform.WorldPose = pose;
        Lifecycle.ActivityChanged(this);
        old?.TellChildrenChanged();
        parent?.TellChildrenChanged();
    }

    public void MoveToFront() => MoveTo(int.MaxValue);

    public bool IsBelow(SceneObject ancestor)
    {
        for (var above = Parent; above is not null; above = above.Parent)
            if (above == ancestor) return true;
        return false;
    }

    /// <summary>The new component gets its first callbacks before this returns, if the object is active.</summary>
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    /// <summary>
    /// Copies this object with everything below it, under <paramref name="parent"/> with its local values kept.
    /// </summary>
    public SceneObject Instantiate(SceneObject? parent = null) => Copier.Copy(this, parent, null);

    /// <summary>Puts the copy at a place in the world.</summary>
    public SceneObject Instantiate(Vector3 position, Quaternion rotation, SceneObject? parent = null) =>
        Copier.Copy(this, parent, (position, rotation));

    /// <summary>Destroys the object and everything below it at the end of the frame; it reads as missing at once.</summary>
    public void Destroy() => Lifecycle.Destroy(this);

    /// <summary>Destroys the object after so many seconds of game time.</summary>
    public void Destroy(float seconds) => Lifecycle.DestroyLater(this, seconds);

    public void DestroyNow() => Lifecycle.DestroyNow(this);

    /// <summary>Only for a root: it stays, with everything below it, through all scene loads.</summary>
    public void KeepThroughScenes() => EngineHost.Current.Scenes.Keep(this);

    /// <summary>The first component of a class, a derived one or an interface; the transform counts too.</summary>
    public T? Get<T>() where T : class => Get(typeof(T)) as T;

    public object? Get(Type type)
    {
        if (type.IsInstanceOfType(Transform)) return Transform;
        foreach (var component in _components)
            if (type.IsInstanceOfType(component) && !component.IsDestroyed) return component;
        return null;
    }

    /// <summary>All components of a class here and below: the object itself first, then depth first in sibling order.</summary>
    public List<T> GetBelow<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        GetBelow(found, includeInactive);
        return found;
    }

    /// <summary>Finds components as <see cref="GetBelow{T}(bool)"/> does, into a list that the caller keeps.</summary>
    public void GetBelow<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (IsDestroyed || (!includeInactive && !_active)) return;
        if (Transform is T transform) found.Add(transform);
        foreach (var component in _components)
            if (component is T match && !component.IsDestroyed) found.Add(match);
        foreach (var child in _children) child.GetBelow(found, includeInactive);
    }

    /// <summary>The first component of a class here or below, which costs no list.</summary>
    public T? GetFirstBelow<T>(bool includeInactive = false) where T : class
    {
        if (IsDestroyed || (!includeInactive && !_active)) return null;
        if (Transform is T transform) return transform;
        foreach (var component in _components)
            if (component is T match && !component.IsDestroyed) return match;
        foreach (var child in _children)
            if (child.GetFirstBelow<T>(includeInactive) is { } found) return found;
        return null;
    }

    /// <summary>The nearest component of a class here or above.</summary>
    public T? GetAbove<T>(bool includeSelf = true, bool includeInactive = true) where T : class
    {
        for (var candidate = includeSelf ? this : Parent; candidate is not null; candidate = candidate.Parent)
            if ((includeInactive || candidate.ActiveInHierarchy) && candidate.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The object of that exact name here or below, breadth first.</summary>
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

    /// <summary>Takes a component that was just made and belongs to no object yet.</summary>
    internal Component Add(Component component)
    {
        Attach(component);
        Lifecycle.ComponentChanged(component);
        return component;
    }

    /// <summary>Adds a component and calls nothing: for trees that are still being put together.</summary>
    internal void Attach(Component component)
    {
        component.Object = this;
        _components.Add(component);
    }

    /// <summary>Switches the object and calls nothing: for trees that are still being put together.</summary>
    internal void SetActiveSilently(bool active) => _active = active;

    internal void Detach(Component component) => _components.Remove(component);

    /// <summary>Puts an object below this one, and tells no component of it.</summary>
    internal void AttachChild(SceneObject child)
    {
        child.Parent = this;
        _children.Add(child);
    }

    internal void RemoveFromParent()
    {
        if (Parent is { } parent)
        {
            parent._children.Remove(this);
            parent.TellChildrenChanged();
        }
        else Scene?.RemoveRoot(this);
        Parent = null;
    }

    private void MoveTo(int index)
    {
        if (Parent is null)
        {
            Scene?.MoveRoot(this, index);
            return;
        }
        var siblings = Parent._children;
        siblings.Remove(this);
        siblings.Insert(Math.Clamp(index, 0, siblings.Count), this);
        Parent.TellChildrenChanged();
    }

    internal void SetScene(Scene? scene)
    {
        if (Scene == scene) return;
        Scene = scene;
        foreach (var child in _children) child.SetScene(scene);
    }

    internal void TellChildrenChanged()
    {
        if (!ActiveInHierarchy) return;
        DrawOrder.Touch();
        for (var i = 0; i < _components.Count; i++)
            if (_components[i].IsRunning) Lifecycle.Guard(_components[i], static c => c.OnChildrenChanged());
    }
}

/// <summary>Copies an object by one of its components, and gives the same component of the copy.</summary>
public static class InstantiateExtensions
{
    public static T Instantiate<T>(this T template, SceneObject? parent = null) where T : Component =>
        (T)template.Object.Instantiate(parent).Get(template.GetType())!;

    public static T Instantiate<T>(
        this T template, Vector3 position, Quaternion rotation, SceneObject? parent = null) where T : Component =>
        (T)template.Object.Instantiate(position, rotation, parent).Get(template.GetType())!;
}
