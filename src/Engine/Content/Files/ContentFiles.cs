namespace Farmstead.Engine;

/// <summary>The files of the content folder: which asset stands where, read on first use.</summary>
internal sealed class ContentFiles
{
    private const string Each = "each";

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
        foreach (var (path, file) in FindFiles("Resources", ".jsonc")) _files[path["Resources/".Length..]] = file;
        foreach (var (path, file) in FindFiles("Sounds", ".jsonc")) _files[path] = file;
        foreach (var (path, _) in FindFiles("Art", ".svg")) Pictures.Add(path);
        foreach (var (path, file) in FindFiles("Scenes", ".jsonc")) Scenes[path] = file;
    }

    /// <summary>The paths of all pictures, from "Art/" on.</summary>
    public HashSet<string> Pictures { get; } = [];

    /// <summary>The files of scenes by path, from "Scenes/" on.</summary>
    public Dictionary<string, string> Scenes { get; } = [];

    /// <summary>The assets that other content has referred to so far, other than to build on them.</summary>
    public HashSet<string> Asked { get; } = [];

    /// <summary>The configs that others have been built on so far.</summary>
    public HashSet<string> Bases { get; } = [];

    /// <summary>The paths of all assets, in order. Reads every file, since it may hold several.</summary>
    public IReadOnlyList<string> FindAll()
    {
        ReadAll();
        return Sort(_files.Keys.SelectMany(path => EntriesOf(path)?.Select(e => $"{path}/{e.Key.Text}") ?? [path]));
    }

    /// <summary>The paths of the assets or pictures that lie directly in a folder, in order.</summary>
    public IReadOnlyList<string> FindIn(string folder)
    {
        var found = _files.Keys.Where(IsInside).Where(path => !HoldsSeveral(path)).Concat(Pictures.Where(IsInside));
        return Sort(found.Concat(EntriesOf(folder)?.Select(e => $"{folder}/{e.Key.Text}") ?? []));

        bool IsInside(string path) => path.LastIndexOf('/') == folder.Length && path.StartsWith(folder, StringComparison.Ordinal);
    }

    /// <summary>The value written for an asset; none when there is no such asset or its file cannot be read.</summary>
    public Node? Find(string asset)
    {
        if (!_assets.TryGetValue(asset, out var node)) _assets.Add(asset, node = ReadAsset(asset));
        return node;
    }

    /// <summary>Whether a file has the path of an asset. It is not read.</summary>
    public bool HasFile(string asset) => _files.ContainsKey(asset);

    /// <summary>Whether the game's content has no such asset. One whose file cannot be read was reported already.</summary>
    public bool Lacks(string asset)
    {
        return !Pictures.Contains(asset) && Find(asset) is null && !IsBroken(asset) && !IsBroken(FolderOf(asset));

        bool IsBroken(string path) => _files.TryGetValue(path, out var file) && Read(path, file) is null;
    }

    /// <summary>
    /// Forgets the values of files that were read: together they take more memory than everything that is made from them.
    /// </summary>
    public void Forget()
    {
        _read.Clear();
        _assets.Clear();
    }

    public Node? ReadScene(string path) => Read(path, Scenes[path]);

    /// <summary>Reports assets that stand in two files, of which the game sees one.</summary>
    public void CheckDoubles()
    {
        foreach (var path in _files.Keys)
            foreach (var (key, _) in EntriesOf(path) ?? [])
                if (_files.TryGetValue($"{path}/{key.Text}", out var other))
                    _mistakes.Add(key, $"{path}/{key.Text} stands in {NameOf(other)}, too.");
    }

    /// <summary>A file as messages name it, so that editors find it in the repository.</summary>
    public string NameOf(string file) => $"{_shownFolder}/{Path.GetRelativePath(_folder, file).Replace('\\', '/')}";

    private static string FolderOf(string asset) => asset[..Math.Max(asset.LastIndexOf('/'), 0)];

    private static string[] Sort(IEnumerable<string> paths) => [.. paths.Distinct().Order(StringComparer.Ordinal)];

    private Node? ReadAsset(string asset)
    {
        if (_files.TryGetValue(asset, out var file) && EntriesOf(asset) is null) return Read(asset, file);
        var folder = FolderOf(asset);
        var name = asset[(folder.Length + 1)..];
        if (EntriesOf(folder)?.FirstOrDefault(e => e.Key.Text == name) is not { } entry) return null;
        var shared = (Read(folder, _files[folder]) as TableNode)?.Find(Each) as TableNode;
        return shared is not null && entry.Value is TableNode own ? shared.For(own.Source).With(own).MovedTo(own) : entry.Value;
    }

    /// <summary>
    /// Most files show at a glance that they hold a single asset: the game's first links lead to all of its windows.
    /// </summary>
    private bool HoldsSeveral(string path) =>
        (_read.ContainsKey(_files[path]) || NodeParser.MayHave(_files[path], NodeParser.Assets)) && EntriesOf(path) is not null;

    /// <summary>The assets in a content file that holds several of them; none for any other path.</summary>
    private IReadOnlyList<Entry>? EntriesOf(string path)
    {
        if (!_files.TryGetValue(path, out var file) || Read(path, file) is not TableNode table) return null;
        if (table.Find("class") is not null || table.Find(NodeParser.Assets) is not { } assets) return null;
        foreach (var (key, _) in table.Entries)
            if (key.Text is not (Each or NodeParser.Assets))
                _mistakes.Add(key, $"A file with several assets has only \"{Each}\" and \"{NodeParser.Assets}\", not \"{key.Text}\".");
        if (table.Find(Each) is { } each and not TableNode) _mistakes.Add(each, $"Expected an object, not {each.Kind}.");
        if (assets is TableNode named) return named.Entries;
        _mistakes.Add(assets, $"Expected an object with the names of the assets, not {assets.Kind}.");
        return [];
    }

    /// <summary>Reads all content files that nobody has read yet, on all cores of the processor.</summary>
    private void ReadAll()
    {
        var unread = _files.Where(file => !_read.ContainsKey(file.Value)).ToArray();
        var read = new (Node? Node, MistakeList Mistakes)[unread.Length];
        Parallel.For(0, unread.Length, i =>
        {
            var mistakes = new MistakeList();
            read[i] = (NodeParser.Read(unread[i].Value, new Source(NameOf(unread[i].Value), unread[i].Key), mistakes), mistakes);
        });
        for (var i = 0; i < unread.Length; i++)
        {
            _read.Add(unread[i].Value, read[i].Node);
            foreach (var mistake in read[i].Mistakes.TakeNews()) _mistakes.Add(mistake);
        }
    }

    private Node? Read(string path, string file)
    {
        if (!_read.TryGetValue(file, out var node))
            _read.Add(file, node = NodeParser.Read(file, new Source(NameOf(file), path), _mistakes));
        return node;
    }

    private IEnumerable<(string Path, string File)> FindFiles(string part, string ending)
    {
        var folder = Path.Combine(_folder, part);
        if (!Directory.Exists(folder)) yield break;
        foreach (var file in Directory.EnumerateFiles(folder, "*" + ending, SearchOption.AllDirectories))
            yield return (Path.GetRelativePath(_folder, file).Replace('\\', '/')[..^ending.Length], file);
    }
}
