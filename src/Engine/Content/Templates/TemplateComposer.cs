namespace Farmstead.Engine;

/// <summary>
/// Puts objects together from what files say: copies of other templates, keys that replace, components and children that are
/// added, knobs, and "set", which comes last.
/// </summary>
internal sealed class TemplateComposer(ContentFiles files, ClassNames classes, MistakeList mistakes)
{
    private readonly Dictionary<string, ObjectPlan> _templates = [];

    /// <summary>By the name of each template, the others that were built on it.</summary>
    private readonly Dictionary<string, HashSet<string>> _builtOn = [];

    private readonly BaseChain _chain = new(mistakes);
    private readonly Exchange _exchange = new(files, mistakes);
    private readonly FieldEditor _fields = new(mistakes);

    /// <summary>Whether what is written now only holds in wide windows.</summary>
    private bool _isWide;

    /// <summary>A template's plan, put together once; none when there is no such template.</summary>
    public ObjectPlan? Find(string asset)
    {
        if (_templates.TryGetValue(asset, out var known)) return known;
        if (files.Find(asset) is not TableNode written || !IsTemplate(written)) return null;
        _chain.Begin(asset);
        // Whoever asks first may need it only in wide windows; others have it in all.
        var isWide = _isWide;
        _isWide = false;
        var scope = new Scope([written.Source]);
        var plan = Start(written, scope);
        plan.Inner = scope;
        plan.Written = written;
        scope.IsIncomplete |= plan.IsIncomplete;
        plan.Name = written.Source.Name;
        Write(plan, written, scope);
        if (written.Find(ObjectKeys.Knobs) is { } knobs) AddKnobs(plan, knobs);
        _isWide = isWide;
        _chain.End();
        return _templates[asset] = plan;
    }

    /// <summary>
    /// Lets go of a plan that is ready, and of those templates that only it is built on. Those that several are built on are
    /// needed again.
    /// </summary>
    public void Forget(string asset)
    {
        // If a content template builds on itself, the loop meets it again, finds its plan already removed, and ends.
        for (string? next = asset; next is not null && !IsShared(next) && _templates.Remove(next);)
            next = files.Find(next) is TableNode written && written.Find(ObjectKeys.Use) is TextNode use ? use.AssetPath : null;
    }

    public void ForgetAll() => _templates.Clear();

    private bool IsShared(string asset) => _builtOn.TryGetValue(asset, out var others) && others.Count > 1;

    /// <summary>
    /// Whether a file describes an object of a scene and no config. A file that varies another one is of the same kind as that.
    /// </summary>
    public bool IsTemplate(TableNode written)
    {
        // No real chain of templates is that long, but one that goes in a circle has no end.
        for (var i = 0; i < 100; i++)
        {
            if (written.Find("class") is not null) return false;
            var next = written.Find(ObjectKeys.Use) is TextNode use ? files.Find(use.AssetPath) : null;
            if (next is not TableNode table) return next is null;
            written = table;
        }
        return true;
    }

    /// <summary>The plans for a scene, below a root that is never made itself.</summary>
    public ObjectPlan ComposeScene(ListNode written)
    {
        var scope = new Scope([written.Source]);
        var all = new ObjectPlan(written) { Inner = scope };
        foreach (var item in written.Items) AddChild(all, item, scope);
        return all;
    }

    /// <summary>What an object starts as, before its own keys are applied: a bare object, or a copy of a template.</summary>
    /// <param name="variant">The names of a template that is a variant of the copied one, and therefore sees its names.</param>
    private ObjectPlan Start(TableNode written, Scope? variant)
    {
        if (written.Find(ObjectKeys.Use) is not { } use) return new ObjectPlan(written);
        if (CopyBase(use, variant) is not { } copy)
            return new ObjectPlan(written) { IsIncomplete = true, Inner = new Scope([]) { IsIncomplete = true } };
        if (written.Find(ObjectKeys.Instead) is { } instead) _exchange.Apply(copy, instead);
        return copy;
    }

