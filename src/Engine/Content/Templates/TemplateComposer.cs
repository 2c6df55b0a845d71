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
        plan.Written = written;
        scope.IsIncomplete |= plan.IsIncomplete;
        plan.Name = written.Source.Name;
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

    /// <summary>The bare object, or the copy that it begins with.</summary>
    /// <param name="variant">The names of a template that is a variant of the copied one, and therefore sees its names.</param>
    private ObjectPlan Start(TableNode written, Scope? variant) =>
        written.Find(ObjectKeys.Use) is not { } use ? new ObjectPlan(written)
            : CopyBase(use, variant) ?? new ObjectPlan(written) { IsIncomplete = true, Inner = new Scope([]) { IsIncomplete = true } };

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
            var circle = string.Join(" uses ", _underWay.SkipWhile(p => p != path).Append(path));
            mistakes.Add(use, $"{path} builds on itself: {circle}.");
            return null;
        }
        if (Find(path) is { } found) return found.Copy(variant);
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
        Write(child, written, scope);
        if (written.Find(ObjectKeys.Knobs) is { } knobs) mistakes.Add(knobs, "Only the root of a template has knobs.");
    }

    /// <summary>Names must be told from classes and from the steps of a place.</summary>
    private string CheckName(TextNode name)
    {
        if (name.Text.Length == 0 || !char.IsLower(name.Text[0]) || name.Text.AsSpan().ContainsAny("/.[]"))
            mistakes.Add(name, $"The name \"{name.Text}\" should begin with a small letter and have no / . [ ] in it.");
        return name.Text;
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
            else ReportKey(plan, key.Text, key);
        }
        if (written.Find(ObjectKeys.Set) is not { } set) return;
        if (set is TableNode places)
            foreach (var (key, value) in places.Entries) Set(plan, key, "", key, value, scope);
        else mistakes.Add(set, $"Expected an object with places as keys, not {set.Kind}.");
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
        var component = new ComponentPlan(type, (table ?? TableNode.At(written)).Without("class", "as"));
        plan.Components.Add(component);
        if (table?.Find("as") is TextNode alias) component.SetName(plan, scope, CheckName(alias));
        else if (table?.Find("as") is { } wrong) mistakes.Add(wrong, $"Expected a name, not {wrong.Kind}.");
    }
}
