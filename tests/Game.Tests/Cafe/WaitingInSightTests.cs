/*
 * Plays through stretches of the game and checks that people standing still are not partly hidden.
 * For each place the test runs 40 seconds in steps of 0.1, calls the visitors twice, and at each
 * step asks FindCover about the guests that FindGuests returns. Complaints are gathered over the
 * whole stretch and asserted at the end, so one run reports them all.
 */
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>Nobody who stands somewhere is cut off by the screen's edge or a button.</summary>
[Collection(RunningGame.Name)]
public sealed class WaitingInSightTests
{
    /// <summary>As much of a person as must never be hidden: from the feet up, without the hat.</summary>
    private static readonly Area Body = new(-0.4f, 0, 0.8f, 1.3f);

    [Theory]
    [MemberData(nameof(Player.Stretches), MemberType = typeof(Player))]
    public void WhoeverWaitsIsSeenWhole(int first, int last)
    {
        using var player = Player.At(first);
        // A set keeps one copy of a complaint that recurs at each step; rounding the position to
        // one decimal makes such repeats equal.
        var mistakes = new SortedSet<string>();
        foreach (var _ in player.TravelOn(last))
        {
            // Guests who have gone stay in this set, which is how they can still be counted as
            // left once their Level is null.
            var (seen, left) = (new HashSet<Character>(), 0);
            CallVisitors();
            // Adding up 0.1f does not land exactly on 25, so the second call is matched within
            // half a step.
            for (var second = 0f; second < 40; second += 0.1f)
            {
                // By then the visitors have arrived, and lose their patience.
                if (Math.Abs(second - 25) < 0.05f) CallVisitors();
                player.Step(0.1);
                foreach (var person in FindGuests())
                {
                    seen.Add(person);
                    if (!person.MovingController.IsMoving.Value && FindCover(person) is { } cover)
                        mistakes.Add($"{Player.Level.Name}: {cover} hides a part of {person.Object.Name} at {person.Transform.Position.X:0.0}, {person.Transform.Position.Y:0.0}.");
                }
                left = seen.Count(static person => person.Level is null);
            }
            // To some places all others come by car.
            Assert.True(seen.Count > 1 && left > 0, $"{Player.Level.Name}: {seen.Count} came and {left} left.");
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }

    /// <summary>
    /// Setting both timers to zero makes the visitors due at once instead of after their usual
    /// wait.
    /// </summary>
    private static void CallVisitors()
    {
        Player.Truffle.Timer.SetTimerValue(0);
        Player.Penny.Timer.SetTimerValue(0);
    }

    /// <summary>Finds the guests who come on foot.</summary>
    private static IEnumerable<Character> FindGuests() =>
        Player.Level.Object.GetBelow<Character>().Where(static person => person is { Level: not null, Impl: not EmployeeImpl } && person.Object.Parent?.GetAbove<Character>() is null && person.Get<CanvasGroup>() is not null);

    /// <summary>
    /// Projects the body onto the screen and names what covers it, or returns null. The edge is
    /// tested before the buttons, so a person touching both is reported for the edge.
    /// </summary>
    private static string? FindCover(Character person)
    {
        var body = Body.Transform(person.Transform.LocalToWorld);
        var (min, max) = (Camera.Level!.WorldToScreen(new Vector3(body.Min, 0)), Camera.Level.WorldToScreen(new Vector3(body.Max, 0)));
        var place = Area.Between(new Vector2(min.X, min.Y), new Vector2(max.X, max.Y));
        // Somebody wholly out of view is no mistake; only people partly in view go on to the
        // checks below.
        if (!place.Overlaps(Screen.Seen)) return null;
        // Only the left and right edges count here, not the top or bottom.
        if (place.Min.X < 0 || place.Max.X > Screen.Size.X) return "the screen's edge";
        var screen = ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object;
        return new[] { "left", "right" }.SelectMany(column => screen.Find(column)!.Children).Concat([screen.Find("bar")!, screen.Find("upgrades")!])
            .FirstOrDefault(button => ComponentUtils.GetRectBounds(button.Rectangle!).Overlaps(place))?.Name;
    }
}
