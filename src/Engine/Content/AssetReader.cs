using System.Collections;
using System.Reflection;

namespace Farmstead.Engine;

/// <summary>
/// Makes assets from their files. All assets that refer to each other are made first and filled afterwards, so that they may
/// refer to each other in circles.
/// </summary>
internal sealed class AssetReader
{
    private readonly ConfigComposer _configs;
    private readonly TemplateComposer _templates;
    private readonly ClassNames _classes;
    private readonly ValueReader _values;
    private readonly ObjectBuilder _builder;
    private readonly Dictionary<string, EngineObject?> _assets = [];
    private readonly Dictionary<string, WeakReference<EngineObject>> _released = [];
    private readonly Queue<(Type Class, Node Written, Action Fill)> _toFill = new();
    private readonly List<(ConfigAsset Asset, Node Written)> _toCheck = [];
    private readonly List<(ICheckedAmongAll Part, Node Written)> _toCheckTogether = [];
    private bool _isFilling;

    public AssetReader(string folder, IReadOnlyList<Assembly> assemblies)
    {
        Files = new ContentFiles(folder, Mistakes);
        _classes = new ClassNames(assemblies, Mistakes);
        _configs = new ConfigComposer(Files, Mistakes);
        _templates = new TemplateComposer(Files, _classes, Mistakes);
        _values = new ValueReader(_classes, new ReferenceReader(this, Files, _classes, Mistakes), Mistakes);
        _builder = new ObjectBuilder(_values, _classes, Mistakes);
    }

    public ContentFiles Files { get; }

    public MistakeList Mistakes { get; } = new();

    /// <summary>Whether every object that can check itself does so after it was read from its content file.</summary>
    public bool IsChecking
    {
        get;
        init
        {
            field = value;
            _values.Links = value ? [] : null;
        }
    }

    /// <summary>
    /// Finds the asset of a path, which stays empty until <see cref="Finish"/>; none when there is no such asset or it is
    /// broken.
    /// </summary>
    public EngineObject? Find(string path)
    {
        if (_assets.TryGetValue(path, out var known) && (known is null || known.Exists())) return known;
        var isAlive = _released.Remove(path, out var released) && released.TryGetTarget(out known) && known.Exists();
        return _assets[path] = isAlive ? known : Make(path);
    }

    public bool IsTemplate(string path) => Files.Find(path) is TableNode written && _templates.IsTemplate(written);

    /// <summary>Whether a part of a template's root object is missing because it could not be read.</summary>
    public bool IsIncomplete(string path) => _templates.Find(path)?.IsIncomplete == true;

    /// <summary>Forgets an asset as soon as nobody refers to it any more.</summary>
    public void Release(EngineObject asset)
    {
        foreach (var (path, known) in _assets)
        {
            if (known != asset) continue;
            _assets.Remove(path);
            _released[path] = new WeakReference<EngineObject>(asset);
            return;
        }
    }

    /// <summary>
    /// Forgets each template as soon as nobody refers to it any more, and all that was read to make assets. Files are read again
    /// when something new is made from them.
    /// </summary>
    public void ReleaseTemplates()
    {
        // Nothing is forgotten while objects are still being made: they may need these templates and texts.
        if (_isFilling || _toFill.Count > 0) return;
        foreach (var (path, released) in _released)
            if (!released.TryGetTarget(out _)) _released.Remove(path);
        foreach (var (path, asset) in _assets)
        {
            if (asset is not SceneObject) continue;
            _assets.Remove(path);
            _released[path] = new WeakReference<EngineObject>(asset);
        }
        _templates.ForgetAll();
        _configs.ForgetAll();
        Files.Forget();
    }

    /// <summary>Fills the fields of the assets and scenes that were made, and of the assets that they refer to.</summary>
    public void Finish()
    {
        // An asset that is loaded while another one is being filled gets filled by the call that already runs.
        if (_isFilling || _toFill.Count == 0) return;
        _isFilling = true;
        var filled = new List<(Node Asset, IReadOnlyList<(object Target, Node Written)> Parts)>();
        while (_toFill.TryDequeue(out var next))
        {
            Guard(next.Class, next.Written, next.Fill);
            filled.Add((next.Written, _values.TakeFilled()));
        }
        _isFilling = false;
        // Assets are finished in reverse order: one that others refer to was made after them, but should be ready before them.
        for (var i = filled.Count - 1; i >= 0; i--)
            foreach (var (target, written) in filled[i].Parts)
                Guard(target.GetType(), written, () => Tell(target, written, filled[i].Asset));
    }

    /// <summary>Checks assets for mistakes that can only be found when everything has been read.</summary>
    public void CheckTogether()
    {
        CheckLinks();
        CheckIds();
        CheckWholeLists();
        List<ConfigAsset> all = [.. _toCheck.Select(static read => read.Asset)];
        CheckSkins([.. all.OfType<Rig>()]);
        foreach (var (part, written) in _toCheckTogether)
            Guard(part.GetType(), written, () => Complain(part.FindMistakes(all), written));
    }

    private void CheckLinks()
    {
        foreach (var (written, wanted) in _values.Links?.ToList() ?? [])
            if (Find(written.AssetPath) is { } asset && !wanted.IsInstanceOfType(asset) && (asset as SceneObject)?.Get(wanted) is null)
                Mistakes.Add(written, $"{written.AssetPath} is no {Words.Name(wanted)}.");
        Finish();
    }

