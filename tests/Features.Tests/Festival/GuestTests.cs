/*
 * Drives the guest-of-honour mini game of the "guests" festival in a running game. The tests add
 * festival time, let the clock run until a star shows up in Placements, and call its guest by a
 * tap, after which the placement's Vip is set. What follows is checked from there: service after
 * the festival has ended, payment across restarts, the explanation popup, the pointer from the
 * festival button, and service in every place. Festival and Game look up the current state at each
 * use, so they stay valid after a restart. Time passes only through explicit steps, which makes
 * their order and length part of each test.
 */
using System.Globalization;
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Festival;

/// <summary>
/// Guests of honour: one star at a time, and whoever was called is served and pays, even if the festival ends before.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class GuestTests
{
    private static FestivalEntity Festival => FestivalManager.Instance.GetEntity("guests");

    /// <summary>
    /// Null once the mini game has left the level, which the first test uses as its sign that the
    /// guest has been served.
    /// </summary>
    private static SpawnVipMiniGameLevelExt? Game => Player.Level.Exts.GetExt<SpawnVipMiniGameLevelExt>();

    [Fact]
    public void WhoeverWasCalledIsServedThoughTheFestivalIsOver()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        shopper.Step(1);
        foreach (var box in Player.Level.Object.GetBelow<ContentBox>()) box.ProcessInputClick();
        Festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        shopper.Step(14);
        // No star may stand there after 14 seconds, but exactly one must after 100 more.
        Assert.Empty(Game!.Placements);
        shopper.Step(100);
        var star = Assert.Single(Game.Placements);
        ScreensManager.Instance.CloseAllPopupsForce();

        shopper.Hand.Click(MiddleOf(star));
        Assert.NotNull(star.Vip);
        // The festival ends only after Vip is set. The mini game must survive this, since a called
        // guest is still on the way.
        Festival.ActivateExt.TryDeactivateWithRefund();
        shopper.Step(1);
        Assert.NotNull(Game);

        // The loop stops as soon as the mini game is gone. After 120 seconds it gives up, and the
        // next assertion fails.
        for (var i = 0; i < 120 && Game is not null; i++) shopper.Step(1);
        Assert.Null(Game);
        // Guests who pay in the level's own currency leave tips too, so only a tip with some other
        // reward counts, and there must be exactly one.
        Assert.Single(Player.Level.Object.GetBelow<TipsPoint>(),
            static point =>
                point.CurrentElement?.Rewards.Rewards.Any(static reward => reward.Reward is not LevelCurrencyReward) is true);
    }

    /// <summary>The guest of honour also pays when the festival is over by then.</summary>
    [Theory]
    [InlineData("00:00:10")]
    [InlineData("05:00:00")]
    public void WhoeverWasCalledBeforeTheGameWasClosedPaysOnceAtTheNextStart(string absence)
    {
        // Each Pass hands back the game to go on with, so the variable is reassigned and the
        // finally block disposes whichever game is current.
        var game = new StartedGame(disk: new MemoryDisk());
        try
        {
            Player.Level.StationsController.Stations[0].Upgrade(default);
            Festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
            // The pattern also holds while Game is null. Sixty steps of ten seconds cover the ten
            // minutes of the festival.
            for (var i = 0; i < 60 && Game is not { Placements.Count: > 0 }; i++) game.Host.Step(10);
            Game!.Placements[0].View!.ProcessInputClick();
            Assert.NotNull(Game.Placements[0].Vip);
            var before = CountGifts();
            game = game.Pass(TimeSpan.Parse(absence, CultureInfo.InvariantCulture), restarts: true);
            var after = CountGifts();
            Assert.InRange(after - before, 1, 2);
            // A second restart must leave the balances as they are, or the same guest would have
            // paid twice.
            game = game.Pass(TimeSpan.FromSeconds(10), restarts: true);
            Assert.Equal(after, CountGifts());
        }
        finally
        {
            game.Dispose();
        }

        // Adds up the balances behind all rewards this mini game can give, so it does not matter
        // which of them was drawn.
        static double CountGifts() => Festival.Config.GetExt<SpawnVipMiniGameConfigExt>()!.Rewards.Infos
            .Sum(static gift => ((ICurrencyHandler)gift.Reward.BaseHandler!).Balance);
    }

    [Fact]
    public void TheFirstStarIsExplainedOnceWhenNoWindowIsOpen()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        Festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        shopper.Step(5);
        ScreensManager.Instance.CloseAllPopupsForce();
        shopper.Step(1);
        // With this popup open, the star may appear but its explanation has to wait.
        Player.Level.LevelPopupController.ShowStationPopup<LevelStationBuildPopup>(Player.Station("eggs"));
        for (var i = 0; i < 60 && Game!.Placements.Count == 0; i++) shopper.Step(1);
        shopper.Step(1);
        Assert.Equal((1, true, false), (Game!.Placements.Count, Player.Popup<LevelStationBuildPopup>().IsActive, IsExplained()));
        Player.Popup<LevelStationBuildPopup>().ClosePopup();
        for (var i = 0; i < 65 && !IsExplained(); i++) shopper.Step(1);
        Assert.True(IsExplained());

        Game!.Placements[0].View!.ProcessInputClick();
        ScreensManager.Instance.CloseAllPopupsForce();
        for (var i = 0; i < 120; i++, shopper.Step(1)) Assert.False(IsExplained());
        // A star that nobody has called must be there, or the silence of the last two minutes
        // would prove nothing.
        Assert.Contains(Game.Placements, static star => star.Vip is null);

        static bool IsExplained() => ScreensManager.Instance.IsPopupShowed<Tasks.TaskInfoPopup>();
    }

    [Fact]
    public void APointerFliesFromTheFestivalButtonToTheStar()
    {
        using var player = Player.At("shore1");
        Festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        player.StepUntil(static () => Player.Level.Object.GetBelow<IngameDirectionView>().Count > 0, "No pointer flies.");
        var pointer = Player.Level.Object.GetBelow<IngameDirectionView>().Single();
        // The star's position is taken now because Target becomes null when the pointer arrives.
        var (button, star) = (ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find("festival")!, pointer.Target!.Transform.Position);
        Assert.InRange(Vector2.Distance(Hand.PointOf(pointer.Transform.Position), Hand.MiddleOf(button)), 0, 100);
        var nearest = float.MaxValue;
        // Steps of a tenth of a second catch the closest approach. 600 of them allow a minute of
        // flight.
        for (var steps = 0; pointer.Target is not null; steps++, player.Step(0.1))
        {
            Assert.True(steps < 600, "The pointer never arrives.");
            nearest = Math.Min(nearest, Vector3.Distance(pointer.Transform.Position, star));
        }
        Assert.InRange(nearest, 0, 0.1f);
    }

    [Theory]
    [MemberData(nameof(Player.Stretches), MemberType = typeof(Player))]
    public void EveryPlaceServesThem(int first, int last)
    {
        using var player = Player.At(first);
        foreach (var _ in player.TravelOn(last))
        {
            Festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
            player.StepUntil(static () => Game!.Placements.Count > 0, "No star stands there.");
            var star = Game!.Placements[0];
            // Call presses again at each step until the guest is called, for up to 60 seconds.
            player.StepUntil(() => Call(player, star), "The star cannot be tapped.", 60);
            player.StepUntil(() => !Game.Placements.Contains(star), "The guest is not served.", 120);
        }
    }

    /// <summary>Whatever greets the player may lie before it for a while.</summary>
    private static bool Call(Player player, VipPlacementInfo star)
    {
        ScreensManager.Instance.CloseAllPopups();
        player.Press(Hand.PointOf(MiddleOf(star)));
        return star.Vip is not null;
    }

    /// <summary>
    /// Half a unit above the spawn point, because that point lies at the star's foot.
    /// </summary>
    private static Vector3 MiddleOf(VipPlacementInfo star) => star.SpawnPosition + new Vector3(0, 0.5f, 0);
}
