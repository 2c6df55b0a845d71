using System.Collections.Concurrent;

namespace Farmstead.Engine;

/// <summary>Reads the whole content folder as the game would, and lists everything that is wrong with it.</summary>
public sealed class ContentChecker
{
    private readonly string _folder;
    private readonly AssetReader _reader;

    public ContentChecker(ContentStore content)
    {
        _folder = content.Folder;
        _reader = content.CreateCheckingReader();
    }

    /// <summary>A line for each mistake: "file(line,column): error: text", ordered by file and line.</summary>
    public IReadOnlyList<string> FindMistakes()
    {
        foreach (var asset in _reader.Files.FindAll())
        {
            _reader.Find(asset);
            _reader.Finish();
        }
        foreach (var scene in _reader.Files.Scenes.Keys) _reader.MakeScene(scene);
        _reader.Files.CheckDoubles();
        CheckSceneNumbers();
        new LanguageCheck(_folder, _reader.Files, _reader.Mistakes).Run();
        CheckPictures();
        return [.. _reader.Mistakes.TakeNews()
            .OrderBy(m => m.File, StringComparer.Ordinal).ThenBy(m => m.Line).ThenBy(m => m.Column).Select(m => m.ToString())];
    }

    private void CheckSceneNumbers()
    {
        var known = new Dictionary<string, string>();
        foreach (var (path, file) in _reader.Files.Scenes.OrderBy(s => s.Key, StringComparer.Ordinal))
        {
            var (name, number) = (_reader.Files.NameOf(file), path["Scenes/".Length..].Split('-')[0]);
            if (!path.Contains('-') || !number.All(char.IsAsciiDigit))
                _reader.Mistakes.Add(new Mistake(name, 1, 1, "A scene's file begins with its number, such as \"2-Market\"."));
            else if (!known.TryAdd(number, name))
                _reader.Mistakes.Add(new Mistake(name, 1, 1, $"{known[number]} has the number {number}, too."));
        }
    }

    private void CheckPictures()
    {
        var found = new ConcurrentBag<Mistake>();
        Parallel.ForEach(_reader.Files.Pictures, picture =>
        {
            var file = Path.GetFullPath(Path.Combine(_folder, picture + ".svg"));
            if (SvgCheck.Find(file) is var (line, column, text))
                found.Add(new Mistake(_reader.Files.NameOf(file), line, column, text));
        });
        foreach (var mistake in found) _reader.Mistakes.Add(mistake);
    }
}
