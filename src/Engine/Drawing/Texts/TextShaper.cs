using System.Globalization;
using Buffer = HarfBuzzSharp.Buffer;

namespace Farmstead.Engine;

/// <summary>
/// Joins letters as their script and font want it: pairs move together, Arabic letters connect, marks find places.
/// </summary>
internal static class TextShaper
{
    private static readonly Buffer Buffer = new();

    /// <summary>
    /// Fitting letters to their neighbours changes something only where letters meet; numbers and prices are spared the effort.
    /// </summary>
    public static bool IsNeeded(ReadOnlySpan<char> characters)
    {
        for (var i = 1; i < characters.Length; i++)
            if (char.IsLetter(characters[i]) && char.IsLetter(characters[i - 1]) || IsMark(characters[i])) return true;
        return false;
    }

    /// <summary>Adds the shapes of characters in one font, in the order in which they are seen.</summary>
    public static void Shape(
        ReadOnlySpan<char> characters, int start, int end, Font font, ReadOnlySpan<byte> styleOf, List<Letter> letters)
    {
        Buffer.ClearContents();
        Buffer.AddUtf16(characters, start, end - start);
        Buffer.GuessSegmentProperties();
        font.Shaper.Shape(Buffer);
        var unit = 1f / font.Typeface.UnitsPerEm;
        var glyphs = Buffer.GetGlyphInfoSpan();
        var positions = Buffer.GetGlyphPositionSpan();
        for (var i = 0; i < glyphs.Length; i++)
        {
            var source = (int)glyphs[i].Cluster;
            ref readonly var position = ref positions[i];
            letters.Add(new Letter(
                font, (ushort)glyphs[i].Codepoint, characters[source], position.XAdvance * unit,
                new Vector2(position.XOffset, position.YOffset) * unit, styleOf[source]));
        }
    }

    private static bool IsMark(char character) =>
        char.GetUnicodeCategory(character) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;
}
