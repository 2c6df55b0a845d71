namespace Farmstead.Engine;

/// <summary>
/// Puts objects together from what files say: copies of other templates, keys that replace, components and children that are
/// added, knobs, and "set", which comes last.
/// </summary>
internal sealed class TemplateComposer(ContentFiles files, ClassNames classes, MistakeList mistakes)
{
    private static readonly string[] OwnKeys =
        ["name", "active", "layer", "at", "turn", "scale", "rect", "with", "children", "use", "knobs", "set"];

    private readonly Dictionary<string, ObjectPlan?> _templates = [];
    private readonly List<string> _underWay = [];
    private readonly FieldEditor _fields = new(mistakes);

    /// <summary>The plan of a template, put together once; none when it is missing or not a template.</summary>
    public ObjectPlan? Find(string asset)
    {
        if (_templates.TryGetValue(asset, out var known)) return known;
        if (files.Find(asset) is not TableNode written || !IsTemplate(written)) return null;
        _underWay.Add(asset);
        var scope = new Scope([written.Source]);
        var plan = Start(written, scope, isRoot: true);
        plan.Name = NameIn(written) ?? written.Source.Name;
        plan.AddName(scope, plan.Name);
        Apply(plan, written, scope, written.Source);
        _underWay.RemoveAt(_underWay.Count - 1);
        return _templates[asset] = plan;
    }

    /// <summary>Whether a file's value is an object and no config: a variant is what its base is.</summary>
    public bool IsTemplate(TableNode written)
    {
        // No chain is that long, but one that goes in a circle has no end.
        for (var i = 0; i < 100; i++)
        {
            if (written.Find("class") is not null) return false;
            var next = written.Find("use") is TextNode use ? files.Find(PathOf(use)) : null;
            if (next is not TableNode table) return next is null;
            written = table;
        }
        return true;
    }

    /// <summary>A scene's objects, below one that is never made.</summary>
    public ObjectPlan ComposeScene(ListNode written)
    {
        var scope = new Scope([written.Source]);
        var all = new ObjectPlan(written) { Inner = scope };
        foreach (var item in written.Items) AddChild(all, item, scope);
        return all;
    }

    /// <summary>The asset's path that a reference names.</summary>
    public static string PathOf(TextNode reference) =>
        reference.Text.StartsWith("@./", StringComparison.Ordinal) ? $"{reference.Source.Folder}/{reference.Text[3..]}"
            : reference.Text.TrimStart('@');

    private static string? NameIn(TableNode written) => (written.Find("name") as TextNode)?.Text;

    /// <summary>The bare object, or the copy that it begins with. A template's root sees all names of its base.</summary>
    private ObjectPlan Start(TableNode written, Scope scope, bool isRoot)
    {
        var plan = written.Find("use") is { } use ? CopyBase(use, isRoot ? scope : null) : null;
        plan ??= new ObjectPlan(written);
        if (isRoot) plan.Inner = scope;
        return plan;
    }

    private ObjectPlan? CopyBase(Node use, Scope? scope)
    {
        if (use is not TextNode { Text: ['@', ..] } reference)
        {
            mistakes.Add(use, $"\"use\" names a template, such as \"@Widgets/Label\", not {use.Kind}.");
            return null;
        }
        var path = PathOf(reference);
        if (_underWay.Contains(path))
        {
            mistakes.Add(use, $"{path} builds on itself: {string.Join(" uses ", _underWay.SkipWhile(p => p != path).Append(path))}.");
            return null;
        }
        if (Find(path) is { } found) return found.Copy(scope);
        if (files.Find(path) is TableNode) mistakes.Add(use, $"{path} is no template.");
        else mistakes.Add(use, $"There is no template {path}.{Nearest.Hint(path, files.FindAll())}");
        return null;
    }

    private void AddChild(ObjectPlan parent, Node item, Scope scope)
    {
        if (item is not TableNode written)
        {
            mistakes.Add(item, $"A child is an object such as {{ \"name\": \"icon\" }}, not {item.Kind}.");
            return;
        }
        var child = Start(written, scope, isRoot: false);
        if (NameIn(written) is { } name) child.Name = name;
        if (child.Name.Length == 0) child.Name = "object";
        parent.AddChild(child);
        child.AddName(scope, child.Name);
        Apply(child, written, scope, written.Source);
    }

