using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Rewards;

namespace Farmstead.Game.Tests.Cafe;

[Collection(RunningGame.Name)]
public sealed class TipPlaceTests
{
    /// <summary>
    /// The tap means the coins wherever one sees them, and no stall behind them when a second one comes after they have gone.
    /// </summary>
    [Fact]
    public void ATapOnCoinsMeansNothingElse()
    {
        using var player = Player.At("meadow1");
        var mistakes = new List<string>();
        foreach (var _ in player.TravelOn())
        {
            var level = Player.Level;
            foreach (var station in level.StationsController.Stations.Where(static station => station.State == StationState.Foundation).ToList())
                station.Upgrade(default);
            // Some stalls begin with several stars, and each brings a parcel.
            for (var parcels = 0; parcels < 3; parcels++, player.Step(1))
                foreach (var station in level.StationsController.Stations) station.BoxController.OpenAllBoxes();
            foreach (var point in level.Object.GetBelow<TipsPoint>())
            {
                point.AddTips(new CommonRewardEntity(MoneyGame.Reward("LevelCurrency"), 1), isX: false);
                player.Step(0.4);
                var tip = point.CurrentElement!;
                var coins = tip.Object.Find("few")!.GetBelow<Image>()[0].WorldBounds;
                for (var tap = 1; tap <= 2; tap++, player.Step(0.2))
                {
                    foreach (var part in new Vector2[] { new(0.2f, 0.2f), new(0.8f, 0.2f), new(0.5f, 0.5f), new(0.5f, 0.8f) })
                    {
                        var hit = Colliders.FindTopmost(coins.Min + coins.Size * part, ~0);
                        if (tap == 1 ? hit?.Get<TipElement>() is null : hit?.Get<StationContainer>() is not null)
                            mistakes.Add($"{level.Name}: tap {tap} at {point.Transform.Position} means {hit?.Object.Name}.");
                    }
                    if (tap == 1) tip.ProcessInputClick();
                }
            }
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }
}
