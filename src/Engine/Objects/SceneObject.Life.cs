namespace Farmstead.Engine;

public sealed partial class SceneObject
{
    /// <summary>Copies this object with everything below it, under <paramref name="parent"/> with its local values kept.</summary>
    public SceneObject Instantiate(SceneObject? parent = null) => Copier.Copy(this, parent, null);

    /// <summary>Copies this object to a place in the world.</summary>
    public SceneObject Instantiate(Vector3 position, Quaternion rotation, SceneObject? parent = null) =>
        Copier.Copy(this, parent, (position, rotation));

    /// <summary>Destroys the object and everything below it at the end of the frame; it reads as missing at once.</summary>
    public void Destroy() => Lifecycle.Destroy(this);

    /// <summary>Destroys the object after so many seconds of game time.</summary>
    public void Destroy(float seconds) => Lifecycle.DestroyLater(this, seconds);

    public void DestroyNow() => Lifecycle.DestroyNow(this);

    /// <summary>Keeps a root object, and everything below it, through all scene loads.</summary>
    public void KeepThroughScenes() => EngineHost.Current.Scenes.Keep(this);
}

/// <summary>Copying by a component gives the same component of the copy.</summary>
public static class InstantiateExtensions
{
    public static T Instantiate<T>(this T template, SceneObject? parent = null) where T : Component =>
        (T)template.Object.Instantiate(parent).Get(template.GetType())!;

    public static T Instantiate<T>(this T template, Vector3 position, Quaternion rotation, SceneObject? parent = null) where T : Component =>
        (T)template.Object.Instantiate(position, rotation, parent).Get(template.GetType())!;
}
