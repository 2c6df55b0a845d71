using System.Runtime.InteropServices;

namespace Farmstead.Engine;

/// <summary>
/// Everything that is seen, from back to front: first the level, then the interface. Each is one sorted list of places: by
/// sorting layer and order; in the level then by depth, the nearer last, and by height, the lower last; then by hierarchy. What
/// stands below a canvas or a sorting group shares its place. Hit tests go through the same list from its end.
/// </summary>
public sealed class DrawOrder
{
    private readonly List<DrawPlace> _places = [];

    // Unused places in the drawing order are kept for later. Those of the interface hold hundreds of things and stay apart:
    // else each place of the level would grow as large.
    private readonly List<DrawPlace> _spareOfInterface = [];
    private readonly List<DrawPlace> _spareOfLevel = [];
    private readonly List<DrawEntry> _entries = [];
    private bool _isStale = true;

    /// <summary>All drawn things from back to front, as everything stands now.</summary>
    public ReadOnlySpan<DrawEntry> Entries
    {
        get
        {
            Refresh();
            return CollectionsMarshal.AsSpan(_entries);
        }
    }

    internal List<Canvas> Canvases { get; } = [];

    /// <summary>All groups that fade, parents before their children.</summary>
    internal List<CanvasGroup> Groups { get; } = [];

    /// <summary>All rectangles that cut off whatever lies outside them, parents before their children.</summary>
    internal List<Clip> Clips { get; } = [];

    /// <summary>Says that something changed which decides what is seen on the screen, or in which order.</summary>
    internal static void Touch()
    {
        if (EngineHost.IsRunning) EngineHost.Current.Drawing.Order._isStale = true;
    }

    /// <summary>Says that a component was switched on or off, which may change what is seen.</summary>
    internal static void Touch(Component component)
    {
        if (component is Drawable or SortingScope or CanvasGroup or Clip) Touch();
    }

    private void Refresh()
    {
        var wasStale = _isStale;
        if (_isStale) Collect();
        _isStale = false;
        if (!Sort() && !wasStale) return;
        _entries.Clear();
        foreach (var place in _places) place.WriteTo(_entries);
    }

    /// <summary>
    /// Sorts what is drawn from back to front. Few things pass each other between two frames, so this is one look at each.
    /// </summary>
    private bool Sort()
    {
        var changed = false;
        for (var i = 0; i < _places.Count; i++)
        {
            var moved = _places[i];
            moved.Measure();
            var at = i;
            for (; at > 0 && moved.IsBehind(_places[at - 1]); at--) _places[at] = _places[at - 1];
            changed |= at != i;
            _places[at] = moved;
        }
        return changed;
    }

    private void Collect()
    {
        foreach (var place in _places)
        {
            place.End();
            SpareFor(place.IsInterface).Add(place);
        }
        _places.Clear();
        Canvases.Clear();
        // Canvas groups and clipping areas that are out of sight from now on must not keep in memory what was once above them.
        foreach (var group in Groups) group.Above = null;
        foreach (var clip in Clips) clip.Above = null;
        Groups.Clear();
        Clips.Clear();
        var scenes = EngineHost.Current.Scenes;
        for (var i = 0; i < scenes.Loaded.Count; i++) Collect(scenes.Loaded[i]);
        Collect(scenes.Survivors);
    }

    private void Collect(Scene scene)
    {
        for (var i = 0; i < scene.Roots.Count; i++) Collect(scene.Roots[i], default);
    }

    private void Collect(SceneObject from, Surroundings around)
    {
        if (!from.Active || from.IsDestroyed) return;
        var components = from.Components;
        for (var i = 0; i < components.Count; i++)
            if (!Enter(components[i], ref around)) return;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is Drawable { Enabled: true, IsDestroyed: false } drawable) Add(drawable, around);
        var children = from.Children;
        for (var i = 0; i < children.Count; i++) Collect(children[i], around);
    }

    /// <summary>
    /// Notes how a canvas, group or clip changes the drawing of all below it. False when nothing of that is seen.
    /// </summary>
    private bool Enter(Component component, ref Surroundings around)
    {
        if (component.IsDestroyed) return true;
        switch (component)
        {
            case Canvas canvas:
                if (!canvas.Enabled) return false;
                Enter(canvas, ref around);
                break;
            case SortingGroup { Enabled: true } group:
                if (SharesPlace(group, around)) break;
                around.Place = AddPlace(group, group.SortingLayer, group.SortingOrder, around);
                around.InGroup = true;
                break;
            case CanvasGroup { Enabled: true } group:
                group.Above = around.Group;
                around.Group = group;
                Groups.Add(group);
                break;
            case Clip { Enabled: true } clip:
                clip.Above = around.Clip;
                clip.InLevel = !around.IsInterface;
                around.Clip = clip;
                Clips.Add(clip);
                break;
        }
        return true;
    }

    private void Enter(Canvas canvas, ref Surroundings around)
    {
        if (around.Canvas is null) around.IsInterface = !canvas.InLevel;
        if (around.Place is null || canvas.OverridesSorting)
        {
            around.Place = AddPlace(canvas, canvas.SortingLayer, canvas.SortingOrder, around);
            around.InGroup = false;
        }
        around.Canvas = canvas;
        Canvases.Add(canvas);
    }

    private static bool SharesPlace(SortingGroup group, in Surroundings around) =>
        around.Place is not null && !group.SortAtRoot && (around.InGroup || group is { SortingLayer: 0, SortingOrder: 0 });

    private void Add(Drawable drawable, in Surroundings around)
    {
        if (drawable is Graphic && around.Canvas is null) return;
        // In a group of objects that are sorted together, an object's own drawing order only counts among the group's parts;
        // on a canvas it lifts the object out.
        var place = around.Place;
        if (place is null || (!around.InGroup && DrawPlace.HasOrder(drawable)))
            place = AddPlace(drawable, drawable.SortingLayer, drawable.SortingOrder, around);
        place.Add(new DrawEntry(drawable, around.Canvas, around.Group, around.Clip, !around.IsInterface) { Place = place });
    }

    private DrawPlace AddPlace(Component owner, int layer, int order, in Surroundings around)
    {
        var spare = SpareFor(around.IsInterface);
        var place = spare.Count == 0 ? new DrawPlace() : spare[^1];
        if (spare.Count > 0) spare.RemoveAt(spare.Count - 1);
        place.Begin(owner, layer, order, _places.Count, around.IsInterface);
        _places.Add(place);
        return place;
    }

    private List<DrawPlace> SpareFor(bool isInterface) => isInterface ? _spareOfInterface : _spareOfLevel;

    /// <summary>
    /// What the objects above an object mean for how it is drawn, such as their canvas, their opacity and the area that clips
    /// it.
    /// </summary>
    private struct Surroundings
    {
        public Canvas? Canvas;
        public CanvasGroup? Group;
        public Clip? Clip;

        /// <summary>
        /// The place in the drawing order that all below a canvas or group share; none where each thing has its own.
        /// </summary>
        public DrawPlace? Place;

        /// <summary>Whether the object is drawn at the place of a whole group of objects that are sorted together.</summary>
        public bool InGroup;
        public bool IsInterface;
    }
}
