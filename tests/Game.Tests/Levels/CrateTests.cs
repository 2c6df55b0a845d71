using Farmstead.Levels;

namespace Farmstead.Game.Tests.Levels;

/// <summary>Scenery that falls to pieces.</summary>
[Collection(RunningGame.Name)]
public sealed class CrateTests
{
    [Fact]
    public void ATappedCrateBreaksOnceAndItsPiecesLieOnTheGround()
    {
        using var place = new VisitedPlace(5);
        var crate = VisitedPlace.Level.Object.GetBelow<OneEntityBreakableObject>()[0];
        var fragments = crate.Object.GetBelow<Fragment>(includeInactive: true);
        var breaks = 0;
        crate.OnBreak += () => breaks++;

        var middle = Hand.PointOf(crate.Transform.Position + new Vector3(0, 0.4f, 0));
        var hand = new Hand(place.Host, bringsEvents: false);
        hand.Click(middle);
        hand.Click(middle);
        Assert.Equal(1, breaks);
        Assert.All(fragments, static fragment => Assert.False(fragment.IsKinematic));

        place.Step(3);
        Assert.All(fragments, static fragment => Assert.True(fragment is { IsKinematic: true, IsRunning: true }));
        place.Step(2);
        Assert.False(crate.Exists());
    }
}
