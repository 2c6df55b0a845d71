/*
 * Drags the ball with a finger and checks how far it goes, whether the camera stays and where the
 * waiting guests look. Both tests take the ball as the only draggable element of the level, and
 * Single throws if there is another.
 */
using Farmstead.Cafe;
using Farmstead.Levels;

namespace Farmstead.Game.Tests.Levels;

/// <summary>The ball in the lagoon.</summary>
[Collection(RunningGame.Name)]
public sealed class BallTests
{
    [Fact]
    public void ItGoesAlongWithTheFingerAndDriftsHomeWhileTheViewStandsStill()
    {
        using var player = Player.At("shore3");
        var ball = Player.Level.Object.GetBelow<CommonClickableGameElementDragImplementation>().Single().Transform;
        var (home, view) = (ball.Position, Camera.Level!.Transform.Position);
        player.Hand.Press(Hand.PointOf(home + new Vector3(0, 0.3f, 0)));
        player.Hand.MoveTo(Hand.PointOf(home + new Vector3(-1, 3, 0)));
        player.Step(1);
        // The finger ends 1 aside and 3 above, about 3.2 away; the ball has to follow, but need
        // not lie exactly under it.
        Assert.InRange(Vector3.Distance(ball.Position, home), 2, 4);
        Assert.Equal(view, Camera.Level.Transform.Position);
        player.Hand.Release(Hand.PointOf(home + new Vector3(-1, 3, 0)));
        player.Step(6);
        Assert.InRange(Vector3.Distance(ball.Position, home), 0, 0.05f);
        Assert.Equal(view.Y, Camera.Level.Transform.Position.Y, 0.01f);
    }

    [Fact]
    public void WhoWaitsLooksAfterIt()
    {
        using var player = Player.At("shore3");
        var guests = Player.Level.Object.GetBelow<CustomerContainer>()[0];
        player.StepUntil(() => guests.CharactersEnumerable.Any(static guest => !guest.MovingController.IsMoving.Value), "Nobody waits.", 30);
        var ball = Player.Level.Object.GetBelow<CommonClickableGameElementDragImplementation>().Single().Transform;
        player.Hand.Press(Hand.PointOf(ball.Position + new Vector3(0, 0.3f, 0)));
        player.Hand.MoveTo(Hand.PointOf(new Vector3(0, -5, 0)));
        player.Step(3);
        Assert.All(guests.CharactersEnumerable, guest =>
        {
            var figure = guest.Get<Skeleton>()!;
            // Positive when the guest looks to the side of the ball. With the ball 2 to the left,
            // a gaze of -1 at scale 1 gives 2, and so does a gaze of 1 on a figure mirrored by
            // scale -1.
            Assert.True((ball.Position.X - guest.Transform.Position.X) * figure.Gaze.X * figure.ScaleX > 0.1f, "Somebody looks elsewhere.");
        });
    }
}
