using System.Globalization;

namespace Farmstead.Engine;

/// <summary>One step into a value of a content file: a field, an entry of a list or a dictionary, or new entries.</summary>
internal sealed record PlaceStep(string Text, bool IsEntry)
{
    public bool IsNewEntry => IsEntry && Text == "+";

    public int? Index =>
        IsEntry && int.TryParse(Text, NumberStyles.None, CultureInfo.InvariantCulture, out var index) ? index : null;

    /// <summary>The list entry before which a content file puts new entries, written as "[3+]" or "[finish+]".</summary>
    public PlaceStep? AfterNewEntries => IsEntry && Text.Length > 1 && Text.EndsWith('+') ? new PlaceStep(Text[..^1], true) : null;

    public override string ToString() => IsEntry ? $"[{Text}]" : $".{Text}";
}

/// <summary>
/// Something that a file reaches by names: "label/Text" leads to an object or a component, ".groups[0].grades[+]" goes on into
/// its fields.
/// </summary>
internal sealed record Place(string Owner, IReadOnlyList<PlaceStep> Steps)
{
    /// <summary>Reads a place in a template, such as "label/Text"; none for a text that is no place.</summary>
    public static Place? Parse(string text)
    {
        var end = text.AsSpan().IndexOfAny('.', '[');
        var owner = end < 0 ? text : text[..end];
        var steps = new List<PlaceStep>();
        for (var rest = text.AsSpan(owner.Length); !rest.IsEmpty;)
        {
            var isEntry = rest[0] == '[';
            var length = isEntry ? rest.IndexOf(']') : rest[1..].IndexOfAny('.', '[') + 1;
            if (length == 0) length = rest.Length;
            if (length < 2) return null;
            steps.Add(new PlaceStep(rest[1..length].ToString(), isEntry));
            rest = rest[(isEntry ? length + 1 : length)..];
            if (!rest.IsEmpty && rest[0] is not ('.' or '[')) return null;
        }
        return new Place(owner, steps);
    }
}
