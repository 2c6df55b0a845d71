namespace Farmstead.Engine;

/// <summary>Compares the languages: none may miss a text that another one has.</summary>
internal sealed class LanguageCheck(string contentFolder, ContentFiles files, MistakeList mistakes)
{
    private readonly string _folder = Path.GetFullPath(Path.Combine(contentFolder, "Texts"));

    public void Run()
    {
        if (!Directory.Exists(_folder)) return;
        var languages = Directory.GetDirectories(_folder).Order(StringComparer.Ordinal).ToDictionary(f => f, ReadTexts);
        foreach (var (folder, texts) in languages)
            foreach (var (otherFolder, others) in languages)
                foreach (var (key, written) in others)
                    if (!texts.ContainsKey(key)) ReportMissing(folder, otherFolder, written);
    }

    private Dictionary<string, TextNode> ReadTexts(string folder)
    {
        var texts = new Dictionary<string, TextNode>();
        foreach (var file in Directory.GetFiles(folder, "*.jsonc").Order(StringComparer.Ordinal))
        {
            var source = new Source(files.NameOf(file), Path.GetFileName(file));
            if (NodeParser.Read(file, source, mistakes) is not { } root) continue;
            if (root is not TableNode table)
            {
                mistakes.Add(root, $"Expected an object with a text for each key, not {root.Kind}.");
                continue;
            }
            foreach (var (key, value) in table.Entries)
            {
                if (value is not TextNode) mistakes.Add(value, $"Expected a text, not {value.Kind}.");
                else if (!texts.TryAdd(key.Text, key))
                    mistakes.Add(key, $"\"{key.Text}\" stands in {texts[key.Text].Source.File}, too.");
            }
        }
        return texts;
    }

    /// <summary>The complaint belongs to the file in which the text should stand.</summary>
    private void ReportMissing(string folder, string otherFolder, TextNode key)
    {
        var file = Path.Combine(folder, key.Source.Asset);
        var place = files.NameOf(File.Exists(file) ? file : folder);
        var text = $"The text \"{key.Text}\" is missing; {Path.GetFileName(otherFolder)} has it in {key.Source.Asset}.";
        mistakes.Add(new Mistake(place, 1, 1, text));
    }
}