    /// <summary>Writes keys over an object that stands already.</summary>
    private void Apply(ObjectPlan plan, TableNode written, Scope scope, Source writer)
    {
        var last = new List<Entry>();
        foreach (var entry in written.Entries)
        {
            if (!Apply(plan, entry, scope)) last.Add(entry);
        }
        foreach (var entry in last)
        {
            if (entry.Key.Text.Equals("set", StringComparison.OrdinalIgnoreCase)) continue;
            if (plan.Knobs.TryGetValue(entry.Key.Text, out var place)) Set(plan, place.Text, entry.Key, entry.Value, scope);
            else mistakes.Add(entry.Key, $"An object has no key \"{entry.Key.Text}\".{Nearest.Hint(entry.Key.Text, plan.Knobs.Keys.Concat(OwnKeys))}");
        }
        if (written.Find("set") is { } set)
        {
            if (set is TableNode places)
                foreach (var entry in places.Entries) Set(plan, entry.Key.Text, entry.Key, entry.Value, scope);
            else mistakes.Add(set, $"\"set\" is an object with places as keys, not {set.Kind}.");
        }
        // A template's own knobs lead to what stands now, those of its base included.
        if (written.Find("knobs") is { } knobs) AddKnobs(plan, knobs, writer);
    }

    /// <summary>Applies one of the keys that every object has; false for the others and for what comes last.</summary>
    private bool Apply(ObjectPlan plan, Entry entry, Scope scope)
    {
        switch (entry.Key.Text.ToLowerInvariant())
        {
            case "name" or "use" or "knobs":
                if (entry.Value is not TextNode && !entry.Key.Text.Equals("knobs", StringComparison.OrdinalIgnoreCase))
                    mistakes.Add(entry.Value, $"\"{entry.Key.Text}\" is a text, not {entry.Value.Kind}.");
                return true;
            case "with":
                foreach (var item in Items(entry)) AddComponent(plan, item, scope);
                return true;
            case "children":
                foreach (var item in Items(entry)) AddChild(plan, item, scope);
                return true;
            default:
                return TrySetOwn(plan, entry.Key.Text, entry.Value);
        }
    }

    private IReadOnlyList<Node> Items(Entry entry)
    {
        if (entry.Value is ListNode list) return list.Items;
        mistakes.Add(entry.Value, $"\"{entry.Key.Text}\" is a list, not {entry.Value.Kind}.");
        return [];
    }

    private bool TrySetOwn(ObjectPlan plan, string key, Node value)
    {
        switch (key.ToLowerInvariant())
        {
            case "active": plan.Active = value; return true;
            case "layer": plan.Layer = value; return true;
            case "at": plan.At = value; return true;
            case "turn": plan.Turn = value; return true;
            case "scale": plan.Scale = value; return true;
            case "rect": plan.Rect = RectangleKeys.Merge(plan.Rect, value, mistakes); return true;
            default: return false;
        }
    }

    private void AddComponent(ObjectPlan plan, Node written, Scope scope)
    {
        var table = written as TableNode;
        if ((table is null ? written : table.Find("class")) is not TextNode name)
        {
            mistakes.Add(written, "A component is a class name or an object with a \"class\".");
            return;
        }
        if (classes.FindToMake(name, typeof(Component)) is not { } type) return;
        var component = new ComponentPlan(type, (table ?? TableNode.At(written)).Without("class", "as"));
        plan.Components.Add(component);
        if (table?.Find("as") is TextNode alias) component.SetName(plan, scope, alias.Text);
        else if (table?.Find("as") is { } wrong) mistakes.Add(wrong, $"\"as\" is a name, not {wrong.Kind}.");
    }

    private void AddKnobs(ObjectPlan plan, Node written, Source writer)
    {
        if (written is not TableNode knobs || plan.Inner?.Writers.Contains(writer) != true)
        {
            mistakes.Add(written, written is TableNode ? "Only the root of a template has knobs." : $"\"knobs\" is an object, not {written.Kind}.");
            return;
        }
        foreach (var (key, value) in knobs.Entries)
        {
            if (OwnKeys.Contains(key.Text, StringComparer.OrdinalIgnoreCase)) mistakes.Add(key, $"Every object has the key \"{key.Text}\": the knob needs another name.");
            else if (value is not TextNode place) mistakes.Add(value, $"A knob stands for a place such as \"label/Text.color\", not {value.Kind}.");
            else if (Find(plan, place.Text, place) is not null) plan.Knobs[key.Text] = Resolve(plan, place);
        }
    }

