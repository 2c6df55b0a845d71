using System.Text;
using SkiaSharp;
using Face = HarfBuzzSharp.Face;
using Shaper = HarfBuzzSharp.Font;

namespace Farmstead.Engine;

/// <summary>
/// A font file. Characters that the main font lacks are looked for in the game's other fonts, then in those of the system.
/// </summary>
public sealed class Font : EngineObject
{
    private static readonly Lazy<Font> TheMain = new(OpenMain);

    private readonly Dictionary<int, Glyph> _glyphs = [];
    private readonly Lazy<Shaper> _shaper;

    internal Font(string file, int index)
    {
        Typeface = SKTypeface.FromFile(file, index) ?? throw new FileNotFoundException($"The font {file} cannot be read.", file);
        Name = Typeface.FamilyName;
        using var font = new SKFont(Typeface, 1);
        Ascent = -font.Metrics.Ascent;
        Descent = font.Metrics.Descent;
        CapHeight = font.Metrics.CapHeight > 0 ? font.Metrics.CapHeight : Ascent * 0.7f;
        _shaper = new Lazy<Shaper>(MakeShaper);
    }

    /// <summary>Open Sans ExtraBold, which everything is written in.</summary>
    public static Font Main => TheMain.Value;

    /// <summary>The fonts that were needed so far for characters that the main one lacks.</summary>
    public IReadOnlyList<Font> Fallbacks => this == Main ? SystemFonts.Opened : [];

    /// <summary>The folder with the game's fonts, beside the program.</summary>
    internal static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "fonts");

    internal SKTypeface Typeface { get; }

    /// <summary>How far letters of size 1 reach from the base line up and down.</summary>
    internal float Ascent { get; }

    internal float Descent { get; }

    internal float CapHeight { get; }

    internal Shaper Shaper => _shaper.Value;

    /// <summary>Opens a file among the game's own fonts.</summary>
    public static Font Open(string fileName) => new(Path.Combine(Folder, fileName), index: 0);

    /// <summary>Forgets the pixels of all letters. Texts that are still seen make theirs again.</summary>
    public void ForgetGlyphs()
    {
        if (EngineHost.IsRunning) EngineHost.Current.Drawing.Pictures.Glyphs.Forget(this);
    }

    /// <summary>
    /// The shape of a letter or other character in this font, and how far the next one stands from it at font size 1.
    /// </summary>
    internal Glyph GlyphOf(Rune character)
    {
        if (_glyphs.TryGetValue(character.Value, out var known)) return known;
        using var font = new SKFont(Typeface, 1) { LinearMetrics = true, Hinting = SKFontHinting.None, Subpixel = true };
        var id = font.GetGlyph(character.Value);
        Span<float> widths = stackalloc float[1];
        font.GetGlyphWidths([id], widths, []);
        return _glyphs[character.Value] = new Glyph(id, widths[0]);
    }

    internal bool Has(Rune character) => GlyphOf(character).Id != 0;

    /// <summary>The font that a character is written in: this one, a fallback, or this one again with an empty box.</summary>
    internal Font For(Rune character) => Has(character) ? this : SystemFonts.Find(character) ?? this;

    private static Font OpenMain()
    {
        try
        {
            return Open("OpenSans-ExtraBold.ttf");
        }
        catch (FileNotFoundException missing) when (SystemFonts.Find(new Rune('A')) is { } other)
        {
            Log.Error($"{missing.Message} All texts are written in {other.Name}.");
            return other;
        }
    }

    private Shaper MakeShaper()
    {
        using var data = Typeface.OpenStream(out var index);
        var bytes = SkiaSharp.HarfBuzz.BlobExtensions.ToHarfBuzzBlob(data);
        var face = new Face(bytes, index) { UnitsPerEm = Typeface.UnitsPerEm };
        return new Shaper(face);
    }

    internal readonly record struct Glyph(ushort Id, float Advance);
}