    private ObjectPlan? CopyBase(Node use, Scope? variant)
    {
        if (_chain.FindBase(use, "a template such as \"@Widgets/Label\"") is not { } path) return null;
        if (Find(path) is { } found)
        {
            if (!_builtOn.TryGetValue(path, out var others)) _builtOn[path] = others = [];
            others.Add(_chain.Current);
            return found.Copy(variant);
        }
        if (files.Find(path) is not null || files.Pictures.Contains(path)) mistakes.Add(use, $"{path} is no template.");
        else if (files.Lacks(path)) mistakes.Add(use, $"There is no template {path}.{Nearest.Hint(path, files.FindAll())}");
        return null;
    }

    private void AddChild(ObjectPlan parent, Node item, Scope scope)
    {
        if (item is not TableNode written)
        {
            mistakes.Add(item, $"Expected an object such as {{ \"name\": \"icon\" }}, not {item.Kind}.");
            return;
        }
        var child = Start(written, null);
        child.Written = written;
        if (written.Find(ObjectKeys.Name) is TextNode name) child.Name = CheckName(name);
        else if (child.Name.Length == 0) child.Name = "object";
        parent.AddChild(child);
        child.AddName(scope, child.Name);
        var isWide = _isWide;
        _isWide = false;
        Write(child, written, scope);
        _isWide = isWide;
        if (isWide) child.Active = OnlyWide(child.Active, written);
        if (written.Find(ObjectKeys.Knobs) is { } knobs) mistakes.Add(knobs, "Only the root of a template has knobs.");
    }

    /// <summary>What makes an object or component count in wide windows alone; there it is on unless it says otherwise.</summary>
    private static FormsNode OnlyWide(Node? isOn, Node written) =>
        new(Flag(false, written), FormsNode.Pick(isOn, true) ?? Flag(true, written), written);

    private static FlagNode Flag(bool value, Node place) => new(value, place.Source, place.Line, place.Column);

    /// <summary>A name must be told from classes and from the steps of a path.</summary>
    private string CheckName(TextNode name)
    {
        if (name.Text.Length == 0 || !char.IsLower(name.Text[0]) || name.Text.AsSpan().ContainsAny("/.[]"))
            mistakes.Add(name, $"The name \"{name.Text}\" should begin with a small letter and have no / . [ ] in it.");
        return name.Text;
    }

    /// <summary>Applies the keys of a file to an object that is already described by a plan.</summary>
    private void Write(ObjectPlan plan, TableNode written, Scope scope)
    {
        foreach (var (key, value) in written.Entries)
        {
            if (key.Text.Equals(ObjectKeys.With, StringComparison.OrdinalIgnoreCase))
                foreach (var item in ItemsOf(value)) AddComponent(plan, item, scope);
            else if (key.Text.Equals(ObjectKeys.Children, StringComparison.OrdinalIgnoreCase))
                foreach (var item in ItemsOf(value)) AddChild(plan, item, scope);
            else ObjectKeys.TrySet(plan, key.Text, value, _isWide, mistakes);
        }
        foreach (var (key, value) in written.Entries)
        {
            if (ObjectKeys.All.Contains(key.Text, StringComparer.OrdinalIgnoreCase)) continue;
            if (plan.Knobs.TryGetValue(key.Text, out var place)) Set(plan, place, "", key, value, scope);
            else ReportKey(plan, key.Text, key);
        }
        if (written.Find(ObjectKeys.Set) is TableNode places)
            foreach (var (key, value) in places.Entries) Set(plan, key, "", key, value, scope);
        else if (written.Find(ObjectKeys.Set) is { } set)
            mistakes.Add(set, $"Expected an object with places as keys, not {set.Kind}.");
        if (written.Find(ObjectKeys.Wide) is { } wide) WriteWide(plan, wide, scope);
    }

