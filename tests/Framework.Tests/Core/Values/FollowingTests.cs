/*
 * Checks that a follower hears of changes until it stops following, and that it can start again
 * afterwards. Window is the follower and collects what it hears in Heard.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

[Collection(RunningGame.Name)]
public sealed class FollowingTests
{
    [Fact]
    public void AFollowerHearsOfValuesUntilItEndsAndAgainWhenItBeginsAnew()
    {
        var (price, bonuses, window) = (new ChangeableValue<int>(3), new FloatValuesList(), new Window());
        for (var i = 0; i < 2; i++)
        {
            window.Heard.Clear();
            window.Follow(price, window.Heard.Add);
            window.Follow(bonuses, () => window.Heard.Add((int)bonuses.Sum));
            // Follow calls back at once with the current state, Hear not before the next change.
            // The first round thus gives 3 and 0, then 4 and -1 for the price, then 7 for the
            // bonus.
            window.Hear(price, () => window.Heard.Add(-1));
            price.Value += 1;
            bonuses.SetValue("hat", 7 + i);
            window.StopFollowing();
            // Both changes come after the end and must leave no trace in Heard.
            price.Value += 1;
            bonuses.Clear();
            Assert.Equal([3 + i * 2, 0, 4 + i * 2, -1, 7 + i], window.Heard);
        }
    }

    [Fact]
    public void WhatCannotBeUndoneLeavesNothingElseToBeHeard()
    {
        using var game = new TestHost();
        var (price, window) = (new ChangeableValue<int>(3), new Window());
        // This step fails when following ends. The failure is reported as an error, and the price
        // must still be let go.
        window.AtEnd(() => throw new InvalidOperationException("The button has gone."));
        window.Hear(price, window.Heard.Add);
        window.StopFollowing();
        price.Value = 4;
        Assert.Empty(window.Heard);
        Assert.Contains("The button has gone.", Assert.Single(game.TakeErrors()), StringComparison.Ordinal);
    }

    /// <summary>
    /// Follow, Hear, AtEnd and StopFollowing are extension methods, so a follower needs no code of
    /// its own and holds no list of what it follows.
    /// </summary>
    private sealed class Window : IFollower
    {
        public List<int> Heard { get; } = [];
    }
}