    private void CheckWholeLists()
    {
        // What is only there to build others on is no part of the game.
        var used = _toCheck.FindAll(read => Files.Asked.Contains(read.Asset.AssetPath) || !Files.Bases.Contains(read.Asset.AssetPath));
        foreach (var (list, _) in used)
            foreach (var field in AuthoredType.Of(list.GetType()).Fields.Where(static field => field.IsWhole))
                foreach (var (asset, written) in used)
                    if (CollectionTypes.ItemOf(field.Type)!.IsInstanceOfType(asset) && !((IList)field.Get(list)!).Contains(asset))
                        Mistakes.Add(written, $"{asset.AssetPath} is missing among the \"{field.Key}\" of {list.AssetPath}: it would never come.");
    }

    private void CheckSkins(List<Rig> figures)
    {
        foreach (var written in _values.Skins)
            Complain(Rig.FindUnknownSkins(figures, written.Text), written);
    }

    private void CheckIds()
    {
        var known = new Dictionary<(Type, string, string), string>();
        foreach (var (asset, written) in _toCheck)
            foreach (var field in AuthoredType.Of(asset.GetType()).Fields)
                foreach (var id in field.FindIds(asset))
                {
                    var said = (field.DistinctAmong!, field.Key, id);
                    if (!known.TryAdd(said, asset.AssetPath))
                        Mistakes.Add(written, $"{known[said]} has the {field.Key} \"{id}\", too: {field.Confused} would take them for one.");
                }
    }

    /// <summary>Lists all assets and pictures by path, without loading them.</summary>
    public IEnumerable<(string Path, bool IsTemplate)> ListAll()
    {
        foreach (var path in Files.FindAll())
            yield return (path, IsTemplate(path));
        foreach (var path in Files.Pictures.Order(StringComparer.Ordinal)) yield return (path, false);
    }

    /// <summary>The root objects of a scene, made anew; none when its file cannot be read.</summary>
    public IReadOnlyList<SceneObject>? MakeScene(string path)
    {
        if (Files.ReadScene(path) is not { } written) return null;
        if (written is not ListNode objects)
        {
            Mistakes.Add(written, $"Expected a list of objects, not {written.Kind}.");
            return null;
        }
        var plan = _templates.ComposeScene(objects);
        var tree = new ObjectTree();
        var roots = plan.Children.ConvertAll(child => _builder.Make(child, tree));
        _toFill.Enqueue(
            (typeof(SceneObject), written, () => plan.Children.ForEach(child => _builder.Fill(child, tree, written))));
        Finish();
        return roots;
    }

    private EngineObject? Make(string path)
    {
        if (Files.Pictures.Contains(path)) return EngineHost.Current.Drawing.Pictures.Get(path);
        if (Files.Find(path) is not { } written) return null;
        return written is TableNode table && _templates.IsTemplate(table) ? MakeTemplate(path) : MakeConfig(path);
    }

    private SceneObject? MakeTemplate(string path)
    {
        if (_templates.Find(path) is not { } plan) return null;
        var tree = new ObjectTree();
        var root = _builder.Make(plan, tree);
        _toFill.Enqueue((typeof(SceneObject), plan.Written, () =>
        {
            _builder.Fill(plan, tree, plan.Written);
            _templates.Forget(path);
        }));
        return root;
    }

    private ConfigAsset? MakeConfig(string path)
    {
        if (_configs.Find(path) is not { } fields) return null;
        if (fields.Find("class") is not TextNode name)
        {
            Mistakes.Add(fields, "A config asset names its \"class\".");
            return null;
        }
        if (_classes.FindToMake(name, typeof(ConfigAsset)) is not { } type) return null;
        if (_classes.Make(type, name) is not ConfigAsset asset) return null;
        asset.AssetPath = path;
        asset.Name = path[(path.LastIndexOf('/') + 1)..];
        if (IsChecking) _toCheck.Add((asset, fields));
        _toFill.Enqueue((type, fields, () => _values.Fill(asset, fields, new Site(null, null, Asset: fields))));
        return asset;
    }

    private void Tell(object target, Node written, Node asset)
    {
        (target as ILoaded)?.OnLoaded();
        if (!IsChecking) return;
        if (target is ISelfChecking checking) Complain(checking.FindMistakes(), written, asset);
        if (target is ICheckedAmongAll part) _toCheckTogether.Add((part, written));
    }

    private void Complain(IEnumerable<string> complaints, Node written, Node? asset = null)
    {
        foreach (var complaint in complaints)
        {
            // What a complaint says first in quotation marks may be the id of one entry, such as a goal: there it can be mended.
            var named = complaint.Split('"') is [_, var id, ..] ? FindEntries(written, id).Take(2).ToList() : [];
            // An asset that builds on another file gives its own name first.
            var place = asset is not null && asset.Source.File != written.Source.File
                && complaint.StartsWith($"{asset.Source.Name}:", StringComparison.Ordinal) ? asset : written;
            Mistakes.Add(named is [var entry] ? entry : place, complaint);
        }
    }

    private static IEnumerable<Node> FindEntries(Node written, string id) => written switch
    {
        TableNode table when (table.Find("id") as TextNode)?.Text == id => [table],
        TableNode table => table.Entries.SelectMany(entry => FindEntries(entry.Value, id)),
        ListNode list => list.Items.SelectMany(item => FindEntries(item, id)),
        _ => [],
    };

    /// <summary>
    /// Lets code of a game class work on a value from a content file. If the code fails, that is reported as a mistake of the
    /// file.
    /// </summary>
    private void Guard(Type user, Node written, Action call)
    {
        try
        {
            call();
        }
        catch (NullReferenceException) when (IsChecking && Mistakes.HasAny)
        {
            // What could not be read is missing wherever it is used, and was named already.
        }
        catch (Exception exception)
        {
            Mistakes.Add(written, $"{Words.Name(user)} cannot use this: {exception.Message}");
        }
    }
}
