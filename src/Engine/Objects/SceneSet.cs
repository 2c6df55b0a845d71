namespace Farmstead.Engine;

/// <summary>All loaded scenes. Objects made without a parent belong to the active one.</summary>
public sealed class SceneSet
{
    private readonly List<Scene> _loaded = [new Scene("Start")];
    private Scene _active;

    internal SceneSet() => _active = _loaded[0];

    public IReadOnlyList<Scene> Loaded => _loaded;

    /// <summary>Objects that survive scene loads.</summary>
    public Scene Survivors { get; } = new("Survivors");

    public Scene Active
    {
        get => _active;
        set => _active = _loaded.Contains(value) ? value : throw new InvalidOperationException($"The scene {value.Name} is not loaded.");
    }

    /// <summary>Loads the scene file that begins with <paramref name="index"/>, in place of all others, at the start of the next frame.</summary>
    public SceneLoad Load(int index) => throw new NotImplementedException();

    /// <summary>Loads a scene beside the others; it becomes active once <see cref="SceneLoad.MayActivate"/> is set.</summary>
    public SceneLoad LoadBeside(int index, bool mayActivate = true) => throw new NotImplementedException();

    /// <summary>Destroys a scene's objects at the start of the next frame.</summary>
    public SceneLoad Unload(Scene scene) => throw new NotImplementedException();

    /// <summary>The first active object of exactly that name, in all scenes and among the survivors.</summary>
    public SceneObject? Find(string name) => throw new NotImplementedException();

    /// <summary>Every running component of the class, in all scenes and among the survivors.</summary>
    public List<T> FindAll<T>() where T : class => throw new NotImplementedException();

    internal void Keep(SceneObject root) => throw new NotImplementedException();

    /// <summary>Carries out the loads and unloads that were asked for.</summary>
    internal void Step() { }

    internal void UnloadAll() { }
}

/// <summary>A scene load or unload under way: ask it each frame, or wait for it in a routine.</summary>
public sealed class SceneLoad
{
    /// <summary>0 to 1; stands at 0.9 while activation is held back.</summary>
    public float Progress { get; internal set; }

    public bool MayActivate { get; set; }

    public bool IsDone { get; internal set; }

    public Scene? Scene { get; internal set; }
}
