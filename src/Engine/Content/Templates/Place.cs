using System.Globalization;

namespace Farmstead.Engine;

/// <summary>One step into a value: a field, an entry of a list or a dictionary, or a new last entry.</summary>
internal sealed record PlaceStep(string Text, bool IsEntry)
{
    public bool IsNewEntry => IsEntry && Text == "+";

    public int? Index => IsEntry && int.TryParse(Text, NumberStyles.None, CultureInfo.InvariantCulture, out var index) ? index : null;

    public override string ToString() => IsEntry ? $"[{Text}]" : $".{Text}";
}

/// <summary>
/// Something that a file reaches by names: "label/Text" leads to an object or a component, ".groups[0].grades[+]" goes on into
/// its fields.
/// </summary>
internal sealed record Place(string Owner, IReadOnlyList<PlaceStep> Steps)
{
    /// <summary>None for a text that is no place.</summary>
    public static Place? Parse(string text)
    {
        var slash = Math.Max(text.LastIndexOf('/'), 0);
        // A slash inside brackets belongs to a key, such as that of an asset.
        var bracket = text.IndexOf('[');
        if (bracket >= 0 && bracket < slash) slash = Math.Max(text.LastIndexOf('/', bracket), 0);
        var end = text.AsSpan(slash).IndexOfAny('.', '[');
        var owner = end < 0 ? text : text[..(slash + end)];
        var steps = new List<PlaceStep>();
        for (var i = owner.Length; i < text.Length;)
        {
            var isEntry = text[i] == '[';
            if (!isEntry && text[i] != '.') return null;
            var length = isEntry ? text.AsSpan(i).IndexOf(']') : text.AsSpan(i + 1).IndexOfAny('.', '[') is >= 0 and var next ? next + 1 : text.Length - i;
            if (length < 2) return null;
            steps.Add(new PlaceStep(text[(i + 1)..(i + length)], isEntry));
            i += isEntry ? length + 1 : length;
        }
        return new Place(owner, steps);
    }
}
