namespace Farmstead.Engine;

/// <summary>
/// Puts objects together from what files say: copies of other templates, keys that replace, components and children that are
/// added, knobs, and "set", which comes last.
/// </summary>
internal sealed partial class TemplateComposer(ContentFiles files, ClassNames classes, MistakeList mistakes)
{
    private readonly Dictionary<string, ObjectPlan> _templates = [];
    private readonly List<string> _underWay = [];
    private readonly FieldEditor _fields = new(mistakes);

    /// <summary>The plan of a template, put together once; none when there is no such template.</summary>
    public ObjectPlan? Find(string asset)
    {
        if (_templates.TryGetValue(asset, out var known)) return known;
        if (files.Find(asset) is not TableNode written || !IsTemplate(written)) return null;
        _underWay.Add(asset);
        var scope = new Scope([written.Source]);
        var plan = Start(written, scope);
        plan.Inner = scope;
        scope.IsIncomplete |= plan.IsIncomplete;
        plan.Name = NameIn(written) ?? written.Source.Name;
        plan.AddName(scope, plan.Name);
        Write(plan, written, scope);
        if (written.Find(ObjectKeys.Knobs) is { } knobs) AddKnobs(plan, knobs);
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
            var next = written.Find(ObjectKeys.Use) is TextNode use ? files.Find(PathOf(use)) : null;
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
        !reference.Text.StartsWith("@./", StringComparison.Ordinal) ? reference.Text.TrimStart('@')
            : reference.Source.Folder.Length == 0 ? reference.Text[3..] : $"{reference.Source.Folder}/{reference.Text[3..]}";

    private static string? NameIn(TableNode written) => (written.Find(ObjectKeys.Name) as TextNode)?.Text;

    /// <summary>The bare object, or the copy that it begins with.</summary>
    /// <param name="variant">The names of a template that is a variant of the copied one, and therefore sees its names.</param>
    private ObjectPlan Start(TableNode written, Scope? variant) =>
        written.Find(ObjectKeys.Use) is not { } use ? new ObjectPlan(written)
            : CopyBase(use, variant) ?? new ObjectPlan(written) { IsIncomplete = true };

    private ObjectPlan? CopyBase(Node use, Scope? variant)
    {
        if (use is not TextNode { Text: ['@', ..] } reference)
        {
            mistakes.Add(use, $"Expected a template such as \"@Widgets/Label\", not {use.Kind}.");
            return null;
        }
        var path = PathOf(reference);
        if (_underWay.Contains(path))
        {
            mistakes.Add(use, $"{path} builds on itself: {string.Join(" uses ", _underWay.SkipWhile(p => p != path).Append(path))}.");
            return null;
        }
        if (Find(path) is { } found) return found.Copy(variant);
        mistakes.Add(use, files.Find(path) is null ? $"There is no template {path}.{Nearest.Hint(path, files.FindAll())}" : $"{path} is no template.");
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
        if (NameIn(written) is { } name)
        {
            child.Name = name;
            // Others could not be told from classes and paths.
            if (name.Length == 0 || !char.IsLower(name[0]) || name.AsSpan().ContainsAny("/.[]"))
                mistakes.Add(written.Find(ObjectKeys.Name)!, $"The name \"{name}\" should begin with a small letter and have no / . [ ] in it.");
        }
        else if (child.Name.Length == 0) child.Name = "object";
        parent.AddChild(child);
        child.AddName(scope, child.Name);
        Write(child, written, scope);
        if (written.Find(ObjectKeys.Knobs) is { } knobs) mistakes.Add(knobs, "Only the root of a template has knobs.");
    }

    /// <summary>Writes keys over an object that stands already.</summary>
    private void Write(ObjectPlan plan, TableNode written, Scope scope)
    {
        foreach (var (key, value) in written.Entries)
        {
            if (key.Text.Equals(ObjectKeys.With, StringComparison.OrdinalIgnoreCase))
                foreach (var item in ItemsOf(value)) AddComponent(plan, item, scope);
            else if (key.Text.Equals(ObjectKeys.Children, StringComparison.OrdinalIgnoreCase))
                foreach (var item in ItemsOf(value)) AddChild(plan, item, scope);
            else ObjectKeys.TrySet(plan, key.Text, value, mistakes);
        }
        foreach (var (key, value) in written.Entries)
        {
            if (ObjectKeys.All.Contains(key.Text, StringComparer.OrdinalIgnoreCase)) continue;
            if (plan.Knobs.TryGetValue(key.Text, out var place)) Set(plan, place, "", key, value, scope);
            else if (!plan.IsIncomplete) mistakes.Add(key, $"{plan.Name} has no key \"{key.Text}\".{Nearest.Hint(key.Text, plan.Knobs.Keys.Concat(ObjectKeys.All))}");
        }
        if (written.Find(ObjectKeys.Set) is TableNode places)
            foreach (var (key, value) in places.Entries) Set(plan, key, "", key, value, scope);
        else if (written.Find(ObjectKeys.Set) is { } wrong) mistakes.Add(wrong, $"Expected an object with places as keys, not {wrong.Kind}.");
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
        var component = new ComponentPlan(type, (table ?? TableNode.At(written)).Without("class", "as"));
        plan.Components.Add(component);
        if (table?.Find("as") is TextNode alias) component.SetName(plan, scope, alias.Text);
        else if (table?.Find("as") is { } wrong) mistakes.Add(wrong, $"Expected a name, not {wrong.Kind}.");
    }
}
