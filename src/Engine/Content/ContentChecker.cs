using System.Collections.Concurrent;

namespace Farmstead.Engine;

/// <summary>Reads the whole content folder as the game would, and lists everything that is wrong with it.</summary>
public sealed class ContentChecker
{
    private readonly ContentStore _content;
    private readonly string _folder;
    private readonly AssetReader _reader;

    public ContentChecker(ContentStore content)
    {
        _content = content;
        _folder = content.Folder;
        _reader = content.CreateCheckingReader();
    }

    /// <summary>Whether the content folder holds all that the game's code asks for by name.</summary>
    public bool IsWholeGame { get; init; }

    /// <summary>
    /// A line for each mistake: "file(line,column): error: text", ordered by file and line. While files cannot be read, only they
    /// are named.
    /// </summary>
    public IReadOnlyList<string> FindMistakes()
    {
        foreach (var asset in _reader.Files.FindAll())
        {
            _reader.Find(asset);
            _reader.Finish();
        }
        foreach (var scene in _reader.Files.Scenes.Keys) _reader.MakeScene(scene);
        _reader.CheckTogether();
        _reader.Files.CheckDoubles();
        CheckSceneNumbers();
        if (IsWholeGame) CheckRequests();
        new LanguageCheck(_folder, _reader.Files, _reader.Mistakes).Run();
        CheckPictures();
        if (IsWholeGame) CheckUses();
        // What is only there to build others on may lack fields that its classes need: the others can fill them in.
        _reader.Mistakes.Excuse(asset =>
            !_reader.Files.Asked.Contains(asset) && (_reader.Files.Bases.Contains(asset) || _reader.IsTemplate(asset)));
        var found = _reader.Mistakes.TakeNews();
        var unreadable = Array.FindAll(found, static mistake => mistake.IsUnreadable);
        return [.. (unreadable.Length > 0 ? unreadable : found)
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

    private void CheckRequests()
    {
        if (!_content.HasScene(0))
            AddMissing("Scenes", "The game begins with the scene 0, which is missing: a file such as \"0-Loading\".");
        foreach (var request in _content.Assemblies.SelectMany(CodeRequests.FindAssets))
        {
            var path = request.Paths[0];
            if (request.Paths.FirstOrDefault(p => !_reader.Files.Lacks(p)) is { } found) _reader.Files.Asked.Add(found);
            else if (!request.IsOptional)
                AddMissing("Resources", $"There is no asset {path}, which the game looks for by that name.");
        }
    }

    /// <summary>Reports what was made and then forgotten where it belongs: a new offer, or the numbers of a stall.</summary>
    private void CheckUses()
    {
        foreach (var path in _reader.Files.FindAll())
            if (!_reader.Files.Asked.Contains(path) && !_reader.Files.Bases.Contains(path)
                && _reader.Find(path) is ConfigAsset asset && !asset.GetType().IsDefined(typeof(ChoiceAttribute), inherit: true))
                _reader.Mistakes.Add(_reader.Files.Find(path)!, $"Nothing uses {path}.");
    }

    private void AddMissing(string folder, string text) =>
        _reader.Mistakes.Add(new Mistake(_reader.Files.NameOf(Path.GetFullPath(Path.Combine(_folder, folder))), 1, 1, text));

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
