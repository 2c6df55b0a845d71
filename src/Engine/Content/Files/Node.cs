namespace Farmstead.Engine;

/// <summary>A value of a content file with its place. Values never change: whoever builds on one makes a new one.</summary>
internal abstract class Node(Source source, int line, int column)
{
    public Source Source { get; } = source;

    public int Line { get; } = line;

    public int Column { get; } = column;

    /// <summary>The kind of a content file's value, as messages name it.</summary>
    public abstract string Kind { get; }

    /// <summary>A copy of this content value that counts as written by another asset.</summary>
    public abstract Node For(Source source);
}

internal sealed class TextNode(string text, Source source, int line, int column) : Node(source, line, column)
{
    public string Text { get; } = text;

    /// <summary>The path of the asset that the text refers to, such as "@Folder/Name" or "@./Name" for one beside it.</summary>
    public string AssetPath =>
        !Text.StartsWith("@./", StringComparison.Ordinal) ? Text.TrimStart('@')
            : Source.Folder.Length == 0 ? Text[3..] : $"{Source.Folder}/{Text[3..]}";

    public override string Kind => $"the text \"{Text}\"";

    public override TextNode For(Source source) => new(Text, source, Line, Column);
}

internal sealed class NumberNode(string text, double value, Source source, int line, int column) : Node(source, line, column)
{
    /// <summary>A number of a content file as it was written, with all digits.</summary>
    public string Text { get; } = text;

    public double Value { get; } = value;

    public override string Kind => $"the number {Text}";

    public override Node For(Source source) => new NumberNode(Text, Value, source, Line, Column);
}

internal sealed class FlagNode(bool value, Source source, int line, int column) : Node(source, line, column)
{
    public bool Value { get; } = value;

    public override string Kind => Value ? "true" : "false";

    public override Node For(Source source) => new FlagNode(Value, source, Line, Column);
}

/// <summary>A value that a file deliberately leaves empty.</summary>
internal sealed class NoneNode(Source source, int line, int column) : Node(source, line, column)
{
    public override string Kind => "null";

    public override Node For(Source source) => new NoneNode(source, Line, Column);
}

internal sealed class ListNode(IReadOnlyList<Node> items, Source source, int line, int column) : Node(source, line, column)
{
    public IReadOnlyList<Node> Items { get; } = items;

    public override string Kind => "a list";

    public override Node For(Source source) => new ListNode([.. Items.Select(i => i.For(source))], source, Line, Column);
}

internal sealed record Entry(TextNode Key, Node Value);

/// <summary>A table of a content file: keys and their values, in the order in which they were written.</summary>
internal sealed class TableNode(IReadOnlyList<Entry> entries, Source source, int line, int column) : Node(source, line, column)
{
    public IReadOnlyList<Entry> Entries { get; } = entries;

    public override string Kind => "an object";

    /// <summary>Whether a value directly in this table is another one in wide windows.</summary>
    public bool HasForms => Entries.Any(static e => e.Value is FormsNode);

    /// <summary>
    /// An empty table that takes the place of another value in a content file, with the same line and column for complaints.
    /// </summary>
    public static TableNode At(Node place) => new([], place.Source, place.Line, place.Column);

    /// <summary>
    /// The table that a content file means where it writes only the name of a class: a table with nothing but that class.
    /// </summary>
    public static TableNode OfClass(TextNode name) =>
        At(name).With(new TextNode("class", name.Source, name.Line, name.Column), name);

    public override TableNode For(Source source) =>
        new([.. Entries.Select(e => new Entry(e.Key.For(source), e.Value.For(source)))], source, Line, Column);

    /// <summary>
    /// The same JSON table at the place of another value: complaints about the whole table belong to whoever changed it last.
    /// </summary>
    public TableNode MovedTo(Node place) => new(Entries, place.Source, place.Line, place.Column);

    /// <summary>The value of a key in a table, whatever the key's capitals.</summary>
    public Node? Find(string key)
    {
        foreach (var entry in Entries)
            if (entry.Key.Text.Equals(key, StringComparison.OrdinalIgnoreCase)) return entry.Value;
        return null;
    }

    /// <summary>Copies a table of a content file with another value for a key, which keeps its place in the order.</summary>
    public TableNode With(TextNode key, Node value)
    {
        var entries = new List<Entry>(Entries);
        var index = entries.FindIndex(e => e.Key.Text.Equals(key.Text, StringComparison.OrdinalIgnoreCase));
        if (index < 0) entries.Add(new Entry(key, value));
        else entries[index] = new Entry(key, value);
        return new TableNode(entries, Source, Line, Column);
    }

    /// <summary>
    /// A copy of a table from a content file, with all entries of another table added, which win over the old ones.
    /// </summary>
    public TableNode With(TableNode other)
    {
        var merged = this;
        foreach (var entry in other.Entries) merged = merged.With(entry.Key, entry.Value);
        return merged;
    }

    /// <summary>The table as it holds in wide windows, or in all others.</summary>
    public TableNode In(bool isWide)
    {
        if (!HasForms) return this;
        var entries = new List<Entry>(Entries.Count);
        foreach (var entry in Entries)
            if (FormsNode.Pick(entry.Value, isWide) is { } value) entries.Add(entry with { Value = value });
        return new TableNode(entries, Source, Line, Column);
    }

    public TableNode Without(params ReadOnlySpan<string> keys)
    {
        var entries = new List<Entry>(Entries.Count);
        foreach (var entry in Entries)
            if (!keys.Contains(entry.Key.Text, StringComparer.OrdinalIgnoreCase)) entries.Add(entry);
        return entries.Count == Entries.Count ? this : new TableNode(entries, Source, Line, Column);
    }
}
