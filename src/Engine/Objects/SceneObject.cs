namespace Farmstead.Engine;

/// <summary>A thing in a scene or a template: a name, a place in the tree, and components.</summary>
public sealed partial class SceneObject : EngineObject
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

    /// <summary>Makes the bare object; whoever calls this puts it into its place.</summary>
    internal SceneObject(string name, Scene? scene, bool onCanvas)
    {
        Name = name;
        Scene = scene;
        Transform = onCanvas ? new Rectangle() : new Transform();
        Transform.Object = this;
    }

    /// <summary>The scene that the object lies in; templates lie in none.</summary>
    public Scene? Scene { get; internal set; }

    public Transform Transform { get; }

    /// <summary>The transform as rectangle, on a canvas; else none.</summary>
    public Rectangle? Rectangle => Transform as Rectangle;

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;

    public IReadOnlyList<Component> Components => _components;

    /// <summary>The object's layer, which taps and cameras select by.</summary>
    public int Layer { get; set; }

    /// <summary>The object's own flag. See <see cref="ActiveInHierarchy"/> for the whole chain.</summary>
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

    /// <summary>In a scene, and active together with all parents.</summary>
    public bool ActiveInHierarchy { get; internal set; }

    /// <summary>How many routines run on this object, so that most deactivations need not look for any.</summary>
    internal int RoutineCount { get; set; }

    /// <summary>True for a template and everything in it: it runs no callback.</summary>
    public bool IsTemplate => Scene is null;

    public SceneObject Root => Parent?.Root ?? this;

    /// <summary>Names from the root down, for logs.</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    public int SiblingIndex
    {
        get => Parent is not null ? Parent._children.IndexOf(this) : Scene?.RootIndex(this) ?? 0;
        set => MoveTo(value);
    }

    /// <summary>Hangs the object below another one, or makes it a root. Its pose in the world, or its local values, stay.</summary>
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

    /// <summary>Adds a component of the class. It gets its first callbacks before this returns, if the object is active.</summary>
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    /// <summary>Adds a component that was just made and belongs to no object yet.</summary>
    internal Component Add(Component component)
    {
        Attach(component);
        Lifecycle.ComponentChanged(component);
        return component;
    }

    /// <summary>Adds without any callback: for trees that are still being put together.</summary>
    internal void Attach(Component component)
    {
        component.Object = this;
        _components.Add(component);
    }

    /// <summary>Sets the own flag of a tree that is still being put together.</summary>
    internal void SetActiveSilently(bool active) => _active = active;

    internal void Detach(Component component) => _components.Remove(component);

    /// <summary>Hangs a bare child below a bare parent, without any callback.</summary>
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