    /// <summary>Applies those keys that only hold in wide windows, after all others of the same object.</summary>
    private void WriteWide(ObjectPlan plan, Node wide, Scope scope)
    {
        if (wide is not TableNode keys)
        {
            mistakes.Add(wide, $"Expected the keys that differ in wide windows, not {wide.Kind}.");
            return;
        }
        foreach (var (key, _) in keys.Entries)
            if (_isWide || ObjectKeys.SameInAllForms.Contains(key.Text, StringComparer.OrdinalIgnoreCase))
                mistakes.Add(key, $"\"{key.Text}\" is the same in all windows, and cannot stand in \"{ObjectKeys.Wide}\".");
        var isInside = _isWide;
        _isWide = true;
        Write(plan, keys.Without([.. ObjectKeys.SameInAllForms]), scope);
        _isWide = isInside;
    }

    private void ReportKey(ObjectPlan plan, string name, Node at)
    {
        if (plan.IsIncomplete) return;
        mistakes.Add(at, $"{plan.Name} has no key \"{name}\".{Nearest.Hint(name, plan.Knobs.Keys.Concat(ObjectKeys.All))}");
    }

    private IReadOnlyList<Node> ItemsOf(Node value)
    {
        if (value is ListNode list) return list.Items;
        mistakes.Add(value, $"Expected a list, not {value.Kind}.");
        return [];
    }

    private void AddComponent(ObjectPlan plan, Node written, Scope scope)
    {
        var table = written as TableNode;
        if ((table is null ? written : table.Find("class")) is not TextNode name)
        {
            mistakes.Add(written, "Expected a class name or an object with a \"class\".");
            return;
        }
        if (classes.FindToMake(name, typeof(Component)) is not { } type)
        {
            plan.IsIncomplete = scope.IsIncomplete = true;
            return;
        }
        var fields = (table ?? TableNode.At(written)).Without("class", "as");
        if (_isWide)
            fields = fields.With(new TextNode("enabled", written.Source, written.Line, written.Column), OnlyWide(fields.Find("enabled"), written));
        var component = new ComponentPlan(type, fields);
        plan.Components.Add(component);
        if (table?.Find("as") is TextNode alias) component.SetName(plan, scope, CheckName(alias));
        else if (table?.Find("as") is { } wrong) mistakes.Add(wrong, $"Expected a name, not {wrong.Kind}.");
    }

    /// <summary>Adds the knobs for those who use the template. Each stands for an existing place inside of it.</summary>
    private void AddKnobs(ObjectPlan plan, Node written)
    {
        if (written is not TableNode knobs)
        {
            mistakes.Add(written, $"Expected an object with a place for each key, not {written.Kind}.");
            return;
        }
        foreach (var (key, value) in knobs.Entries)
        {
            if (ObjectKeys.All.Contains(key.Text, StringComparer.OrdinalIgnoreCase))
                mistakes.Add(key, $"Every object has the key \"{key.Text}\": the knob needs another name.");
            else if (value is not TextNode place)
                mistakes.Add(value, $"Expected a place such as \"label/Text.color\", not {value.Kind}.");
            // A template's setting that stands for another setting takes over its place, so that no setting can stand for
            // itself.
            else if (plan.Knobs.TryGetValue(place.Text, out var other)) plan.Knobs[key.Text] = other;
            else plan.Knobs[key.Text] = LeadsSomewhere(plan, place) ? place : null;
        }
    }

    private bool LeadsSomewhere(ObjectPlan plan, TextNode place)
    {
        if (Find(plan, place.Text, place) is not var (target, steps)) return false;
        if (target.Component is not { } component || steps is [] or [{ Text: "class" or "enabled" }, ..]) return true;
        var type = AuthoredType.Of(component.Type);
        if (type.Rest is not null || type.Find(steps[0].Text) is not null) return true;
        mistakes.Add(place, type.Lacks(steps[0].Text));
        return false;
    }

