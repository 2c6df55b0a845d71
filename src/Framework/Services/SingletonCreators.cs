namespace Farmstead.Services;

/// <summary>A way to make the one object of a service.</summary>
public abstract class SingletonCreator<T> where T : class
{
    public abstract T? Create();
}

/// <summary>Makes a service of the game by its constructor alone.</summary>
public sealed class DefaultSingletonCreator<T> : SingletonCreator<T> where T : class, new()
{
    public override T Create() => new();
}

/// <summary>Makes one of the game's services on a new, empty object.</summary>
public sealed class ComponentSingletonAutoCreator<T> : SingletonCreator<T> where T : Component, new()
{
    public override T Create() => new SceneObject(typeof(T).Name).Add<T>();
}

/// <summary>
/// Finds a service on an object of its class's name in a scene; else makes a copy of its template; else a new object.
/// </summary>
public sealed class ComponentSingletonCreator<T> : SingletonCreator<T> where T : Component, new()
{
    public const string ResourcesPath = "Prefabs/";

    public override T? Create()
    {
        if (Scenes.Find(typeof(T).Name)?.Get<T>() is { } existing) return existing;
        return Content.Load<SceneObject>(ResourcesPath + typeof(T).Name) is { } template
            ? template.Instantiate().Get<T>()
            : new ComponentSingletonAutoCreator<T>().Create();
    }
}

/// <summary>Makes a service from a copy of its template; without one there is no service.</summary>
public sealed class ComponentSingletonResourceCreator<T> : SingletonCreator<T> where T : Component
{
    public const string ResourcesPath = "Prefabs/";

    public override T? Create()
    {
        if (Content.Load<SceneObject>(ResourcesPath + typeof(T).Name) is { } template) return template.Instantiate().Get<T>();
        Log.Error($"No file in \"Resources/Prefabs/\" for singleton named {typeof(T).Name}");
        return null;
    }
}
