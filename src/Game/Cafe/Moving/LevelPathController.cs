using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Finds the ways between the places of a level, and remembers those that are walked again and again.</summary>
public sealed class LevelPathController : LevelController
{
    /// <summary>Figures that are called away in the middle of a walk start anywhere: their ways must not pile up.</summary>
    private const int MaxPaths = 512;

    /// <summary>Holds the paths on which people walk in the level. Several networks of paths need not meet.</summary>
    [Authored] public SceneObject? Path { get; private set; }

    private readonly Dictionary<(Vector3 Start, Vector3 End), List<Vector3>> _paths = [];
    private readonly Stack<List<Vector3>> _forgotten = [];
    private readonly Dictionary<Vector3, WalkGraph?> _graphs = [];
    private List<WalkGraph>? _allGraphs;
    private int _lanes;

    /// <summary>
    /// The points of the shortest way through the level from one point to another, both included; none in a level without ways.
    /// Copy the list: it will hold another way one day.
    /// </summary>
    public IReadOnlyList<Vector3> GetPath(Vector3 start, Vector3 end)
    {
        if (_paths.TryGetValue((start, end), out var path)) return path;
        if (_paths.Count >= MaxPaths) ForgetPaths();
        if (!_forgotten.TryPop(out path)) path = [];
        GraphForPoint(end)?.FindWay(start, end, path);
        return _paths[(start, end)] = path;
    }

    /// <summary>
    /// Finds a lane beside the way for one of the staff, at most 1 from it: those who begin together get lanes far apart.
    /// </summary>
    public Vector3 NextLane()
    {
        _lanes++;
        var lane = new Vector3(Spread(0.755f), Spread(0.57f), 0);
        return lane / Math.Max(lane.Length(), 1);

        float Spread(float step) => _lanes * step % 1 * 2 - 1;
    }

    /// <summary>The net of ways that leads to a point of the level.</summary>
    public WalkGraph? GraphForPoint(Vector3 position)
    {
        if (_graphs.TryGetValue(position, out var graph)) return graph;
        return _graphs[position] = NearestGraph(position);
    }

    /// <summary>The net of walking paths that has the point nearest to a place in the level; of equal ones the first.</summary>
    public WalkGraph? NearestGraph(Vector3 position)
    {
        _allGraphs ??= Path?.GetBelow<WalkGraph>() ?? [];
        WalkGraph? nearest = null;
        var best = float.PositiveInfinity;
        foreach (var graph in _allGraphs)
        {
            if (graph.FindNearest(position) is not { } node || Vector3.Distance(node, position) >= best) continue;
            (nearest, best) = (graph, Vector3.Distance(node, position));
        }
        return nearest;
    }

    private void ForgetPaths()
    {
        foreach (var path in _paths.Values)
        {
            path.Clear();
            _forgotten.Push(path);
        }
        _paths.Clear();
    }
}
