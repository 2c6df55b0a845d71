namespace Farmstead.Engine;

/// <summary>Replaces a value that lies deep inside another value of a content file.</summary>
internal sealed class FieldEditor(MistakeList mistakes)
{
    /// <param name="key">The key that the file wrote to reach the value, for new entries and for messages.</param>
    /// <returns>The whole value with the change in it.</returns>
    public TableNode Replace(TableNode whole, ReadOnlySpan<PlaceStep> steps, TextNode key, Node value) =>
        (TableNode)Change(whole, steps, key, value);

    private Node Change(Node? old, ReadOnlySpan<PlaceStep> steps, TextNode key, Node value)
    {
        if (steps.IsEmpty) return value;
        var step = steps[0];
        // In a content file, a class that is written as its name alone has no fields yet.
        if (old is TextNode className && !step.IsEntry) old = TableNode.OfClass(className);
        if (old is null && (step.IsNewEntry || step.Index is not null)) old = new ListNode([], key.Source, key.Line, key.Column);
        if (old is ListNode list) return ChangeIn(list, steps, key, value);
        if (old is not (null or TableNode) || step.IsNewEntry)
        {
            mistakes.Add(key, $"{step} cannot be set in {old!.Kind}.");
            return old;
        }
        var table = old as TableNode ?? TableNode.At(key);
        var name = new TextNode(step.Text, key.Source, key.Line, key.Column);
        return table.With(name, Change(table.Find(step.Text), steps[1..], key, value)).MovedTo(key);
    }

    private ListNode ChangeIn(ListNode list, ReadOnlySpan<PlaceStep> steps, TextNode key, Node value)
    {
        var items = new List<Node>(list.Items);
        if (steps[0].IsNewEntry) items.Add(Change(null, steps[1..], key, value));
        else if (steps[0].AfterNewEntries is { } next) Insert(items, next, steps, key, value);
        else if (FindEntry(items, steps[0], key) is { } index) items[index] = Change(items[index], steps[1..], key, value);
        return new ListNode(items, list.Source, list.Line, list.Column);
    }

    private void Insert(List<Node> items, PlaceStep next, ReadOnlySpan<PlaceStep> steps, TextNode key, Node value)
    {
        if (FindEntry(items, next, key) is not { } index) return;
        if (steps.Length > 1 || value is not ListNode entries) mistakes.Add(key, $"{steps[0]} takes a list of new entries.");
        else items.InsertRange(index, entries.Items);
    }

    /// <summary>Finds an entry of a list by its number, or by its id or class where only one entry has it.</summary>
    private int? FindEntry(List<Node> items, PlaceStep step, TextNode key)
    {
        if (!step.IsEntry)
        {
            mistakes.Add(key, $"{step} is written without names here: use [0] for the first value.");
            return null;
        }
        if (step.Index is { } index)
        {
            if (index < items.Count) return index;
            mistakes.Add(key, $"There is no entry {step} in a list of {items.Count}.");
            return null;
        }
        var named = Enumerable.Range(0, items.Count).Where(i => NamesOf(items[i]).Contains(step.Text)).ToList();
        if (named is [var only]) return only;
        mistakes.Add(key, named.Count == 0
            ? $"There is no entry {step} in a list of {items.Count}.{Nearest.Hint(step.Text, items.SelectMany(NamesOf))}"
            : $"Several entries are {step}: use their numbers, from 0 on.");
        return null;
    }

    private static IEnumerable<string> NamesOf(Node item) =>
        (item is TableNode table ? [table.Find("id"), table.Find("class")] : (Node?[])[item]).OfType<TextNode>().Select(static name => name.Text);
}
