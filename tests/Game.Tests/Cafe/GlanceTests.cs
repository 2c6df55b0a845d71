/*
 * Watches waiting guests in a small open cafe for 1200 frames. In each frame it counts who looks
 * towards a moving carrier, who looks straight ahead, and how many idle animations stand at the
 * same point.
 */
namespace Farmstead.Game.Tests.Cafe;

[Collection(RunningGame.Name)]
public sealed class GlanceTests
{
    [Fact]
    public void WhoWaitsLooksAfterDishesAndNeverMovesInStepWithOthers()
    {
        using var cafe = new OpenCafe(stations: 2, waiters: 1, cooks: 1);
        var (looks, rests, inStep) = (0, 0, 0);
        for (var frame = 0; frame < 1200; frame++)
        {
            cafe.Step();
            var waiting = cafe.Guests.CharactersEnumerable.Where(static guest => !guest.MovingController.IsMoving.Value).ToArray();
            var carriers = cafe.Everybody.Where(static person => person is { AnimatorController.IsCarrying: true, MovingController.IsMoving.Value: true }).ToArray();
            foreach (var guest in waiting)
            {
                var figure = guest.Get<Skeleton>()!;
                // A mirrored figure has a negative ScaleX, so the product gives the side in the
                // world: gaze 0.3 at scale -1 is -0.3, to the left. Multiplied by the carrier's
                // offset, it is positive when both lie on the same side.
                var side = figure.Gaze.X * figure.ScaleX;
                if (Math.Abs(side) < 0.05f) rests++;
                else if (carriers.Any(other => (other.Transform.Position.X - guest.Transform.Position.X) * side > 0)) looks++;
            }
            var moments = waiting.Select(static guest => guest.Get<Animator>()!.CurrentState!.Value).Where(static state => state.Name == "idle").ToArray();
            // Adds those who share a phase with another: five idle guests with four different
            // phases add one. The remainder drops whole units of time, so 1.25 and 3.25 count as
            // the same.
            inStep += moments.Length - moments.DistinctBy(static state => state.Time % 1).Count();
        }
        Assert.True(looks > 50 && rests > looks, $"Guests looked after a dish in {looks} moments and rested in {rests}.");
        Assert.Equal(0, inStep);
    }
}
