using System.Reflection;

namespace Farmstead.Engine;

/// <summary>Everything below the content folder, read on first use: one object for each asset and process.</summary>
public sealed class ContentStore
{
    internal ContentStore(string folder, IReadOnlyList<Assembly> assemblies) => Folder = folder;

    public string Folder { get; }

    /// <summary>
    /// The asset of a path below Resources without ending, or of a picture or sound ("Art/...", "Sounds/..."). A template
    /// answers as its root object or as a component of it. None when there is no such asset.
    /// </summary>
    public T? Load<T>(string path) where T : class => Load(path, typeof(T)) as T;

    public object? Load(string path, Type type) => throw new NotImplementedException();

    /// <summary>As <see cref="Load{T}"/>, delivered at the start of a later frame.</summary>
    public Task<T?> LoadLater<T>(string path) where T : class => throw new NotImplementedException();

    /// <summary>Forgets a template or picture; it can be loaded again. Config assets keep their state and stay.</summary>
    public void Release(EngineObject asset) => throw new NotImplementedException();

    /// <summary>
    /// The root objects of the scene file that begins with <paramref name="index"/>, made anew and still outside any scene:
    /// <see cref="SceneSet"/> brings them to life.
    /// </summary>
    internal (string Name, IReadOnlyList<SceneObject> Roots) ReadScene(int index) => throw new NotImplementedException();

    internal void DeliverLoads() { }
}
