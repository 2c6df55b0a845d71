using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Rewards;

namespace Farmstead.Game.Tests.Cafe;

[Collection(RunningGame.Name)]
public sealed class TipPlaceTests
{
    /// <summary>
    /// The tap means the coins however near a stall stands, and also when the second tap comes after they have gone.
    /// </summary>
    [Fact]
    public void ATapOnCoinsNeverMeansTheStallBehindThem()
    {
        using var player = Player.At(1);
        var mistakes = new List<string>();
        foreach (var _ in player.TravelFrom(1))
        {
            var level = Player.Level;
            foreach (var station in level.StationsController.Stations.Where(static station => station.State == StationState.Foundation).ToList())
                station.Upgrade(default);
            foreach (var station in level.StationsController.Stations) station.BoxController.OpenAllBoxes();
            foreach (var point in level.Object.GetBelow<TipsPoint>())
            {
                point.AddTips(new CommonRewardEntity(MoneyGame.Reward("LevelCurrency"), 1), isX: false);
                player.Step(0.4);
                for (var tap = 1; tap <= 2; tap++, player.Step(0.2))
                    foreach (var beside in new[] { -0.4f, 0, 0.4f })
                    {
                        var hit = Colliders.FindTopmost(new Vector2(point.Transform.Position.X + beside, point.Transform.Position.Y + 0.4f), ~0);
                        if (hit?.Get<StationContainer>() is not null) mistakes.Add($"{level.Name}: tap {tap} at {point.Transform.Position} opens {hit.Object.Name}.");
                        if (tap == 1 && beside > 0) point.CurrentElement!.ProcessInputClick();
                    }
            }
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }
}
