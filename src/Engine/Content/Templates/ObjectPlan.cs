namespace Farmstead.Engine;

/// <summary>An object as content files describe it, with everything that is built on it put together.</summary>
internal sealed class ObjectPlan(Node written)
{
    /// <summary>The value in a content file that describes the object, for messages about its mistakes.</summary>
    public Node Written { get; set; } = written;

    public string Name { get; set; } = "";

    public ObjectPlan? Parent { get; private set; }

    /// <summary>The names that the object's own template can refer to; kept on the root object of each template.</summary>
    public Scope? Inner { get; set; }

    public List<ComponentPlan> Components { get; } = [];

    public List<ObjectPlan> Children { get; } = [];

    /// <summary>
    /// A part of the game object could not be read from its file, so a name that is not found in it is not reported as a
    /// further mistake.
    /// </summary>
    public bool IsIncomplete { get; set; }

    /// <summary>
    /// The settings ("knobs") that an object template offers to its users: each key with the place that it stands for, or none
    /// where that place was a mistake.
    /// </summary>
    public Dictionary<string, TextNode?> Knobs { get; private init; } = new(StringComparer.OrdinalIgnoreCase);

    public Node? Active { get; set; }

    public Node? Layer { get; set; }

    public Node? At { get; set; }

    public Node? Turn { get; set; }

    public Node? Scale { get; set; }

    /// <summary>
    /// How the object lies on a canvas; an empty table fills its parent. None leaves open whether the object is on a canvas.
    /// </summary>
    public TableNode? Rect { get; set; }

    /// <summary>Whether the object itself lies otherwise in wide windows.</summary>
    public bool HasForms => Active is FormsNode || At is FormsNode || Turn is FormsNode || Scale is FormsNode || Rect?.HasForms == true;

    /// <summary>The names by which templates can refer to the object, each with the scope in which it is known.</summary>
    private List<(Scope Scope, string Name)> Names { get; } = [];

    public void AddChild(ObjectPlan child)
    {
        child.Parent = this;
        Children.Add(child);
    }

    public void AddName(Scope scope, string name)
    {
        Names.Add((scope, name));
        scope.Add(name, new Named(this, null));
    }

    public bool Has(string name) => Names.Exists(n => n.Name == name);

    /// <summary>
    /// A copy of the object's whole tree, whose templates have names of their own. The root's names can be handed on to
    /// <paramref name="scope"/>, which then sees everything that the copied template saw.
    /// </summary>
    public ObjectPlan Copy(Scope? scope)
    {
        var scopes = new Dictionary<Scope, Scope>();
        if (scope is not null && Inner is not null)
        {
            scopes.Add(Inner, scope);
            scope.Writers.AddRange(Inner.Writers);
            scope.IsIncomplete |= Inner.IsIncomplete;
        }
        return Copy(scopes);
    }

    private ObjectPlan Copy(Dictionary<Scope, Scope> scopes)
    {
        var copy = new ObjectPlan(Written)
        {
            Name = Name, IsIncomplete = IsIncomplete, Knobs = new(Knobs, StringComparer.OrdinalIgnoreCase),
            Active = Active, Layer = Layer, At = At, Turn = Turn, Scale = Scale, Rect = Rect,
        };
        if (Inner is not null) copy.Inner = CopyOf(Inner);
        foreach (var (scope, name) in Names) copy.AddName(CopyOf(scope), name);
        foreach (var component in Components)
            copy.Components.Add(component.Copy(copy, component.Scope is { } scope ? CopyOf(scope) : null));
        foreach (var child in Children) copy.AddChild(child.Copy(scopes));
        return copy;

        Scope CopyOf(Scope scope)
        {
            if (!scopes.TryGetValue(scope, out var twin)) scopes.Add(scope, twin = scope.CopyEmpty());
            return twin;
        }
    }
}

/// <summary>A component as content files describe it.</summary>
internal sealed class ComponentPlan(Type type, TableNode fields)
{
    public Type Type { get; set; } = type;

    /// <summary>
    /// The fields of a component as a content file writes them; the place of their table in the file is that of the component.
    /// </summary>
    public TableNode Fields { get; set; } = fields;

    /// <summary>The name that tells a component from others of its class.</summary>
    public string? As { get; private set; }

    /// <summary>The names of objects that the component's own values in the content file can refer to.</summary>
    public Scope? Scope { get; private set; }

    public void SetName(ObjectPlan owner, Scope scope, string name)
    {
        (As, Scope) = (name, scope);
        scope.Add(name, new Named(owner, this));
    }

    public ComponentPlan Copy(ObjectPlan owner, Scope? scope)
    {
        var copy = new ComponentPlan(Type, Fields);
        if (scope is not null) copy.SetName(owner, scope, As!);
        return copy;
    }
}
