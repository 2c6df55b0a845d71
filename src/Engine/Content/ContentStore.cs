using System.Reflection;

namespace Farmstead.Engine;

/// <summary>
/// The game's content: everything below the content folder, read on first use, with a single object for each asset while the
/// program runs.
/// </summary>
public sealed class ContentStore
{
    private readonly Queue<(int Frame, Action Load)> _asked = new();
    private AssetReader? _reader;
    private byte[]? _guids;
    private Task? _preparing;
    private (int Index, IReadOnlyList<SceneObject>? Roots)? _prepared;

    internal ContentStore(string folder, IReadOnlyList<Assembly> assemblies)
    {
        Folder = folder;
        Assemblies = assemblies;
    }

    public string Folder { get; }

    internal IReadOnlyList<Assembly> Assemblies { get; }

    internal AssetReader Reader
    {
        get
        {
            EndPreparation();
            return _reader ??= new AssetReader(Folder, Assemblies);
        }
    }

    /// <summary>
    /// The map from identifiers to assets that <see cref="GuidsFile"/> has written for this content; none before that.
    /// </summary>
    public byte[]? Guids
    {
        get
        {
            EndPreparation();
            return _guids;
        }
        internal set => _guids = value;
    }

    /// <summary>
    /// The asset of a path below Resources without ending, or of a picture or sound ("Art/...", "Sounds/..."). A template
    /// answers as its root object or as a component of it. None when there is no such asset.
    /// </summary>
    public T? Load<T>(string path) where T : class => Load(path, typeof(T)) as T;

    public object? Load(string path, Type type)
    {
        var asset = Reader.Find(path);
        Reader.Finish();
        LogMistakes();
        return type.IsInstanceOfType(asset) ? asset : (asset as SceneObject)?.Get(type);
    }

    /// <summary>
    /// Writes the map of identifiers and reads the first scene on another thread, for a program that opens its window meanwhile.
    /// Whoever needs content earlier waits for it.
    /// </summary>
    public void Prepare(IDisk disk, int scene) => _preparing = Task.Run(() =>
    {
        // Whether the map of identifiers still holds is found out meanwhile, since that takes a look at every file.
        var stamp = Task.Run(() => GuidsFile.StampOf(this));
        if (FindScene(scene) is { } path) _prepared = (scene, Reader.MakeScene(path));
        GuidsFile.Write(disk, this, stamp.Result);
    });

    /// <summary>
    /// Loads an asset as <see cref="Load(string, Type)"/> does, but delivers it at the start of a later frame.
    /// </summary>
    public Task<object?> LoadLater(string path, Type type)
    {
        var loaded = new Signal<object?>();
        _asked.Enqueue((Clock.Frame, () => loaded.Set(Load(path, type))));
        return loaded.Task;
    }

    /// <summary>
    /// Forgets a template as soon as nobody refers to it; it can be loaded again. Config assets keep their state and stay.
    /// </summary>
    public void Release(EngineObject asset)
    {
        if (asset is SceneObject or Component) Reader.Release((asset as Component)?.Object ?? asset);
    }

    /// <summary>
    /// Forgets all templates that nobody refers to, and the text of all files that were read. To be called at the end of the
    /// game's start and where a place is left: what is needed next is mostly still there.
    /// </summary>
    public void ReleaseTemplates() => Reader.ReleaseTemplates();

    public bool HasScene(int index) => FindScene(index) is not null;

    /// <summary>
    /// The root objects of the scene file that begins with <paramref name="index"/>, made anew and still outside any scene:
    /// <see cref="SceneSet"/> brings them to life. None when there is no such file or it cannot be read, which is logged.
    /// </summary>
    internal (string Name, IReadOnlyList<SceneObject> Roots)? ReadScene(int index)
    {
        if (FindScene(index) is not { } path)
        {
            Log.Error($"There is no scene {index}: no file in {Folder}/Scenes begins with \"{index}-\".");
            return null;
        }
        var prepared = _prepared;
        _prepared = null;
        var roots = prepared?.Index == index ? prepared.Value.Roots : Reader.MakeScene(path);
        LogMistakes();
        return roots is null ? null : (NameOf(path), roots);
    }

    /// <summary>Loads the assets that were asked for before this frame, and hands them over.</summary>
    internal void DeliverLoads()
    {
        // A scene that came to life in this very frame may have asked for assets already: those wait for the next frame.
        while (_asked.TryPeek(out var next) && next.Frame < Clock.Frame) _asked.Dequeue().Load();
    }

    /// <summary>An asset reader that has read nothing yet and checks all that it reads.</summary>
    internal AssetReader CreateCheckingReader()
    {
        EndPreparation();
        return new AssetReader(Folder, Assemblies) { IsChecking = true };
    }

    /// <summary>Waits until the content is prepared, even if that fails, since the preparation needs a running host.</summary>
    internal void Close()
    {
        if (_preparing is { } preparing) Task.WaitAny(preparing);
    }

    private void EndPreparation()
    {
        if (_preparing is not { } preparing || preparing.Id == Task.CurrentId) return;
        preparing.GetAwaiter().GetResult();
        _preparing = null;
    }

    private static string NameOf(string scenePath) => scenePath[(scenePath.IndexOf('-') + 1)..];

    private string? FindScene(int index) =>
        Reader.Files.Scenes.Keys.FirstOrDefault(
            path => path.StartsWith(FormattableString.Invariant($"Scenes/{index}-"), StringComparison.Ordinal));

    private void LogMistakes()
    {
        foreach (var mistake in Reader.Mistakes.TakeNews()) Log.Error(mistake.ToString());
    }
}
