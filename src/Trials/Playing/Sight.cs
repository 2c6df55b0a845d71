using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>Finds the things on the screen that would answer a press, and where a finger meets them.</summary>
internal sealed class Sight
{
    /// <summary>
    /// Where the automatic player tries to touch a thing on the screen, as shares of what is seen of it: in the middle first.
    /// </summary>
    private static readonly float[] Places = [0.5f, 0.3f, 0.7f, 0.12f, 0.88f];

    private readonly List<SceneObject> _things = [];
    private readonly HashSet<SceneObject> _known = [];

    private static ReadOnlySpan<DrawEntry> Entries => EngineHost.Current.Drawing.Order.Entries;

    /// <summary>All things on the screen that answer a press, those in front first.</summary>
    public IReadOnlyList<SceneObject> Things => _things;

    /// <summary>Finds anew which things on the screen answer a press.</summary>
    public void Look()
    {
        _things.Clear();
        _known.Clear();
        var entries = Entries;
        for (var i = entries.Length - 1; i >= 0; i--)
            if (FindAnswering(entries[i]) is { } thing && _known.Add(thing)) _things.Add(thing);
    }

    /// <summary>All components of a kind on the things that are seen on the screen.</summary>
    public IEnumerable<T> All<T>() where T : class
    {
        foreach (var thing in _things)
            if (thing.Exists() && thing.Get<T>() is { } found) yield return found;
    }

    /// <summary>
    /// A feature's button on the main screen, or the button that unfolds the row in which it is hidden; none while the feature
    /// is closed.
    /// </summary>
    public SceneObject? FindButton<T>() where T : Component => All<T>().FirstOrDefault()?.Object
        ?? LocalGameManager.Instance.CurrentScreen?.Object.GetFirstBelow<T>()?.Object.GetAbove<FoldedButtons>()?.Opener.Object;

    /// <summary>Finds a button for the automatic player by its name, since it has no class of its own.</summary>
    public SceneObject? FindButton(string name) => _things.Find(thing => thing.Name == name)
        ?? LocalGameManager.Instance.CurrentScreen?.Object.Find(name)?.GetAbove<FoldedButtons>()?.Opener.Object;

    /// <summary>The place where the tutorial wants the player to press; it takes no press elsewhere.</summary>
    public static Vector2? FindHint() =>
        ScreensManager.Instance.GetExistedScreen(nameof(CommonTutorialMaskPopup))
            is CommonTutorialMaskPopup { PointedPlace: { } place }
        ? place : null;

    /// <summary>
    /// Finds where on the screen a press of the automatic player reaches a thing, such as a button, and nothing else; none
    /// while something covers it.
    /// </summary>
    public static Vector2? FindPoint(SceneObject thing)
    {
        var entries = Entries;
        for (var i = entries.Length - 1; i >= 0; i--)
        {
            if (FindAnswering(entries[i]) != thing) continue;
            var seen = OnScreen(entries[i]).Intersect(Screen.Seen);
            foreach (var down in Places)
                foreach (var across in Places)
                {
                    var point = seen.Min + seen.Size * new Vector2(across, down);
                    if (FindTouched(point) == thing) return point;
                }
        }
        return null;
    }

    /// <summary>The object that answers when the player touches a drawn thing.</summary>
    private static SceneObject? FindAnswering(in DrawEntry entry)
    {
        // A tap on a sign in the level counts as one on the thing that the sign stands on.
        if (entry.Canvas?.Get<Raycaster>() is null) return (entry.Object.GetAbove<IClickComponent>() as Component)?.Object;
        if (entry.Drawable is not Graphic { IsPointerTarget: true } || entry.Object.Layer == Layers.IgnoreRaycast) return null;
        var handler = EventDispatch.FindHandler<IPointerClick>(entry.Object);
        return handler?.Get<Pressable>() is { CanBePressed: false } ? null : handler;
    }

    /// <summary>The object that a press is meant for, as the game itself decides it.</summary>
    private static SceneObject? FindTouched(Vector2 point)
    {
        if (PointerHits.IsOverInterface(point, out var topmost)) return EventDispatch.FindHandler<IPointerClick>(topmost.Object);
        return Camera.Level is { } camera ? Colliders.FindTopmost(camera.ScreenToWorld(point), ~0)?.Object : null;
    }

    private static Area OnScreen(in DrawEntry entry)
    {
        var world = entry.Drawable.WorldBounds;
        return entry.InLevel && Camera.Level is { } camera ? camera.WorldToScreen(world) : world;
    }
}
