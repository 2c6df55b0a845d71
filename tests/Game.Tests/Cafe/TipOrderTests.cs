using Farmstead.Cafe;
using Farmstead.Rewards;

namespace Farmstead.Game.Tests.Cafe;

[Collection(RunningGame.Name)]
public sealed class TipOrderTests
{
    [Fact]
    public void CoinsOnASlopingCounterLieBeforeItAndBehindWhoeverRestsThere()
    {
        using var player = Player.At("meadow3");
        var level = Player.Level;
        var counter = level.Object.Find("scenery")!.Find("counter")!.Transform.Position.Y;
        var nearest = level.Object.GetBelow<WaitersContainer>().SelectMany(static staff => staff.SpawnPoints).Max(static point => point.Position.Y);
        var points = level.Object.GetBelow<TipsPoint>();
        Assert.NotEmpty(points);
        foreach (var point in points)
        {
            point.AddTips(new CommonRewardEntity(MoneyGame.Reward("Gems"), 1), false);
            Assert.InRange(FootOf(point), nearest + 0.01f, counter - 0.01f);
        }
    }

    /// <summary>Coins that lay before everything would lie on Mr Penny's hat, and on the roof of the next car.</summary>
    [Fact]
    public void CoinsLieBehindVisitorsAndCars()
    {
        using var player = Player.At("valley1");
        Vector3[] places = [Player.Penny.IdlePoint, Player.Level.Object.Find("takeOrders")!.Transform.Position];
        foreach (var point in Player.Level.Object.GetBelow<TipsPoint>())
        {
            point.AddTips(new CommonRewardEntity(MoneyGame.Reward("Gems"), 1), false);
            var nearest = places.MinBy(place => Vector3.Distance(place, point.Transform.Position));
            Assert.True(FootOf(point) > nearest.Y + 0.01f, point.Object.Path);
        }
    }

    /// <summary>How high in the level somebody stands who is drawn just behind the coins.</summary>
    private static float FootOf(TipsPoint point) =>
        point.Transform.Position.Y - point.CurrentElement!.Object.GetBelow<SortingGroup>().Max(static group => group.Lift);
}
