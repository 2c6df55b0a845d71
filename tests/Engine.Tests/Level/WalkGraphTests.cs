/*
 * Gives a small graph its nodes and links as authored data and compares the way found between two
 * points, written as text. The way includes its start and end.
 */
namespace Farmstead.Engine.Tests.Level;

[Collection(RunningGame.Name)]
public sealed class WalkGraphTests : IDisposable
{
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// In the second case the gate is nearer (2.9) than the queue (3.1), but it lies behind. In the
    /// first the end coincides with "back" and must appear once. The island has a node but no link,
    /// so the way leaves it out.
    /// </summary>
    [Theory]
    [InlineData(0, -9, 0, 1, "0,-9 0,-8 0,-2 0,1")] // along the whole way
    [InlineData(0, -5.1f, 0, 1, "0,-5.1 0,-2 0,1")] // never back to the node behind
    [InlineData(-4, -2.5f, -3, -1.5f, "-4,-2.5 -3,-1.5")] // nor to a node that lies beyond the end
    [InlineData(0, -9, 3, -2, "0,-9 0,-8 0,-2 3,-2")]
    [InlineData(9, 9, 0, 1, "9,9 0,1")] // an island: straight
    public void TheShortestWayEndsExactlyWhereItShould(float fromX, float fromY, float toX, float toY, string expected)
    {
        var graph = new SceneObject("ways").Add<WalkGraph>();
        var type = AuthoredType.Of(typeof(WalkGraph));
        type.Find("nodes")!.Set(graph, new Dictionary<string, Vector2>
        {
            ["gate"] = new(0, -8), ["queue"] = new(0, -2), ["back"] = new(0, 1), ["side"] = new(3, -2), ["island"] = new(9, 8),
        });
        // A list is a chain: neighbours in it are linked, so "queue" joins both chains.
        type.Find("links")!.Set(graph, new List<List<string>> { new() { "gate", "queue", "back" }, new() { "queue", "side" } });

        var way = new List<Vector3>();
        graph.FindWay(new Vector3(fromX, fromY, 0), new Vector3(toX, toY, 0), way);
        Assert.Equal(expected, string.Join(' ', way.Select(p => FormattableString.Invariant($"{p.X:0.#},{p.Y:0.#}"))));
    }
}
