namespace Farmstead.Engine;

/// <summary>What a name in a content file leads to: an object that is to be built, or a component on it.</summary>
internal sealed record Named(ObjectPlan Object, ComponentPlan? Component);

/// <summary>
/// The names of objects that one copy of a template can refer to: its own ones and those of the templates that it is a variant
/// of.
/// </summary>
internal sealed class Scope(IEnumerable<Source> writers)
{
    private readonly Dictionary<string, List<Named>> _named = [];

    /// <summary>The assets whose references to objects are looked up among the names in this scope.</summary>
    public List<Source> Writers { get; } = [.. writers];

    /// <summary>
    /// Whether some objects or components of a content file could not be read, so that their names are missing here.
    /// </summary>
    public bool IsIncomplete { get; set; }

    public IEnumerable<string> Names => _named.Keys;

    public void Add(string name, Named named)
    {
        if (!_named.TryGetValue(name, out var all)) _named.Add(name, all = []);
        all.Add(named);
    }

    /// <summary>Makes a further, still empty list of the names that objects have, for the same assets.</summary>
    public Scope CopyEmpty() => new(Writers) { IsIncomplete = IsIncomplete };

    /// <summary>
    /// The names of objects that count for a value which <paramref name="writer"/> wrote for an object or something on it.
    /// </summary>
    public static Scope? Of(ObjectPlan owner, Source writer)
    {
        for (var at = owner; at is not null; at = at.Parent)
            if (at.Inner is { } scope && scope.Writers.Contains(writer)) return scope;
        return null;
    }

    /// <summary>
    /// All objects and components of that name that are nearest to an object: on it or below it, else on or below its parent,
    /// and so on.
    /// </summary>
    public List<Named> FindNearest(string name, ObjectPlan from)
    {
        var nearest = new List<Named>();
        if (!_named.TryGetValue(name, out var all)) return nearest;
        var best = (int.MaxValue, int.MaxValue);
        foreach (var candidate in all)
        {
            var distance = Distance(from, candidate.Object);
            if (distance.CompareTo(best) > 0) continue;
            if (distance != best) nearest.Clear();
            best = distance;
            nearest.Add(candidate);
        }
        return nearest;
    }

    /// <summary>
    /// The distance between two objects: how far up one must go until the other lies below, and how far down again.
    /// </summary>
    private static (int Up, int Down) Distance(ObjectPlan from, ObjectPlan to)
    {
        var up = 0;
        for (var top = from; top is not null; top = top.Parent, up++)
        {
            var down = 0;
            for (var at = to; at is not null; at = at.Parent, down++)
                if (at == top) return (up, down);
        }
        return (int.MaxValue, int.MaxValue);
    }
}
