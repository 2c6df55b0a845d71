namespace Farmstead.Engine;

/// <summary>All loaded scenes. Objects made without a parent belong to the active scene.</summary>
public sealed class SceneSet
{
    private const int MostPasses = 8;

    private readonly List<Scene> _loaded = [new Scene("Start")];
    private readonly List<SceneLoad> _asked = [];
    private Scene _active;
    private bool _isWide;

    internal SceneSet() => _active = _loaded[0];

    public IReadOnlyList<Scene> Loaded => _loaded;

    /// <summary>Objects that survive scene loads.</summary>
    public Scene Survivors { get; } = new("Survivors");

    public Scene Active
    {
        get => _active;
        set => _active = _loaded.Contains(value)
            ? value
            : throw new InvalidOperationException($"The scene {value.Name} is not loaded.");
    }

    /// <summary>
    /// Loads the scene file that begins with <paramref name="index"/>, in place of all others, at the start of the next frame.
    /// </summary>
    public SceneLoad Load(int index) => Ask(new SceneLoad(index, replacesAll: true) { MayActivate = true });

    /// <summary>
    /// Loads a scene beside the others. Its objects come to life once <see cref="SceneLoad.MayActivate"/> is set.
    /// </summary>
    public SceneLoad LoadBeside(int index, bool mayActivate = true) =>
        Ask(new SceneLoad(index, replacesAll: false) { MayActivate = mayActivate });

    /// <summary>Destroys the objects at the start of the next frame.</summary>
    public SceneLoad Unload(Scene scene) => Ask(new SceneLoad(scene));

    /// <summary>The first active object of exactly that name, also among those that outlive their scenes.</summary>
    public SceneObject? Find(string name)
    {
        foreach (var scene in All())
            foreach (var root in scene.Roots)
                if (FindBelow(root, name) is { } found) return found;
        return null;
    }

    /// <summary>Every running component of a class, also on objects that outlive their scenes.</summary>
    public List<T> FindAll<T>() where T : class
    {
        var found = new List<T>();
        foreach (var scene in All())
            foreach (var root in scene.Roots) root.GetBelow(found);
        found.RemoveAll(static c => c is Component { IsRunning: false });
        return found;
    }

    internal void Keep(SceneObject root)
    {
        if (root.Scene == Survivors) return;
        if (root.Parent is not null)
            throw new InvalidOperationException($"{root.Path} is not a root object: keep its root {root.Root.Name} instead.");
        root.Scene?.RemoveRoot(root);
        root.SetScene(Survivors);
        Survivors.AddRoot(root);
    }

    /// <summary>Loads and unloads the scenes that were asked for.</summary>
    internal void Step()
    {
        for (var i = 0; i < _asked.Count; i++)
        {
            var load = _asked[i];
            try
            {
                Advance(load);
            }
            catch (Exception exception)
            {
                Log.Error(exception, $"Loading scene {load.Index}");
                load.IsDone = true;
            }
            if (load.IsDone) _asked.RemoveAt(i--);
        }
        if (_isWide == Screen.IsWide) return;
        _isWide = Screen.IsWide;
        WindowForms.Fit(All().SelectMany(static scene => scene.Roots), areNew: false);
    }

    internal void UnloadAll()
    {
        _asked.Clear();
        foreach (var scene in _loaded.ToArray()) Empty(scene);
        Empty(Survivors);
    }

    private static SceneObject? FindBelow(SceneObject candidate, string name)
    {
        if (!candidate.Active || candidate.IsDestroyed) return null;
        if (candidate.Name == name) return candidate;
        foreach (var child in candidate.Children)
            if (FindBelow(child, name) is { } found) return found;
        return null;
    }

    /// <summary>Destroys all objects, also those that are made while others end, unless that goes on for ever.</summary>
    private static void Empty(Scene scene)
    {
        for (var pass = 0; pass < MostPasses && scene.Roots.Count > 0; pass++)
            foreach (var root in scene.Roots.ToArray()) Lifecycle.DestroyNow(root);
    }

    private IEnumerable<Scene> All() => [.. _loaded, Survivors];

    private SceneLoad Ask(SceneLoad load)
    {
        _asked.Add(load);
        return load;
    }

    private void Remove(Scene doomed)
    {
        Empty(doomed);
        _loaded.Remove(doomed);
        if (_active == doomed) _active = _loaded.Count > 0 ? _loaded[0] : AddScene("Empty");
    }

    private void Advance(SceneLoad load)
    {
        if (load.Unloading is { } doomed)
        {
            Remove(doomed);
            load.Finish(null);
            return;
        }
        load.Content ??= EngineHost.Current.Content.ReadScene(load.Index);
        if (load.Content is not var (name, roots))
        {
            load.Finish(null);
            return;
        }
        load.Progress = SceneLoad.HeldProgress;
        if (!load.MayActivate) return;

        if (load.ReplacesAll)
        {
            foreach (var old in _loaded.ToArray()) Empty(old);
            _loaded.Clear();
        }
        var scene = AddScene(name);
        if (load.ReplacesAll) _active = scene;
        foreach (var root in roots)
        {
            root.SetScene(scene);
            scene.AddRoot(root);
        }
        if (_isWide) WindowForms.Fit(roots, areNew: true);
        Lifecycle.SceneLoaded(scene);
        load.Finish(scene);
    }

    private Scene AddScene(string name)
    {
        var scene = new Scene(name);
        _loaded.Add(scene);
        return scene;
    }
}

/// <summary>A scene load or unload under way: ask it each frame, or wait for it in a routine.</summary>
public sealed class SceneLoad : IWait
{
    internal const float HeldProgress = 0.9f;

    internal SceneLoad(int index, bool replacesAll)
    {
        Index = index;
        ReplacesAll = replacesAll;
    }

    internal SceneLoad(Scene unloading) => Unloading = unloading;

    /// <summary>How far the scene is loaded, 0 to 1; stands at 0.9 while activation is held back.</summary>
    public float Progress { get; internal set; }

    /// <summary>Whether the loaded objects may come to life. Until then none of them does anything.</summary>
    public bool MayActivate { get; set; }

    public bool IsDone { get; internal set; }

    /// <summary>The loaded scene; none before the load is done, or when the scene's file could not be read.</summary>
    public Scene? Scene { get; private set; }

    bool IWait.IsOver => IsDone;

    internal int Index { get; }

    internal bool ReplacesAll { get; }

    internal Scene? Unloading { get; }

    internal (string Name, IReadOnlyList<SceneObject> Roots)? Content { get; set; }

    internal void Finish(Scene? scene)
    {
        Scene = scene;
        Progress = 1;
        IsDone = true;
    }
}