    /// <summary>A knob that stands for another one of the same object stands for its place: so none can stand for itself.</summary>
    private static TextNode Resolve(ObjectPlan plan, TextNode place) =>
        plan.Knobs.TryGetValue(place.Text, out var other) ? new TextNode(other.Text, place.Source, place.Line, place.Column) : place;

    /// <summary>Writes a value at a place below an object. Its names are those that the object's template sees.</summary>
    private void Set(ObjectPlan plan, string text, TextNode key, Node value, Scope scope)
    {
        if (Find(plan, text, key) is not var (target, steps)) return;
        if (target.Component is { } component) SetField(component, steps, key, value);
        else if (steps.Length > 0) SetOwn(target.Object, steps, key, value, scope);
        else if (value is TableNode keys) Apply(target.Object, keys, scope, value.Source);
        else mistakes.Add(value, $"\"{text}\" is an object: its keys are expected here, not {value.Kind}.");
    }

    private (Named Target, PlaceStep[] Steps)? Find(ObjectPlan plan, string text, TextNode at)
    {
        if (Place.Parse(text) is not { } place)
        {
            mistakes.Add(at, $"\"{text}\" is no place; places look like \"label/Text.color\".");
            return null;
        }
        PlaceStep[] steps = [.. place.Steps];
        var scope = plan.Inner ?? Scope.Of(plan, at.Source);
        if (!char.IsUpper(text[0]) && scope?.FindNearest(place.Owner.Split('/')[0], plan) is not { Count: > 0 })
        {
            // The object's own keys and knobs need no name before them.
            if (OwnKeys.Contains(place.Owner)) return (new Named(plan, null), [new PlaceStep(place.Owner, false), .. steps]);
            if (plan.Knobs.TryGetValue(place.Owner, out var knob)) return Find(plan, knob.Text + string.Concat(steps), at);
        }
        return scope is not null && new NameSearch(scope, mistakes).Find(plan, place.Owner, at) is { } found ? (found, steps) : null;
    }

    private void SetOwn(ObjectPlan plan, PlaceStep[] steps, TextNode key, Node value, Scope scope)
    {
        var name = steps[0].Text;
        if (plan.Knobs.TryGetValue(name, out var knob))
        {
            Set(plan, knob.Text + string.Concat(steps.Skip(1)), key, value, scope);
            return;
        }
        if (steps.Length == 2 && name.Equals("rect", StringComparison.OrdinalIgnoreCase))
            value = TableNode.At(key).With(new TextNode(steps[1].Text, key.Source, key.Line, key.Column), value);
        else if (steps.Length > 1)
        {
            mistakes.Add(key, $"\"{name}\" is set as a whole.");
            return;
        }
        if (name is "with" or "children") mistakes.Add(key, $"\"{name}\" can only be added to: write the object's place alone, and the key in its value.");
        else if (!TrySetOwn(plan, name, value))
            mistakes.Add(key, $"{plan.Name} has no key \"{name}\".{Nearest.Hint(name, plan.Knobs.Keys.Concat(OwnKeys))}");
    }

    private void SetField(ComponentPlan component, PlaceStep[] steps, TextNode key, Node value)
    {
        if (steps.Length == 0)
        {
            if (value is not TableNode fields)
            {
                mistakes.Add(value, $"The fields of {component.Type.Name} are expected here, not {value.Kind}.");
                return;
            }
            if (fields.Find("class") is { } derived) SetClass(component, derived);
            component.Fields = component.Fields.With(fields.Without("class"));
        }
        else if (steps is [{ Text: "class" }]) SetClass(component, value);
        else component.Fields = _fields.Replace(component.Fields, steps, key, value);
    }

    private void SetClass(ComponentPlan component, Node name)
    {
        if (name is not TextNode text) mistakes.Add(name, $"\"class\" is a class name, not {name.Kind}.");
        else if (classes.FindToMake(text, component.Type) is { } derived) component.Type = derived;
    }
}
