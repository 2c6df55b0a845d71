using Farmstead.Economy;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class RushHourTests
{
    [Fact]
    public void TheKitchenHurriesOnceWhenAPlaceIsNearlyFinished()
    {
        using var game = new StartedGame();
        game.Host.Step(5);
        var level = Player.Level;
        var help = ProduceSpeedProfitService.Instance;
        // What the player wears makes boosts last longer.
        ProfitService.Instance.DurationRewardsMult.WriteValue("hat", "skins", 0.5f);
        RaiseTo(0.8f);
        Assert.False(help.IsActive.Value);
        RaiseTo(0.9f);
        Assert.Equal((true, 180), (help.IsActive.Value, Math.Round(help.TimeLeft.Value)));

        help.DeactivateTime();
        RaiseTo(0.95f);
        Assert.False(help.IsActive.Value);

        void RaiseTo(float progress)
        {
            while (level.Progress < progress) level.StationsController.Stations.First(static station => !station.IsMax.Value).Upgrade(default);
        }
    }
}
