namespace Farmstead.Engine;

/// <summary>A place on the ways of a level, and what the search for the shortest way remembers of it.</summary>
internal sealed class WalkNode(Vector2 place)
{
    // Searches for a way run one at a time on the game's thread: they share one queue, so that none allocates anything.
    private static readonly PriorityQueue<WalkNode, float> Open = new();

    private readonly List<WalkNode> _links = [];

    public Vector2 Place { get; } = place;

    /// <summary>
    /// The length of the walk from its start to this point in the net of paths; endless where no path leads here.
    /// </summary>
    public float Cost { get; private set; }

    /// <summary>The node before this one on the shortest way through the level.</summary>
    public WalkNode? Before { get; private set; }

    public void Join(WalkNode other)
    {
        _links.Add(other);
        other._links.Add(this);
    }

    public static void Search(WalkNode start, WalkNode end, WalkNode[] all)
    {
        foreach (var node in all) (node.Cost, node.Before) = (float.PositiveInfinity, null);
        start.Cost = 0;
        Open.Clear();
        Open.Enqueue(start, 0);
        while (Open.TryDequeue(out var node, out var cost) && node != end)
        {
            if (cost > node.Cost) continue;
            foreach (var next in node._links)
            {
                var total = node.Cost + Vector2.Distance(node.Place, next.Place);
                if (total >= next.Cost) continue;
                (next.Cost, next.Before) = (total, node);
                Open.Enqueue(next, total);
            }
        }
    }
}
