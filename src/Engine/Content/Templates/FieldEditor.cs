namespace Farmstead.Engine;

/// <summary>Replaces a value deep inside another one.</summary>
internal sealed class FieldEditor(MistakeList mistakes)
{
    /// <param name="key">What was written to get here, for new entries and for messages.</param>
    /// <returns>The whole value with the change in it.</returns>
    public TableNode Replace(TableNode whole, ReadOnlySpan<PlaceStep> steps, TextNode key, Node value) =>
        (TableNode)Change(whole, steps, key, value);

    private Node Change(Node? old, ReadOnlySpan<PlaceStep> steps, TextNode key, Node value)
    {
        if (steps.IsEmpty) return value;
        var step = steps[0];
        // A class that is written as its name alone has no fields yet.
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
        else if (steps[0].Index is { } index && index < items.Count) items[index] = Change(items[index], steps[1..], key, value);
        else if (!steps[0].IsEntry) mistakes.Add(key, $"{steps[0]} is written without names here: use [0] for the first value.");
        else mistakes.Add(key, $"There is no entry {steps[0]} in a list of {items.Count}.");
        return new ListNode(items, list.Source, list.Line, list.Column);
    }
}
