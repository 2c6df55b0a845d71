/*
 * Plays balloon day in the running game and checks what a balloon pays, whether balloons cover the
 * prices of a level, and how often rare prizes are drawn. The first two tests step the game
 * through a player and look at the screen, while the third draws from the rewards directly with a
 * save of its own. Config and Balloons are looked up at each use, so they follow the level the
 * player is in at that moment. The managers are static instances, which is why the class joins the
 * collection of the running game.
 */
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Festival;

/// <summary>The balloons of balloon day, and what they pay.</summary>
[Collection(RunningGame.Name)]
public sealed class BalloonTests
{
    private static BalloonsMiniGameConfigExt Config =>
        Content.Load<FestivalEntityConfig>("Festival/Festivals/Balloons")!.GetExt<BalloonsMiniGameConfigExt>()!;

    private static IReadOnlyList<BalloonInfo> Balloons => Player.Level.Exts.GetExt<BalloonsMiniGameLevelExt>()!.Balloons;

    [Fact]
    public void ABalloonPaysOnceHoweverOftenItIsTappedAndNothingWhenItGetsAway()
    {
        using var shopper = Player.Rich();
        var gems = PremiumMoneyHandler.Instance.Balance;
        FestivalManager.Instance.GetEntity("balloons").ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        shopper.Step(5);
        ScreensManager.Instance.CloseAllPopupsForce();
        // The copy stays as it is while the level's balloons change, so Except and Intersect can
        // show below which ones have gone.
        var first = Balloons.ToList();
        Assert.Equal(Config.TutorialSpawnCount, first.Count);
        var view = ScreensManager.Instance.Object.GetBelow<BalloonView>().First(static shown => shown.Info is not null);
        var tapped = view.Info;
        // The plot of a stall lies behind it, which two quick presses are not for. The others fly elsewhere.
        var place = Hand.PointOf(Player.Station("eggs").Transform.Position + new Vector3(0, 0.5f, 0));
        // Measures where the balloon stands on the screen at progress 0 and at 1. The next line
        // turns this round to find the progress that puts it on the plot: with 100 and 500 as ends
        // and the plot at 200, it is (200 - 100) / (500 - 100) = 0.25.
        var (from, to) = (Fly(0), Fly(1));
        (tapped.HorizontalProgress.Value, tapped.VerticalProgress.Value) = ((place.X - from.X) / (to.X - from.X), (place.Y - from.Y) / (to.Y - from.Y));
        // Sends the others to the end of their lane that is farther from the plot, so that neither
        // click can hit one of them.
        foreach (var other in first.Where(balloon => balloon != tapped)) other.HorizontalProgress.Value = place.X < (from.X + to.X) / 2 ? 1 : 0;
        shopper.Hand.Click(place);
        shopper.Hand.Click(place);
        Assert.Equal((gems + 4, false), (PremiumMoneyHandler.Instance.Balance, ScreensManager.Instance.IsPopupShowed<LevelStationBuildPopup>()));
        // The first balloon brings something great, which is said.
        Assert.Single(ScreensManager.Instance.Object.GetBelow<RewardLabelView>());
        // After a second the same click reaches the plot, so the balloon holds presses back only
        // for a moment.
        shopper.Step(1);
        shopper.Hand.Click(place);
        Assert.True(ScreensManager.Instance.IsPopupShowed<LevelStationBuildPopup>());
        ScreensManager.Instance.CloseAllPopupsForce();
        Assert.Equal([tapped], first.Except(Balloons));
        var money = Player.Purse.Balance;
        // Long enough for the rest of the wave to fly off, with the purse unchanged.
        shopper.Step(18);
        Assert.Empty(first.Intersect(Balloons));
        Assert.Equal(money, Player.Purse.Balance);

        // A clock that was set back keeps no wave away.
        shopper.LeaveFor("-1.00:00:00");
        var before = Balloons.ToList();
        // One second more than the longest delay, so a wave is due whichever delay was drawn.
        shopper.Step(Config.SpawnDelay.Max + 1);
        Assert.NotEmpty(Balloons.Except(before));
        // The balloons go with the festival.
        FestivalManager.Instance.DeactivateWithRefundAll();
        shopper.Step(0.2);
        Assert.DoesNotContain(ScreensManager.Instance.Object.GetBelow<BalloonView>(), static shown => shown.Info is not null);

        // Leaves the balloon at the share it was given, so the progress that is wanted must be set
        // after both calls.
        Vector2 Fly(float share)
        {
            (tapped.HorizontalProgress.Value, tapped.VerticalProgress.Value) = (share, share);
            return Hand.MiddleOf(view.Object);
        }
    }

