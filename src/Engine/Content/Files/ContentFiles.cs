using System.Globalization;

namespace Farmstead.Engine;

/// <summary>The files of the content folder: which asset stands where, read on first use.</summary>
internal sealed class ContentFiles
{
    private const string Ending = ".jsonc";
    private const string PictureEnding = ".svg";

    private readonly string _folder;
    private readonly string _shownFolder;
    private readonly MistakeList _mistakes;
    private readonly Dictionary<string, string> _files = [];
    private readonly Dictionary<string, Node?> _read = [];
    private readonly Dictionary<string, Node?> _assets = [];

    public ContentFiles(string folder, MistakeList mistakes)
    {
        _folder = Path.GetFullPath(folder);
        _shownFolder = Path.GetFileName(Path.TrimEndingDirectorySeparator(_folder));
        _mistakes = mistakes;
        foreach (var (path, file) in Enumerate("Resources", Ending)) _files[path["Resources/".Length..]] = file;
        foreach (var (path, file) in Enumerate("Sounds", Ending)) _files[path] = file;
        foreach (var (path, _) in Enumerate("Art", PictureEnding)) Pictures.Add(path);
        foreach (var (path, file) in Enumerate("Scenes", Ending)) Scenes[path] = file;
    }

    /// <summary>Pictures by path, from "Art/" on.</summary>
    public HashSet<string> Pictures { get; } = [];

    /// <summary>The files of scenes, from "Scenes/" on.</summary>
    public Dictionary<string, string> Scenes { get; } = [];

    /// <summary>The paths of all assets, in order. Reads every file that may hold several.</summary>
    public IReadOnlyList<string> FindAll() =>
        [.. _files.Keys.SelectMany(path => Entries(path) is { } entries ? entries.Select(e => $"{path}/{e.Key.Text}") : [path]).Distinct().Order(StringComparer.Ordinal)];

    /// <summary>The paths of the assets or pictures that lie directly in a folder, by name.</summary>
    public IReadOnlyList<string> FindIn(string folder)
    {
        var found = _files.Keys.Concat(Pictures).Where(IsInside).Where(path => !_files.ContainsKey(path) || Entries(path) is null);
        if (_files.ContainsKey(folder) && Entries(folder) is { } entries) found = found.Concat(entries.Select(e => $"{folder}/{e.Key.Text}"));
        return [.. found.Distinct().Order(StringComparer.Ordinal)];

        bool IsInside(string path) => path.LastIndexOf('/') == folder.Length && path.StartsWith(folder, StringComparison.Ordinal);
    }

    /// <summary>What was written for an asset; none when there is no such asset or its file cannot be read.</summary>
    public Node? Find(string asset)
    {
        if (!_assets.TryGetValue(asset, out var node)) _assets.Add(asset, node = ReadAsset(asset));
        return node;
    }

    public Node? ReadScene(string path) => Read(path, Scenes[path]);

    /// <summary>Reports what the game would never find: the second of two assets or scenes of one name.</summary>
    public void CheckNames()
    {
        var numbers = new Dictionary<string, string>();
        foreach (var (path, file) in Scenes.OrderBy(s => s.Key, StringComparer.Ordinal))
        {
            var number = path["Scenes/".Length..].Split('-')[0];
            if (!path.Contains('-') || !int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out _))
                _mistakes.Add(new Mistake(NameOf(file), 1, 1, "A scene's file begins with its number, such as \"2-Market\"."));
            else if (!numbers.TryAdd(number, file))
                _mistakes.Add(new Mistake(NameOf(file), 1, 1, $"{NameOf(numbers[number])} has the number {number}, too."));
        }
        foreach (var path in _files.Keys)
        {
            if (Entries(path) is not { } entries) continue;
            foreach (var (key, _) in entries)
                if (_files.TryGetValue($"{path}/{key.Text}", out var other)) _mistakes.Add(key, $"{path}/{key.Text} stands in {NameOf(other)}, too.");
        }
    }

    /// <summary>A file as messages name it, so that editors find it in the repository.</summary>
    public string NameOf(string file) => $"{_shownFolder}/{Path.GetRelativePath(_folder, file).Replace('\\', '/')}";

    private Node? ReadAsset(string asset)
    {
        if (_files.TryGetValue(asset, out var file) && Entries(asset) is null) return Read(asset, file);
        var slash = asset.LastIndexOf('/');
        if (slash < 0 || !_files.TryGetValue(asset[..slash], out file) || Entries(asset[..slash]) is not { } entries) return null;
        var source = new Source(NameOf(file), asset);
        foreach (var (key, value) in entries)
        {
            if (key.Text != source.Name) continue;
            var written = value.For(source);
            var shared = (Read(asset[..slash], file) as TableNode)?.Find("each") as TableNode;
            return shared is not null && written is TableNode own ? shared.For(source).With(own) : written;
        }
        return null;
    }

    /// <summary>The assets of a file that is a folder; none for a file that is an asset itself.</summary>
    private IReadOnlyList<Entry>? Entries(string path)
    {
        if (Read(path, _files[path]) is not TableNode table || table.Find("class") is not null || table.Find("assets") is not { } assets) return null;
        foreach (var entry in table.Entries)
            if (entry.Key.Text is not ("each" or "assets"))
                _mistakes.Add(entry.Key, $"A file with several assets has only \"each\" and \"assets\", not \"{entry.Key.Text}\".");
        if (table.Find("each") is { } each and not TableNode) _mistakes.Add(each, $"\"each\" is an object, not {each.Kind}.");
        if (assets is TableNode named) return named.Entries;
        _mistakes.Add(assets, $"\"assets\" is an object with the names of the assets, not {assets.Kind}.");
        return [];
    }

    private Node? Read(string path, string file)
    {
        if (_read.TryGetValue(file, out var node)) return node;
        try
        {
            node = NodeParser.Parse(File.ReadAllBytes(file), new Source(NameOf(file), path), _mistakes);
        }
        catch (IOException exception)
        {
            _mistakes.Add(new Mistake(NameOf(file), 1, 1, exception.Message));
        }
        return _read[file] = node;
    }

    private IEnumerable<(string Path, string File)> Enumerate(string part, string ending)
    {
        var folder = Path.Combine(_folder, part);
        if (!Directory.Exists(folder)) yield break;
        foreach (var file in Directory.EnumerateFiles(folder, "*" + ending, SearchOption.AllDirectories))
            yield return (Path.GetRelativePath(_folder, file).Replace('\\', '/')[..^ending.Length], file);
    }
}