    /// <summary>
    /// Writes a value to a place such as "label/Text" below an object. The names in it are those that the object's template sees.
    /// </summary>
    /// <param name="place">None for that of a broken knob: then nothing happens.</param>
    /// <param name="rest">Further steps from that place on.</param>
    private void Set(ObjectPlan plan, TextNode? place, string rest, TextNode key, Node value, Scope scope)
    {
        if (place is null || Find(plan, place.Text + rest, key) is not var (target, steps)) return;
        if (target.Component is { } component) SetField(component, steps, key, value);
        else if (steps.Length > 0) SetKey(target.Object, steps, key, value, scope);
        else if (value is not TableNode keys)
            mistakes.Add(value, $"Expected the keys of {target.Object.Name}, not {value.Kind}.");
        else if ((keys.Find(ObjectKeys.Use) ?? keys.Find(ObjectKeys.Knobs)) is { } late)
            mistakes.Add(late, $"{target.Object.Name} stands already: only its own file can say this.");
        else Write(target.Object, keys, scope);
    }

    /// <summary>
    /// Finds the object or component to which a place such as "label/Text.color" leads, and the steps into its fields.
    /// </summary>
    private (Named Target, PlaceStep[] Steps)? Find(ObjectPlan plan, string text, TextNode at)
    {
        if (Place.Parse(text) is not { Owner.Length: > 0 } place)
        {
            mistakes.Add(at, $"\"{text}\" is no place; places look like \"label/Text.color\".");
            return null;
        }
        PlaceStep[] steps = [.. place.Steps];
        var scope = plan.Inner ?? Scope.Of(plan, at.Source)!;
        if (!char.IsUpper(text[0]) && scope.FindNearest(place.Owner.Split('/')[0], plan).Count == 0)
        {
            // In a template, a path that begins with a key or setting of the object itself needs no object's name before it.
            if (ObjectKeys.All.Contains(place.Owner))
                return (new Named(plan, null), [new PlaceStep(place.Owner, false), .. steps]);
            if (plan.Knobs.TryGetValue(place.Owner, out var knob))
                return knob is null ? null : Find(plan, knob.Text + string.Concat<PlaceStep>(steps), at);
        }
        return new NameSearch(scope, mistakes).Find(plan, place.Owner, at) is { } found ? (found, steps) : null;
    }

    private void SetKey(ObjectPlan plan, PlaceStep[] steps, TextNode key, Node value, Scope scope)
    {
        var name = steps[0].Text.ToLowerInvariant();
        if (plan.Knobs.TryGetValue(name, out var knob))
        {
            Set(plan, knob, string.Concat(steps.Skip(1)), key, value, scope);
            return;
        }
        if (steps.Length == 2 && name == ObjectKeys.Rect)
            value = TableNode.At(key).With(new TextNode(steps[1].Text, key.Source, key.Line, key.Column), value);
        else if (steps.Length > 1)
        {
            mistakes.Add(key, $"\"{name}\" is set as a whole.");
            return;
        }
        if (name is ObjectKeys.With or ObjectKeys.Children)
            mistakes.Add(key, $"\"{name}\" is only added to: write the object's place alone, and \"{name}\" in its value.");
        else if (!ObjectKeys.TrySet(plan, name, value, _isWide, mistakes)) ReportKey(plan, steps[0].Text, key);
    }

    private void SetField(ComponentPlan component, PlaceStep[] steps, TextNode key, Node value)
    {
        if (steps is [{ Text: "class" }]) SetClass(component, value);
        else if (steps.Length > 0)
            component.Fields = FormsNode.Write(component.Fields, _isWide, old => _fields.Replace(old!, steps, key, value));
        else if (value is TableNode fields)
        {
            if (fields.Find("class") is { } derived) SetClass(component, derived);
            component.Fields = FormsNode.Write(
                component.Fields, _isWide, old => old!.With(fields.Without("class")).MovedTo(fields));
        }
        else mistakes.Add(value, $"Expected the fields of {Words.Name(component.Type)}, not {value.Kind}.");
    }

    private void SetClass(ComponentPlan component, Node name)
    {
        if (name is not TextNode text) mistakes.Add(name, $"Expected a class name, not {name.Kind}.");
        else if (_isWide) mistakes.Add(name, "A component is of the same class in all windows.");
        else if (classes.FindToMake(text, component.Type) is { } derived) component.Type = derived;
    }
}
