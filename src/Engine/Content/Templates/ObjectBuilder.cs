namespace Farmstead.Engine;

/// <summary>
/// The objects and components that were made for a template or scene, each found by the plan that describes it.
/// </summary>
internal sealed class ObjectTree
{
    public Dictionary<ObjectPlan, SceneObject> Objects { get; } = [];

    public Dictionary<ComponentPlan, Component> Components { get; } = [];
}

/// <summary>
/// Makes the objects that a template plans: first all of them, so that they can refer to each other, then their fields.
/// </summary>
internal sealed class ObjectBuilder(ValueReader values, ClassNames classes, MistakeList mistakes)
{
    private readonly RectangleKeys _rectangles = new(values, mistakes);

    /// <summary>Makes a template's object with everything below it, in no scene yet and with empty components.</summary>
    public SceneObject Make(ObjectPlan plan, ObjectTree tree, SceneObject? parent = null)
    {
        var isOnCanvas = parent?.Rectangle is not null || plan.Rect is not null || plan.Components.Exists(NeedsRectangle);
        var made = new SceneObject(plan.Name, null, isOnCanvas);
        tree.Objects.Add(plan, made);
        parent?.AttachChild(made);
        Place(made, plan);
        foreach (var component in plan.Components) AddComponent(made, component, tree);
        foreach (var child in plan.Children) Make(child, tree, made);
        return made;
    }

    /// <param name="asset">What the file of the template or scene says itself, without the templates that it builds on.</param>
    public void Fill(ObjectPlan plan, ObjectTree tree, Node asset)
    {
        foreach (var component in plan.Components)
            if (tree.Components.TryGetValue(component, out var made))
                values.Fill(made, component.Fields.Without("enabled"), new Site(tree, plan, Asset: asset));
        foreach (var child in plan.Children) Fill(child, tree, asset);
    }

    private static bool NeedsRectangle(ComponentPlan component) =>
        component.Type.IsDefined(typeof(NeedsRectangleAttribute), inherit: true);

    private void AddComponent(SceneObject owner, ComponentPlan plan, ObjectTree tree)
    {
        if (classes.Make(plan.Type, plan.Fields) is not Component made) return;
        if (plan.Fields.Find("enabled") is { } enabled && values.TryRead<bool>(enabled, out var isEnabled))
            made.SetEnabledSilently(isEnabled);
        owner.Attach(made);
        tree.Components.Add(plan, made);
    }

    private void Place(SceneObject made, ObjectPlan plan)
    {
        if (plan.Active is { } active && values.TryRead<bool>(active, out var isActive)) made.SetActiveSilently(isActive);
        if (plan.Layer is { } layer) made.Layer = ReadLayer(layer);
        if (made.Rectangle is { } rectangle) _rectangles.Apply(rectangle, plan.Rect ?? TableNode.At(plan.Written));
        if (plan.At is { } at && values.TryRead<Vector3>(at, out var position))
        {
            if (made.Parent?.Rectangle is null) made.Transform.LocalPosition = position;
            else mistakes.Add(at, "On a canvas an object is placed by \"rect\".");
        }
        if (plan.Turn is { } turn && values.TryRead<float>(turn, out var degrees))
            made.Transform.LocalAngles = new Vector3(0, 0, degrees);
        if (plan.Scale is NumberNode both) made.Transform.LocalScale = new Vector3(new Vector2((float)both.Value), 1);
        else if (plan.Scale is { } scale && values.TryRead<Vector2>(scale, out var factors))
            made.Transform.LocalScale = new Vector3(factors, 1);
    }

    private int ReadLayer(Node node)
    {
        if (!values.TryRead<string>(node, out var name)) return Layers.Default;
        var layer = Layers.Find(name);
        if (layer >= 0) return layer;
        mistakes.Add(node, $"There is no layer \"{name}\".{Nearest.Hint(name, Layers.All)}");
        return Layers.Default;
    }
}
