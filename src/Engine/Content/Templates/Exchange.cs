namespace Farmstead.Engine;

/// <summary>
/// Makes a copied template speak of another thing than its base, such as eggs in place of milk: one word in its asset paths is
/// exchanged wherever that leads to an asset, too. Other paths stay.
/// </summary>
internal sealed class Exchange(ContentFiles files, MistakeList mistakes)
{
    public void Apply(ObjectPlan copy, Node written)
    {
        if (written is not TableNode words)
        {
            mistakes.Add(written, $"Expected an object such as {{ \"Eggs\": \"Waffles\" }}, not {written.Kind}.");
            return;
        }
        foreach (var (old, value) in words.Entries)
        {
            if (value is not TextNode next) mistakes.Add(value, $"Expected the word that takes its place, not {value.Kind}.");
            else if (!Replace(copy, old.Text, next.Text))
                mistakes.Add(old, $"Nothing here is called \"{old.Text}\" and has a twin called \"{next.Text}\".");
        }
    }

    private bool Replace(ObjectPlan plan, string old, string next)
    {
        var isFound = false;
        foreach (var component in plan.Components)
        {
            if (Replace(component.Fields, old, next) is not TableNode fields) continue;
            component.Fields = fields;
            isFound = true;
        }
        foreach (var child in plan.Children) isFound |= Replace(child, old, next);
        return isFound;
    }

    /// <summary>A value of a content file after one word of its paths was exchanged; none where nothing changes.</summary>
    private Node? Replace(Node node, string old, string next)
    {
        switch (node)
        {
            case TextNode { Text: ['@', ..] } reference:
                var path = WithWord(reference.AssetPath, old, next);
                return path is null || files.Find(path) is null && !files.Pictures.Contains(path) ? null
                    : new TextNode($"@{path}", reference.Source, reference.Line, reference.Column);
            case ListNode list:
                var items = list.Items.Select(item => Replace(item, old, next)).ToList();
                return items.TrueForAll(static item => item is null) ? null
                    : new ListNode([.. items.Select((item, i) => item ?? list.Items[i])], list.Source, list.Line, list.Column);
            case TableNode table:
                var changed = table;
                foreach (var (key, value) in table.Entries)
                    if (Replace(value, old, next) is { } other) changed = changed.With(key, other);
                return changed == table ? null : changed;
            case FormsNode forms:
                var (narrow, wide) = (FormsNode.Pick(forms, false), FormsNode.Pick(forms, true));
                var (otherNarrow, otherWide) =
                    (narrow is null ? null : Replace(narrow, old, next), wide is null ? null : Replace(wide, old, next));
                return otherNarrow is null && otherWide is null ? null : new FormsNode(otherNarrow ?? narrow, otherWide ?? wide, forms);
            default: return null;
        }
    }

    /// <summary>
    /// The path of a file with one word changed, which may also be the first part of a longer name, as in EggsStall.
    /// </summary>
    private static string? WithWord(string path, string old, string next)
    {
        var names = path.Split('/');
        var place = Array.FindLastIndex(names, name => name.StartsWith(old, StringComparison.Ordinal)
            && (name.Length == old.Length || char.IsUpper(name[old.Length])));
        if (place < 0) return null;
        names[place] = next + names[place][old.Length..];
        return string.Join('/', names);
    }
}
