/*
 * Buys three stalls and clicks away their boxes one by one; Single throws unless exactly one box
 * shows the hand, and the clicked box must be gone after a short step.
 */
using Farmstead.Economy;

namespace Farmstead.Game.Tests.Economy;

[Collection(RunningGame.Name)]
public sealed class BoxTests
{
    [Fact]
    public void OneHandPointsAtOneBoxAfterAnother()
    {
        using var shopper = new Shopper();
        foreach (var stall in (string[])["milk", "eggs", "corn"]) shopper.Buy(stall);
        var boxes = Shopper.Level.Object.GetBelow<ContentBox>();
        Assert.True(boxes.Count > 2);
        // Fetched anew each round; the last box is never clicked.
        for (; boxes.Count > 1; boxes = Shopper.Level.Object.GetBelow<ContentBox>())
        {
            var pointed = boxes.Single(static box => box.Object.Find("hand")!.ActiveInHierarchy);
            pointed.ProcessInputClick();
            shopper.Step(0.1);
            Assert.DoesNotContain(pointed, Shopper.Level.Object.GetBelow<ContentBox>());
        }
    }
}
