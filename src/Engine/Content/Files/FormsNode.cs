namespace Farmstead.Engine;

/// <summary>
/// A value of a template that is another one in wide windows. None stands for the value that the class gives by itself.
/// </summary>
internal sealed class FormsNode(Node? narrow, Node? wide, Node place) : Node(place.Source, place.Line, place.Column)
{
    public override string Kind => (wide ?? narrow)?.Kind ?? "nothing";

    /// <summary>What a value is in wide windows, or in all others. Most are the same in both.</summary>
    public static Node? Pick(Node? value, bool isWide) => value is FormsNode forms ? forms.In(isWide) : value;

    /// <summary>Gives a value that holds in all windows, or in wide ones alone.</summary>
    public static Node Write(Node? old, Node value, bool isWide) => isWide ? new FormsNode(Pick(old, false), value, value) : value;

    /// <summary>Changes a table for all windows, or for wide ones alone.</summary>
    public static TableNode Write(TableNode? old, bool isWide, Func<TableNode?, TableNode> change)
    {
        if (!isWide && old?.HasForms != true) return change(old);
        var wide = change(old?.In(true));
        var narrow = isWide ? old?.In(false) : change(old?.In(false));
        var entries = new List<Entry>();
        foreach (var (key, value) in wide.Entries)
        {
            var other = narrow?.Find(key.Text);
            // What was just changed for all windows was made twice, and says the same.
            var isSame = other == value || (!isWide && old?.Find(key.Text) is not FormsNode);
            entries.Add(new Entry(key, isSame ? value : new FormsNode(other, value, value)));
        }
        foreach (var (key, value) in narrow?.Entries ?? [])
            if (wide.Find(key.Text) is null) entries.Add(new Entry(key, new FormsNode(value, null, value)));
        return new TableNode(entries, wide.Source, wide.Line, wide.Column);
    }

    public override Node For(Source source) => new FormsNode(narrow?.For(source), wide?.For(source), (wide ?? narrow)!.For(source));

    private Node? In(bool isWide) => isWide ? wide : narrow;
}
