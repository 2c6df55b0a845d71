using System.Runtime.InteropServices;
using System.Text;

namespace Farmstead.Engine;

/// <summary>One drawn letter of a text, or a small picture between the letters. Measures are for letters of size 1.</summary>
/// <param name="Character">The first character that the shape stands for.</param>
/// <param name="Offset">How far the shape lies from its place on the base line.</param>
/// <param name="Style">A number in the styles of the text.</param>
internal readonly record struct Letter(Font Font, ushort Glyph, char Character, float Advance, Vector2 Offset, byte Style)
{
    public bool IsSpace => Character is ' ' or '\n' or '\t';
}

/// <summary>One line of a text: its letters, without the spaces at the end.</summary>
/// <param name="EndsParagraph">No wrapping ended it, but a line feed or the text's end.</param>
internal readonly record struct TextLine(int First, int End, float Width, bool EndsParagraph);

/// <summary>
/// A text as letters in lines. Reading the text is the expensive part and happens when it changes; breaking it into lines is
/// cheap, so a size can be tried. Everything is measured for letters of size 1.
/// </summary>
internal sealed class TextLayout
{
    private const float Tolerance = 0.01f;

    /// <summary>Has no width: where a line may end in languages that write no spaces between words, such as Thai.</summary>
    private const char BreakMark = '\u200B';

    private readonly TextMarkup _markup = new();
    private readonly List<Letter> _letters = [];
    private readonly List<TextLine> _lines = [];

    public ReadOnlySpan<Letter> Letters => CollectionsMarshal.AsSpan(_letters);

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);

    public ReadOnlySpan<LetterStyle> Styles => _markup.Styles;

    /// <summary>The distance from the base line of one line of text to that of the next.</summary>
    public static float LineHeight => Font.Main.Ascent + Font.Main.Descent;

    /// <summary>The width of the widest line when the text was last wrapped.</summary>
    public float Width { get; private set; }

    /// <param name="shapes">
    /// Whether letters are joined as their script wants it. Off for texts that were put in visual order before.
    /// </param>
    public void Read(string text, Font font, bool shapes)
    {
        _markup.Read(text);
        _letters.Clear();
        var characters = _markup.Characters;
        var joins = shapes && TextShaper.IsNeeded(characters);
        for (var start = 0; start < characters.Length;)
        {
            var end = start;
            var used = FontAt(characters, ref end, font);
            if (used is null)
            {
                AddMark(characters[start], start);
                start = end;
                continue;
            }
            for (var next = end; next < characters.Length && FontAt(characters, ref next, font) == used;) end = next;
            if (joins) TextShaper.Shape(characters, start, end, used, _markup.StyleOf, _letters);
            else AddPlain(characters, start, end, used);
            start = end;
        }
    }

    /// <summary>Breaks the text into lines of at most this width; a single word may be wider.</summary>
    public void Wrap(float width)
    {
        _lines.Clear();
        Width = 0;
        var (first, breakAt) = (0, 0);
        var x = 0f;
        for (var i = 0; i < _letters.Count; i++)
        {
            var letter = _letters[i];
            if (letter.Character == '\n')
            {
                AddLine(first, i, endsParagraph: true);
                (first, breakAt, x) = (i + 1, i + 1, 0);
                continue;
            }
            if (i > first && MayBreakBefore(i)) breakAt = i;
            x += letter.Advance;
            if (x <= width + Tolerance || letter.IsSpace || breakAt <= first) continue;
            AddLine(first, breakAt, endsParagraph: false);
            first = breakAt;
            x = 0;
            for (var moved = first; moved <= i; moved++) x += _letters[moved].Advance;
        }
        AddLine(first, _letters.Count, endsParagraph: true);
    }

    /// <summary>
    /// Finds the font for the character at a position in a text, and moves the position on behind it; none for a character that
    /// is no letter.
    /// </summary>
    private static Font? FontAt(ReadOnlySpan<char> characters, ref int position, Font font)
    {
        Rune.DecodeFromUtf16(characters[position..], out var rune, out var length);
        position += length;
        return rune.Value is '\n' or TextMarkup.SpriteMark ? null : font.For(rune);
    }

    private bool MayBreakBefore(int index)
    {
        var (before, here) = (_letters[index - 1], _letters[index]);
        if (here.IsSpace) return false;
        return before.IsSpace || before.Character is '-' or BreakMark || IsIdeograph(before.Character) || IsIdeograph(here.Character);
    }

    // Whether a character is Japanese, Chinese or Korean: lines of these may break between any two letters.
    private static bool IsIdeograph(char character) => character is >= '\u3040' and <= '\u9FFF' or >= '\uAC00' and <= '\uD7AF';

    private void AddLine(int first, int end, bool endsParagraph)
    {
        while (end > first && _letters[end - 1].IsSpace) end--;
        var width = 0f;
        for (var i = first; i < end; i++) width += _letters[i].Advance;
        _lines.Add(new TextLine(first, end, width, endsParagraph));
        Width = Math.Max(Width, width);
    }

    private void AddPlain(ReadOnlySpan<char> characters, int start, int end, Font font)
    {
        while (start < end)
        {
            Rune.DecodeFromUtf16(characters[start..end], out var rune, out var length);
            var (id, advance) = font.GlyphOf(rune);
            _letters.Add(new Letter(font, id, characters[start], advance, default, _markup.StyleOf[start]));
            start += length;
        }
    }

    private void AddMark(char character, int position)
    {
        var style = _markup.StyleOf[position];
        var advance = _markup.Styles[style].Sprite is { } sprite ? InlinePicture.AdvanceOf(sprite) : 0;
        _letters.Add(new Letter(Font.Main, 0, character, advance, default, style));
    }
}

/// <summary>How a small picture stands between the letters.</summary>
internal static class InlinePicture
{
    private const float Height = 1.1f;
    private const float BelowLine = 0.2f;
    private const float Gap = 0.06f;

    public static float AdvanceOf(Sprite sprite) => Height * sprite.Size.X / sprite.Size.Y + 2 * Gap;

    /// <summary>
    /// The area that a picture within a text takes up beside letters of size 1, seen from its place on the base line.
    /// </summary>
    public static Area AreaOf(Sprite sprite) => new(Gap, -BelowLine, AdvanceOf(sprite) - 2 * Gap, Height);
}