    /// <summary>One balloon follows the other: they must not fly before what the player saves for.</summary>
    [Fact]
    public void BalloonsThatComeAloneLeaveAllPricesInSight()
    {
        const float HalfPrice = 65;
        using var player = Player.At("meadow1");
        var halfBalloon = Config.BalloonPrefabs[0].Object.Rectangle!.Size.X / 2;
        // Collected rather than asserted one by one, so that a single run names all the places
        // that are covered.
        var mistakes = new List<string>();
        foreach (var _ in player.TravelOn())
        {
            var lane = Player.Level.Exts.GetExt<FestivalLevelExt>()!.BalloonLane;
            // Also before stalls that can only be built later.
            foreach (var plate in Player.Level.StationsController.Stations.SelectMany(static station => station.Object.GetBelow<StationPlate>(includeInactive: true)))
                foreach (var share in new[] { lane.Min, lane.Max })
                {
                    // Share 0 lies at the left padding and 1 at the right one: on a screen 1000
                    // wide with a padding of 100, 0.25 gives 100 + 0.25 * 800 = 300.
                    var balloon = Config.HorizontalPadding + share * (Screen.Size.X - 2 * Config.HorizontalPadding);
                    var aside = Math.Abs(Camera.Level!.WorldToScreen(plate.Transform.Position).X - balloon);
                    // A quarter of a price may be hidden, but no more. With half a balloon of 50,
                    // a distance of 90 overlaps by 25 and passes, while 80 overlaps by 35, which
                    // is above 32.5.
                    if (halfBalloon + HalfPrice - aside > HalfPrice / 2) mistakes.Add($"{Player.Level.Name}: a balloon at {share} covers {plate.Object.Path}.");
                }
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }

    [Fact]
    public void RarePrizesAreSoonUsedUpAndComeOnceInAWave()
    {
        using var game = new MoneyGame();
        var save = new BalloonsMiniGameSaveData { RewardAvailableCounts = [], HasClaimedTutorialReward = true };
        var drawn = new List<BalloonRewardConfig?>();
        for (var wave = 0; wave < 300; wave++)
        {
            // A new level begins with the balloon gifts that were left.
            var rewards = new BalloonRewards(Config, save);
            // One context serves the four draws of a wave, which is how a second top prize can be
            // refused.
            var context = new BalloonWaveRewardContext(rewards.Packs);
            var prizes = Enumerable.Range(0, 4).Select(_ => rewards.Draw(context)).ToArray();
            Assert.InRange(prizes.Count(static prize => prize is { IsTopRarity: true }), 0, 1);
            drawn.AddRange(prizes);
        }
        Assert.DoesNotContain(null, drawn);
        var gems = drawn.Where(static prize => prize!.Reward.RewardType == RewardTypes.Premium)
            .Sum(static prize => prize!.RewardAmount.Max);
        var keys = drawn.Count(static prize => prize!.Reward.RewardType == RewardTypes.Key);
        Assert.Equal((9, 1, 4), (gems, keys, drawn.Count(static prize => prize!.Reward.Id == "grain")));
        // The zeros are prizes that were used up. The entries at -1 have not moved in 1200 draws,
        // none of which came back empty.
        Assert.Equal([[-1, -1], [0, 0], [0, 0]], save.RewardAvailableCounts);
        Assert.Null(new BalloonWaveRewardContext([]).RandomPack());
    }
}
