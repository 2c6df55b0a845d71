namespace Farmstead.Engine;

/// <summary>The ways between the places of a level: named nodes, and links that may name a whole way.</summary>
public sealed class WalkGraph : Component, ISelfChecking
{
    [Authored] private Dictionary<string, Vector2> _nodes = [];
    [Authored] private List<List<string>> _links = [];

    /// <summary>How far beside the ways of the level there is ground on which somebody can step aside.</summary>
    [Authored] public Vector2 SideRoom { get; private set; } = new(1, 1);

    private WalkNode[]? _built;

    /// <summary>The nodes of the level's ways as they were authored, in the object's own space.</summary>
    public IReadOnlyDictionary<string, Vector2> Places => _nodes;

    /// <summary>The ways of the level: each leads from node to node by their names.</summary>
    public IReadOnlyList<IReadOnlyList<string>> Links => _links;

    private WalkNode[] Nodes => _built ??= Build();

    /// <summary>The world position of the nearest node of the level's ways, if there is one.</summary>
    public Vector3? FindNearest(Vector3 point) => Nearest(point) is { } node ? WorldOf(node) : null;

    /// <summary>How far a point of the world is from the nearest of the level's ways; without any, endlessly far.</summary>
    public float FindDistance(Vector3 point)
    {
        var (place, least) = (Transform.PointToLocal(point), float.PositiveInfinity);
        foreach (var link in _links)
            for (var i = 1; i < link.Count; i++)
                least = Math.Min(least, FindDistance(new Vector2(place.X, place.Y), _nodes[link[i - 1]], _nodes[link[i]]));
        return least;
    }

    /// <summary>
    /// The shortest way from one point of the world to another, both included exactly. Without a connection the way is
    /// straight.
    /// </summary>
    public void FindWay(Vector3 from, Vector3 to, List<Vector3> way)
    {
        way.Clear();
        way.Add(from);
        if (Nearest(from) is { } start && Nearest(to) is { } end) AddNodes(start, end, way);
        way.Add(to);

        // The nearest point of the walking paths may lie behind the person who walks, who must not go back to pass it.
        if (way.Count > 2 && IsDetour(way[0], way[1], way[2])) way.RemoveAt(1);
        if (way.Count > 2 && IsDetour(way[^1], way[^2], way[^3])) way.RemoveAt(way.Count - 2);
    }

    public IEnumerable<string> FindMistakes()
    {
        foreach (var name in _links.SelectMany(l => l).Distinct())
            if (!_nodes.ContainsKey(name))
                yield return $"A link names \"{name}\", which is no node. Nodes: {string.Join(", ", _nodes.Keys)}.";
        foreach (var link in _links)
            if (link.Count < 2) yield return "A link needs at least two nodes.";
    }

    private static bool IsDetour(Vector3 point, Vector3 node, Vector3 next) =>
        Vector3.Dot(node - point, next - node) <= -0.5f * Vector3.Distance(node, point) * Vector3.Distance(next, node);

    private static float FindDistance(Vector2 point, Vector2 from, Vector2 to)
    {
        var way = to - from;
        var share = way == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(point - from, way) / way.LengthSquared(), 0, 1);
        return Vector2.Distance(point, from + way * share);
    }

    private void AddNodes(WalkNode start, WalkNode end, List<Vector3> way)
    {
        WalkNode.Search(start, end, Nodes);
        if (end.Cost == float.PositiveInfinity) return;
        var first = way.Count;
        for (var node = end; node is not null; node = node.Before) way.Add(WorldOf(node));
        way.Reverse(first, way.Count - first);
    }

    private Vector3 WorldOf(WalkNode node) => Transform.PointToWorld(new Vector3(node.Place, 0));

    private WalkNode? Nearest(Vector3 point)
    {
        WalkNode? nearest = null;
        var best = float.PositiveInfinity;
        foreach (var node in Nodes)
        {
            var distance = Vector3.DistanceSquared(WorldOf(node), point);
            if (distance >= best) continue;
            (nearest, best) = (node, distance);
        }
        return nearest;
    }

    private WalkNode[] Build()
    {
        var byName = _nodes.ToDictionary(n => n.Key, n => new WalkNode(n.Value));
        foreach (var link in _links)
            for (var i = 1; i < link.Count; i++)
                if (byName.TryGetValue(link[i - 1], out var a) && byName.TryGetValue(link[i], out var b)) a.Join(b);
        return [.. byName.Values];
    }
}
