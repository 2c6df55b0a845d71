/*
 * Simulates ten seconds of wind over two reeds and checks the bending by the vertices that were
 * drawn. Each frame is stepped with drawing on, then FindEnds() reads the top and foot of both
 * reeds from the draw list. From these two series the test checks that the feet stay put, that the
 * tops lean to the right, and that the gust reaches the left reed first.
 */
namespace Farmstead.Engine.Tests.Drawing;

[Collection(RunningGame.Name)]
public sealed class WindTests : IDisposable
{
    private readonly TestFolder _content = new();
    private readonly TestHost _game;

    /// <summary>
    /// The folder comes from a field initializer and so exists before the host is given its path.
    /// Dispose() goes the other way round and ends the host before its folder.
    /// </summary>
    public WindTests() => _game = new TestHost(_content.Path);

    public void Dispose()
    {
        _game.Dispose();
        _content.Dispose();
    }

    /// <summary>Two reeds stand eight units apart. The right one is mirrored, which the wind does not mind.</summary>
    [Fact]
    public void AGustBendsWhatStandsInTheLevelFromLeftToRight()
    {
        // The box runs from -100 to 0 in height with its pivot at 0 0, so the reed stands on the
        // middle of its foot.
        _content.Write("Reed.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" width="20" height="100" viewBox="-10 -100 20 100" data-pivot="0 0" data-sway="30"><rect x="-10" y="-100" width="20" height="100"/></svg>
            """);
        new SceneObject("camera").Add<Camera>();
        AddReed(-4, 1);
        AddReed(4, -1);
        var left = new List<(float Top, float Foot)>();
        var right = new List<(float Top, float Foot)>();
        for (var frame = 0; frame < 200; frame++)
        {
            _game.Host.Step(0.05, draw: true);
            left.Add(FindEnds(from: 0));
            right.Add(FindEnds(from: 540));
        }

        // The reeds stand at -4 and 4 and their feet are seen at 140 and 940, which is 100 pixels
        // to a unit around the middle at 540.
        foreach (var (reed, place) in new[] { (left, 140), (right, 940) })
        {
            Assert.All(reed, ends => Assert.Equal(place, ends.Foot, 0.5f));
            Assert.InRange(reed.Max(static ends => ends.Top) - place, 15, 45);
        }
        // Counted in frames of 0.05 seconds, the right reed must follow 10 to 30 frames after the
        // left one.
        Assert.InRange((TimeOfGust(right) - TimeOfGust(left)) * 0.05f, 0.5f, 1.5f);
    }

    /// <summary>When the gust comes: at its height each reed swings in a way of its own.</summary>
    private static int TimeOfGust(List<(float Top, float Foot)> reed) =>
        reed.FindIndex(ends => ends.Top - ends.Foot > (reed.Max(static all => all.Top) - ends.Foot) / 2);

    private void AddReed(float x, float side)
    {
        var reed = new SceneObject("reed");
        reed.Transform.LocalPosition = new Vector3(x, 0, 0);
        reed.Transform.LocalScale = new Vector3(side, 1, 1);
        reed.Add<Picture>().Sprite = _game.Host.Drawing.Pictures.Get("Reed");
    }

    /// <summary>Where the ends of a reed are seen, in pixels from the left.</summary>
    private (float Top, float Foot) FindEnds(float from)
    {
        // The screen is split at 540, and the upper bound is left out, so that no corner counts
        // for both reeds. Without any corner in its half, Min() throws.
        var corners = _game.Host.Drawing.List.Vertices.ToArray().Select(static vertex => vertex.Position)
            .Where(corner => corner.X >= from && corner.X < from + 540).ToArray();
        // Heights grow downwards here, so the smallest Y is the top.
        return (MiddleAt(corners.Min(static corner => corner.Y)), MiddleAt(corners.Max(static corner => corner.Y)));

        // Comparing floats exactly works because the height was taken from these very corners.
        float MiddleAt(float height) => corners.Where(corner => corner.Y == height).Average(static corner => corner.X);
    }
}
