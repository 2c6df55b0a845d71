using System.Text;

namespace Farmstead.Engine;

/// <summary>
/// Finds fonts for characters of other scripts: the game's own for those that it must be able to write everywhere, else among
/// those that the player's system has installed.
/// </summary>
internal static class SystemFonts
{
    /// <summary>
    /// A font of macOS with a box for every character: it would be found before the fonts that can write the character.
    /// </summary>
    private const string Boxes = "LastResort";

    private static readonly string[] Endings = [".ttf", ".otf", ".ttc"];

    // The system's fonts that are tried first: those that look best beside the main font, and those that cover the large
    // scripts.
    private static readonly string[] Preferred =
        ["NotoSans", "DejaVuSans-Bold", "msyh", "YuGoth", "meiryo", "malgun", "PingFang", "Hiragino", "segoeui", "Arial"];

    private static readonly List<Font> Fonts = [];
    private static readonly HashSet<int> Unknown = [];
    private static Queue<string>? _unopened;

    public static IReadOnlyList<Font> Opened => Fonts;

    public static Font? Find(Rune character)
    {
        foreach (var font in Fonts)
            if (font.Has(character)) return font;
        if (Unknown.Contains(character.Value)) return null;

        _unopened ??= new Queue<string>(FindFiles());
        var passed = new List<string>();
        var found = FindUnopened(character, passed);
        // Fonts that lack this character may have characters of another script.
        foreach (var file in passed) _unopened.Enqueue(file);
        if (found is null)
        {
            Unknown.Add(character.Value);
            Log.Warning($"No font of this machine has the character {character} (U+{character.Value:X4}).");
        }
        return found;
    }

    private static Font? FindUnopened(Rune character, List<string> passed)
    {
        while (_unopened!.TryDequeue(out var file))
        {
            Font font;
            try
            {
                font = new Font(file, 0);
            }
            catch (Exception exception) when (exception is IOException or InvalidOperationException)
            {
                continue;
            }
            if (font.Has(character))
            {
                Fonts.Add(font);
                return font;
            }
            font.Typeface.Dispose();
            passed.Add(file);
        }
        return null;
    }

    private static IEnumerable<string> FindFiles()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders =
        [
            Environment.GetFolderPath(Environment.SpecialFolder.Fonts), "/usr/share/fonts", "/usr/local/share/fonts",
            "/System/Library/Fonts", "/Library/Fonts", Path.Combine(home, ".local/share/fonts"), Path.Combine(home, ".fonts"),
            Path.Combine(home, "Library/Fonts"),
        ];
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return FontsIn([Font.Folder]).Concat(FontsIn(folders));

        IEnumerable<string> FontsIn(IEnumerable<string> places) => places.Where(Directory.Exists).Distinct()
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*", options))
            .Where(static file => Endings.Contains(Path.GetExtension(file).ToLowerInvariant())
                && !Path.GetFileName(file).StartsWith(Boxes, StringComparison.Ordinal))
            .OrderBy(Rank).ThenBy(static file => file, StringComparer.Ordinal);
    }

    private static int Rank(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        var index = Array.FindIndex(Preferred, preferred => name.StartsWith(preferred, StringComparison.OrdinalIgnoreCase));
        return (index < 0 ? Preferred.Length : index) * 4 + (Says("Italic") || Says("Oblique") ? 2 : 0)
            + (Says("Bold") || Says("Black") ? 0 : 1);

        bool Says(string word) => name.Contains(word, StringComparison.OrdinalIgnoreCase);
    }
}
