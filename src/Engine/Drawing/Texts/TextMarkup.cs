using System.Runtime.InteropServices;

namespace Farmstead.Engine;

/// <summary>How the letters of a part of a text look, where that differs from the rest.</summary>
internal readonly record struct LetterStyle(Color? Color, bool IsBold, bool IsStruck, Sprite? Sprite);

/// <summary>
/// Reads a text with tags: <c>&lt;color=#RRGGBB&gt;</c> or a colour's name, <c>&lt;b&gt;</c>, <c>&lt;s&gt;</c>,
/// <c>&lt;style="..."&gt;</c>, and <c>&lt;sprite="Art/..."&gt;</c> for a small picture. Anything else in angles is shown as it
/// is.
/// </summary>
internal sealed class TextMarkup
{
    /// <summary>The character that stands for an inline picture.</summary>
    public const char SpriteMark = '\uFFFC';

    /// <summary>All tags that a text can have.</summary>
    public static readonly string[] Tags = ["b", "s", "color", "style", "sprite"];

    private static readonly Dictionary<string, Color> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = Color.White, ["black"] = Color.Black, ["red"] = new(1, 0, 0), ["green"] = new(0, 0.5f, 0),
        ["blue"] = new(0, 0, 1), ["yellow"] = new(1, 0.92f, 0.016f), ["orange"] = new(1, 0.5f, 0),
        ["purple"] = new(0.63f, 0.13f, 0.94f), ["cyan"] = new(0, 1, 1), ["magenta"] = new(1, 0, 1),
        ["grey"] = new(0.5f, 0.5f, 0.5f), ["gray"] = new(0.5f, 0.5f, 0.5f),
    };

    private readonly List<char> _characters = [];
    private readonly List<byte> _styleOf = [];
    private readonly List<LetterStyle> _styles = [];
    private readonly Stack<(string Tag, LetterStyle Before)> _open = [];

    /// <summary>The letters of a text without the tags that style them.</summary>
    public ReadOnlySpan<char> Characters => CollectionsMarshal.AsSpan(_characters);

    /// <summary>The style of each letter of a text: a number in <see cref="Styles"/>.</summary>
    public ReadOnlySpan<byte> StyleOf => CollectionsMarshal.AsSpan(_styleOf);

    public ReadOnlySpan<LetterStyle> Styles => CollectionsMarshal.AsSpan(_styles);

    public void Read(string text)
    {
        _characters.Clear();
        _styleOf.Clear();
        _styles.Clear();
        _open.Clear();
        _styles.Add(default);
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '<' && text.IndexOf('>', i) is > 0 and var end && TryEnter(text.AsSpan(i + 1, end - i - 1))) i = end;
            else if (text[i] != '\r') Add(text[i]);
        }
    }

    /// <summary>Reads the colour of a tag, as #RRGGBB or by its name.</summary>
    public static bool TryReadColor(ReadOnlySpan<char> value, out Color color) =>
        Color.TryParse(value, out color) || Names.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(value, out color);

    private void Add(char character)
    {
        _characters.Add(character);
        _styleOf.Add((byte)(_styles.Count - 1));
    }

    private bool TryEnter(ReadOnlySpan<char> tag)
    {
        if (tag.StartsWith("/")) return TryLeave(tag[1..]);
        var equals = tag.IndexOf('=');
        var name = equals < 0 ? tag : tag[..equals];
        var value = equals < 0 ? default : tag[(equals + 1)..].Trim('"');
        var style = _styles[^1];
        switch (name)
        {
            case "color" when TryReadColor(value, out var color): return Open("color", style with { Color = color });
            case "b": return Open("b", style with { IsBold = true });
            case "s": return Open("s", style with { IsStruck = true });
            case "style": return Open("style", TextStyles.Apply(value.ToString(), style));
            case "sprite":
                Change(style with { Sprite = EngineHost.Current.Drawing.Pictures.Get(value.ToString()) });
                Add(SpriteMark);
                Change(style);
                return true;
            default: return false;
        }
    }

    private bool Open(string tag, LetterStyle style)
    {
        _open.Push((tag, _styles[^1]));
        Change(style);
        return true;
    }

    /// <summary>Ends the innermost tag of a text; a tag that was never opened is plain text.</summary>
    private bool TryLeave(ReadOnlySpan<char> tag)
    {
        if (!_open.TryPeek(out var open) || !tag.SequenceEqual(open.Tag)) return false;
        Change(_open.Pop().Before);
        return true;
    }

    private void Change(LetterStyle style)
    {
        // If a text has more looks than a byte can count, the rest of it keeps the last one.
        if (_styles.Count <= byte.MaxValue) _styles.Add(style);
    }
}
