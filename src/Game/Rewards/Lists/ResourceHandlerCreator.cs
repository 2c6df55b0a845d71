namespace Farmstead.Rewards;

/// <summary>
/// Makes the stores of the player's things that are components: they live on one object, which survives all scenes.
/// </summary>
public static class ResourceHandlerCreator
{
    private const string RootName = "ResourceHandlers";

    private static readonly PerHost<Place> Kept = new();

    /// <summary>The store of the player's things that has a certain class; it is made when it is first asked for.</summary>
    public static T GetHandler<T>() where T : Component, new()
    {
        var root = Kept.Value.Root;
        if (!root.Exists())
        {
            Kept.Value.Root = root = new SceneObject(RootName);
            root.KeepThroughScenes();
        }
        return root.Get<T>() ?? root.Add<T>();
    }

    private sealed class Place
    {
        public SceneObject? Root { get; set; }
    }
}
