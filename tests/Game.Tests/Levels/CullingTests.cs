/*
 * Checks that a DynamicCustomCullingGroup switches an object off once the viewer is too far away,
 * and on again when the viewer returns.
 */
using Farmstead.Levels;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class CullingTests : IDisposable
{
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>Bands end at 5 and at 10; the thing reaches one unit from its middle and is there in the first two.</summary>
    [Fact]
    public void WhatIsFarAwayIsLeftOutAndComesBack()
    {
        var scenery = new SceneObject("scenery");
        var place = new SceneObject("place", scenery);
        var thing = new SceneObject("thing", place);
        place.Add<GoCullingEntity>().With("go", thing).With("maxVisibleIndex", 1);
        var viewer = new SceneObject("viewer").Transform;
        var group = scenery.Add<DynamicCustomCullingGroup>().With("distances", new float[] { 5, 10 });
        group.Initialize(viewer);

        var seen = new List<bool>();
        // The near edge counts, not the middle: from 10.9 it is 9.9 away, inside the second band,
        // whose index 1 is still allowed; from 11.1 it is 10.1 away, beyond both bands. The last
        // place, 6, shows the return.
        foreach (var x in new[] { 0, 10.9f, 11.1f, 6 })
        {
            viewer.Position = new Vector3(x, 0, 0);
            _game.Step();
            seen.Add(thing.Active);
        }
        Assert.Equal([true, true, false, true], seen);
    }
}
