/*
 * Raises one level's progress past the point where the kitchen speeds up and checks that the boost
 * starts there, does not start again after it was ended, and is told in a toast.
 */
using Farmstead.Economy;
using Farmstead.Ui;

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

        // The first gems, which goals have brought, are explained before.
        var told = "";
        // Ends at the first toast with the expected beginning, or after 300 steps, when the
        // comparison below fails with the last text seen.
        for (var i = 0; i < 300 && !told.StartsWith("Nearly finished", StringComparison.Ordinal); i++, game.Host.Step())
            told = ScreensManager.Instance.GetScreen<ToastPopup>()!.Object.GetBelow<Text>().FirstOrDefault()?.Value ?? "";
        Assert.Equal("Nearly finished: cooks twice as fast for 3:00", told);

        // Upgrades the station with the lowest level each time, so the stalls grow evenly and the
        // progress ends at the mark or just above it.
        void RaiseTo(float progress)
        {
            while (level.Progress < progress) level.StationsController.Stations.MinBy(static station => station.CurrentLevel.Value)!.Upgrade(default);
        }
    }
}
