using System.Text.RegularExpressions;

namespace Farmstead.Engine;

/// <summary>
/// Compares the languages: none may miss a text that another one has, and each says the same numbers and shows a picture.
/// </summary>
internal sealed partial class LanguageCheck(string contentFolder, ContentFiles files, MistakeList mistakes)
{
    private const string Pictures = "Art/";

    /// <summary>The most missing texts that are named: a translation that has only begun lacks thousands.</summary>
    private const int MostNamed = 20;

    /// <summary>
    /// A text that is so many times as long as its translation stands in a place that was made for the short one.
    /// </summary>
    private const int MostTimesAsLong = 3;

    /// <summary>So many words are a sentence, and no name.</summary>
    private const int LeastSentence = 4;

    /// <summary>A text of so few letters fits nearly everywhere.</summary>
    private const int LeastLong = 16;

    private readonly string _folder = Path.GetFullPath(Path.Combine(contentFolder, "Texts"));

    public void Run()
    {
        if (!Directory.Exists(_folder)) return;
        var languages = Directory.GetDirectories(_folder).Order(StringComparer.Ordinal).ToDictionary(f => f, ReadTexts);
        var all = languages.SelectMany(static language => language.Value.Select(text => (text.Key, Language: language.Key, text.Value)))
            .GroupBy(static text => text.Key).Select(static same => same.First()).ToList();
        foreach (var (folder, texts) in languages)
        {
            var missing = all.FindAll(text => !texts.ContainsKey(text.Key));
            foreach (var (_, other, text) in missing.Take(MostNamed)) ReportMissing(folder, other, text.Key);
            if (missing.Count > MostNamed)
                mistakes.Add(new Mistake(files.NameOf(folder), 1, 1, $"{missing.Count - MostNamed} more texts are missing; the game says them in English."));
        }
        if (languages.GetValueOrDefault(Path.Combine(_folder, TextStore.Fallback)) is { } english) FindUntranslated(languages, english);
        foreach (var same in languages.Values.SelectMany(static texts => texts)
            .GroupBy(static text => text.Key, static text => (TextNode)text.Value.Value))
            Compare([.. same]);
    }

    [GeneratedRegex(@"\p{L}+")]
    private static partial Regex Word();

    [GeneratedRegex("""<(?<end>/?)(?<name>[a-z]+)(="?(?<value>[^">]*)"?)?>""")]
    private static partial Regex Tag();

    /// <summary>
    /// Reports whole sentences that another language says in English. Names and short words may well be the same.
    /// </summary>
    private void FindUntranslated(Dictionary<string, Dictionary<string, Entry>> languages, Dictionary<string, Entry> english)
    {
        foreach (var (folder, texts) in languages)
        {
            // Another country's English has most texts in common.
            if (Path.GetFileName(folder).StartsWith(TextStore.Fallback, StringComparison.Ordinal)) continue;
            foreach (var (key, text) in texts)
                if (text.Value is TextNode said && (english.GetValueOrDefault(key)?.Value as TextNode)?.Text == said.Text
                    && Word().Count(said.Text) >= LeastSentence)
                    mistakes.Add(said, "This text is still in English.");
        }
    }

    /// <summary>What is wrong with the tags of a text, such as one that is never closed; none if nothing is.</summary>
    private string? FindTagMistake(string text)
    {
        var open = new Stack<string>();
        foreach (Match tag in Tag().Matches(text))
        {
            var (name, value) = (tag.Groups["name"].Value, tag.Groups["value"].Value);
            if (!TextMarkup.Tags.Contains(name)) return $"There is no tag <{name}>.{Nearest.Hint(name, TextMarkup.Tags)}";
            if (name == "sprite" && !files.Pictures.Contains(value))
                return $"There is no picture {value}.{Nearest.Hint(value, files.Pictures)}";
            if (name == "color" && tag.Groups["end"].Length == 0 && !TextMarkup.TryReadColor(value, out _)) return $"\"{value}\" is no colour.";
            if (tag.Groups["end"].Length > 0 && (!open.TryPop(out var begun) || begun != name)) return $"</{name}> ends nothing.";
            if (tag.Groups["end"].Length == 0 && name != "sprite") open.Push(name);
        }
        return open.TryPeek(out var last) ? $"<{last}> is never ended: it needs </{last}>." : null;
    }

    /// <summary>Compares the translations of one text with each other, to find mistakes.</summary>
    private void Compare(TextNode[] same)
    {
        if (Array.Exists(same, static text => text.Text.StartsWith(Pictures, StringComparison.Ordinal)))
        {
            foreach (var text in same)
                if (!files.Pictures.Contains(text.Text))
                    mistakes.Add(text, $"There is no picture {text.Text}.{Nearest.Hint(text.Text, files.Pictures)}");
            return;
        }
        foreach (var text in same)
        {
            if (text.Text.Length == 0 && Array.Exists(same, static other => other.Text.Length > 0))
                mistakes.Add(text, "This text is empty.");
            if (FindTagMistake(text.Text) is { } complaint) mistakes.Add(text, complaint);
        }
        if (same.OrderByDescending(static text => text.Text.Length).Take(2).ToList() is [var longest, { Text.Length: > 0 } other]
            && longest.Text.Length > Math.Max(LeastLong, MostTimesAsLong * other.Text.Length))
            mistakes.Add(longest, $"This text is much longer than \"{other.Text}\" in {other.Source.File}: it would hardly fit.");
        (TextNode Text, SortedSet<string> Names)? first = null;
        foreach (var text in same)
        {
            var names = Placeholders.FindIn(text.Text);
            if (names.FirstOrDefault(static name => name.Length == 0 || !name.All(char.IsAsciiDigit)) is { } wrong)
                mistakes.Add(
                    text, $"{{{wrong}}} is never filled: write {{0}} for what the game puts in first, {{1}} for the next.");
            else if (first is null) first = (text, names);
            else if (!names.SetEquals(first.Value.Names))
                mistakes.Add(
                    text, $"This text has {Placeholders.Show(names)}, but the one in {first.Value.Text.Source.File} has {Placeholders.Show(first.Value.Names)}.");
        }
    }

    private Dictionary<string, Entry> ReadTexts(string folder)
    {
        var texts = new Dictionary<string, Entry>();
        foreach (var file in Directory.GetFiles(folder, "*.jsonc").Order(StringComparer.Ordinal))
        {
            var source = new Source(files.NameOf(file), Path.GetFileName(file));
            if (NodeParser.Read(file, source, mistakes) is not { } root) continue;
            if (root is not TableNode table)
            {
                mistakes.Add(root, $"Expected an object with a text for each key, not {root.Kind}.");
                continue;
            }
            foreach (var entry in table.Entries)
            {
                var (key, value) = entry;
                if (value is not TextNode) mistakes.Add(value, $"Expected a text, not {value.Kind}.");
                else if (!texts.TryAdd(key.Text, entry))
                    mistakes.Add(key, $"\"{key.Text}\" stands in {texts[key.Text].Key.Source.File}, too.");
            }
        }
        return texts;
    }

    /// <summary>The complaint about a text that a language lacks belongs to the file in which the text should stand.</summary>
    private void ReportMissing(string folder, string otherFolder, TextNode key)
    {
        var file = Path.Combine(folder, key.Source.Asset);
        var place = files.NameOf(File.Exists(file) ? file : folder);
        var text = $"The text \"{key.Text}\" is missing; {Path.GetFileName(otherFolder)} has it in {key.Source.Asset}.";
        mistakes.Add(new Mistake(place, 1, 1, text));
    }
}
