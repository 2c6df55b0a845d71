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
        PlaceForms(made, plan);
        foreach (var component in plan.Components) AddComponent(made, component, tree);
        foreach (var child in plan.Children) Make(child, tree, made);
        return made;
    }

    /// <param name="asset">What the file of the template or scene says itself, without the templates that it builds on.</param>
    public void Fill(ObjectPlan plan, ObjectTree tree, Node asset)
    {
        foreach (var component in plan.Components)
            if (tree.Components.TryGetValue(component, out var made)) Fill(made, component.Fields, new Site(tree, plan, Asset: asset));
        foreach (var child in plan.Children) Fill(child, tree, asset);
    }

    private void Fill(Component made, TableNode fields, in Site site)
    {
        values.Fill(made, fields.In(isWide: false).Without(WindowForms.EnabledKey), site);
        if (!fields.HasForms) return;
        var forms = made.Object.Get<WindowForms>()!;
        foreach (var (key, value) in fields.Entries)
            if (value is not FormsNode) continue;
            else if (key.Text == WindowForms.EnabledKey) forms.Add(made, key.Text, made.Enabled, IsOn(value, isWide: true));
            else if (values.TryReadOther(made, key, FormsNode.Pick(value, isWide: true), site, out var narrow, out var wide))
                forms.Add(made, key.Text, narrow, wide);
    }

    private bool IsOn(Node? written, bool isWide) =>
        FormsNode.Pick(written, isWide) is not { } value || !values.TryRead<bool>(value, out var isOn) || isOn;

    private static bool NeedsRectangle(ComponentPlan component) =>
        component.Type.IsDefined(typeof(NeedsRectangleAttribute), inherit: true);

    private void AddComponent(SceneObject owner, ComponentPlan plan, ObjectTree tree)
    {
        if (classes.Make(plan.Type, plan.Fields) is not Component made) return;
        made.SetEnabledSilently(IsOn(plan.Fields.Find(WindowForms.EnabledKey), isWide: false));
        owner.Attach(made);
        tree.Components.Add(plan, made);
    }

    /// <summary>Places an object as it lies in narrow windows, and notes how it lies in wide ones.</summary>
    private void PlaceForms(SceneObject made, ObjectPlan plan)
    {
        ObjectForm? wide = null;
        if (plan.HasForms)
        {
            Place(made, plan, isWide: true);
            wide = ObjectForm.Of(made, plan.Active is FormsNode);
        }
        Place(made, plan, isWide: false);
        if (wide is null && !plan.Components.Exists(static component => component.Fields.HasForms)) return;
        var forms = new WindowForms();
        var narrow = ObjectForm.Of(made, plan.Active is FormsNode);
        forms.Place(narrow, wide ?? narrow);
        made.Attach(forms);
    }

    private void Place(SceneObject made, ObjectPlan plan, bool isWide)
    {
        made.SetActiveSilently(IsOn(plan.Active, isWide));
        if (plan.Layer is { } layer) made.Layer = ReadLayer(layer);
        if (made.Rectangle is { } rectangle) _rectangles.Apply(rectangle, plan.Rect?.In(isWide) ?? TableNode.At(plan.Written));
        if (FormsNode.Pick(plan.At, isWide) is { } at && values.TryRead<Vector3>(at, out var position))
        {
            if (made.Parent?.Rectangle is null) made.Transform.LocalPosition = position;
            else mistakes.Add(at, "On a canvas an object is placed by \"rect\".");
        }
        made.Transform.LocalAngles = new Vector3(0, 0, Read(FormsNode.Pick(plan.Turn, isWide), 0f));
        var scale = FormsNode.Pick(plan.Scale, isWide);
        var factors = scale is NumberNode both ? new Vector2((float)both.Value) : Read(scale, Vector2.One);
        made.Transform.LocalScale = new Vector3(factors, 1);
    }

    private T Read<T>(Node? written, T missing) => written is not null && values.TryRead<T>(written, out var value) ? value : missing;

    private int ReadLayer(Node node)
    {
        if (!values.TryRead<string>(node, out var name)) return Layers.Default;
        var layer = Layers.Find(name);
        if (layer >= 0) return layer;
        mistakes.Add(node, $"There is no layer \"{name}\".{Nearest.Hint(name, Layers.All)}");
        return Layers.Default;
    }
}
