/*
 * Plays races against rivals whose speed KnownRivals fixes, so that each standing can be worked
 * out by hand. Open builds a Competition over the same _saved and _deadline every time, and
 * disposing one race before opening the next stands for closing and reopening the game. The tests
 * move the clock with AddDebugTime and add fish with Catch. The league tests need no race: they
 * drive RegularLeagueController directly, with a save of their own.
 */
using Farmstead.Competitions;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Services;

namespace Farmstead.Features.Tests.Competitions;

/// <summary>Races and leagues by themselves, with rivals who are known.</summary>
[Collection(RunningGame.Name)]
public sealed class RaceTests : IDisposable
{
    private readonly MoneyGame _game = new();
    /// <summary>
    /// Every race that Open makes holds this same object, so a deadline set after Launch reaches
    /// the running race and the ones opened later.
    /// </summary>
    private readonly ChangeableValue<DateTime> _deadline = new();
    /// <summary>
    /// Carries rivals and progress from one Open to the next. xUnit builds the class anew for each
    /// case, so nothing passes from case to case.
    /// </summary>
    private readonly CompetitionSave _saved = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Ten fish are needed. The first rival has them after 50 minutes, the others after 80 and 100, and one stops at five; the
    /// player catches four, and six more at the end. Rivals rest while the game is closed.
    /// </summary>
    [Theory]
    [InlineData(1, 0, "50m: rival 10, rival 6, rival 5, rival 5, player 4")]
    [InlineData(1, 30, "30m: rival 6, player 4, rival 3, rival 3, rival 3")]
    [InlineData(300, 0, "0m: player 10, rival 0, rival 0, rival 0, rival 0")]
    [InlineData(300, 30, "0m: player 4, rival 0, rival 0, rival 0, rival 0")]
    public void RivalsFishOnlyWhileThePlayerIsThere(int look, int deadline, string expected)
    {
        var race = Open();
        race.Launch();
        if (deadline > 0) _deadline.Value = CommonDateManager.Instance.Now + TimeSpan.FromMinutes(deadline);
        Catch(4);
        // The length of a gap decides whether the player counts as present: 300 gaps of one minute
        // let the rivals fish, while a single gap of 300 minutes gives them nothing.
        for (var minute = 0; minute < 300; minute += look)
        {
            race.Dispose();
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(look));
            race = Open();
        }
        // Only the case without a deadline and with one long gap still takes these, which brings
        // the player from 4 to 10. In the others the race is over by now, won at 50 minutes or
        // ended by the deadline.
        Catch(6);
        race.Dispose();
        race = Open();
        var places = race.SortedMembers.Select(
            static member => $"{(member.IsPlayer ? "player" : "rival")} {member.ValueProgress}");
        // The rivals need 5, 8, 10 and 10 minutes for a fish. After 50 minutes that makes 10, 6, 5
        // and 5, the last one having no more to catch; after 30 minutes it makes 6, 3, 3 and 3.
        Assert.Equal(expected, $"{race.TimeProcess.TotalMinutes:0}m: {string.Join(", ", places)}");
        Assert.Equal(deadline == 0, race.HasWinner.Value);
        race.Dispose();
    }

    [Fact]
    public void WhoeverIsAsFarAsARivalIsBeforeThemAndEverybodyHasAPlaceOfTheirOwn()
    {
        var race = Open();
        race.Launch();
        // After 45 minutes the rivals have 9, 5, 4 and 4 fish. The player's nine then draw level
        // with the leader, and two rivals are level with each other, yet all five need different
        // places.
        for (var minute = 0; minute < 45; minute++)
        {
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(1));
            race.RefreshCompetition();
        }
        Catch(9);
        Assert.Equal("0 1 2 3 4", string.Join(' ', race.SortedMembers.Select(static member => member.CurrentPlace.Value!.Index)));
        // This holds at nine of the ten fish, so it tells who leads; HasWinner is asked for only
        // after the tenth.
        Assert.True(race.IsPlayerWinner);
        Catch(1);
        Assert.True(race.HasWinner.Value && race.IsPlayerWinner);
    }

    /// <summary>Somebody wins the second stage, and is then away for long.</summary>
    [Fact]
    public void LeaguesGoUpWithTheSecondStageAndDownAfterTwoEventsWithout()
    {
        var saved = new RegularCompetitionSaveData();
        var leagues = new RegularLeagueController(Content.Load<RegularLeagueContainer>("Race/Leagues/All")!, saved);
        List<int> seen = [];
        (int, bool) lost = (0, false);
        // Stages count from zero. Winning stage 1 or getting to stage 2 raises the league; winning
        // stage 0 or losing in stage 1 does not.
        foreach (var (stage, hasWon) in
            new[] { (0, true), (1, true), (2, false), (2, true), (2, true), (1, false), lost, lost, lost, lost, lost })
        {
            // The range is drawn from; here it is always the least.
            if (saved.LeagueLeftToDecrease > 2) saved.LeagueLeftToDecrease = 2;
            leagues.TryChangeLeague(stage, hasWon);
            seen.Add(leagues.Index);
        }
        // A further success at index 3 changes nothing. The lost stage 1 is the first event
        // without a rise and the next loss the second, which lowers the league to 2; the four
        // losses after that take it no lower.
        Assert.Equal([0, 1, 2, 3, 3, 3, 2, 2, 2, 2, 2], seen);
    }

    [Fact]
    public void WhoeverComesLateBeginsInALeagueThatFits()
    {
        var saved = new RegularCompetitionSaveData();
        var leagues = Content.Load<RegularLeagueContainer>("Race/Leagues/All")!;
        var controller = new RegularLeagueController(leagues, saved);
        controller.Load();
        Assert.Equal("pond", saved.LeagueSave.League);
        saved.LeagueSave.League = "";
        leagues.With("defaultLeagues", new List<DefaultLeagueData> { new() { Config = leagues.Leagues[2] } });
        controller.Load();
        // The second Load has to leave the league chosen by the first as it is. The third league,
        // index 2, must also become the highest one reached.
        controller.Load();
        Assert.Equal((2, "river"), (controller.Index, saved.LeagueSave.MaxLeague));
    }

    /// <summary>Nobody wins stars in a game that is left open over night.</summary>
    [Fact]
    public void RivalsAreNotMuchSlowerAfterANightWithoutStars()
    {
        var leagues = new RegularLeagueController(Content.Load<RegularLeagueContainer>("Race/Leagues/All")!, new RegularCompetitionSaveData());
        var usual = Draw();
        // One call for each second of eight hours, 28,800 in all. Both draws use the same
        // controller, so apart from luck only what it learned here can set them apart.
        for (var second = 0; second < 8 * 3600; second++) leagues.LearnSecond();
        // Luck alone makes up to twice the time.
        Assert.InRange(Draw() / usual, 0.5, 3);

        double Draw()
        {
            var rivals = new CompetitionOpponentsSave { Opponents = [new(), new(), new(), new()] };
            leagues.SetupOpponents(0, 20, rivals);
            return rivals.OpponentsTime.TotalMinutes;
        }
    }

    /// <summary>Villagers are the rivals also in a race that began when strangers took part.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("Rival/Pigtails")]
    public void RivalsAreVillagersWhomThePlayerHasMet(string before)
    {
        // Opening a race once puts rivals into the save, whose faces can then be overwritten
        // before the race is opened again.
        Open().Dispose();
        foreach (var rival in _saved.OpponentsSave.Opponents) rival.Face = before;
        var race = Open();
        var people = Content.Load<OpponentsContainer>("Race/Villagers")!;
        var rivals = race.OpponentMembers.Select(rival => people.Find(rival.Face)!).ToList();
        Assert.Equal((4, 0), (rivals.Distinct().Count(), rivals.Max(static rival => rival.FirstPlace)));
        race.Dispose();
    }

    /// <summary>The times of a damaged record are beyond every calendar.</summary>
    [Theory]
    [InlineData(int.MinValue, 100)]
    [InlineData(float.MaxValue, 100)]
    [InlineData(0.5f, 0)]
    [InlineData(0.5f, 1e10)]
    public void RivalsWithImpossibleTimesAreDrawnAnew(float step, double minutes)
    {
        Open().Launch();
        var rivals = _saved.OpponentsSave;
        rivals.Opponents.ForEach(rival => rival.Steps[^1] = step);
        // In the last two cases the time is what is damaged. 1e10 minutes still fit into a
        // TimeSpan, but they are about 19,000 years, and a DateTime ends with the year 9999.
        rivals.OpponentsTime = TimeSpan.FromMinutes(minutes);
        var race = Open();
        race.Launch();
        // 50 minutes are the first rival's last step, 0.5, of the 100 minutes that KnownRivals
        // sets, which shows that the setup was asked again.
        Assert.Equal((4, 50), (race.OpponentMembers.Count, Math.Round(race.TimeToWin.TotalMinutes)));
        race.Dispose();
    }

    /// <summary>The first rival has all fish in half the time, all others have half of them in the end.</summary>
    [Fact]
    public void TheRivalsOfARaceCanBeWrittenForEveryPlayer()
    {
        var rivals = new CompetitionOpponentsSave { Opponents = [new(), new(), new()] };
        new SpecificOpponentsSetupImpl().With("configs", new List<OpponentConfig>
        {
            new() { ResultValue = new(1, 1), ParticipationValue = new(0.5f, 0.5f) }, new() { ResultValue = new(0.5f, 0.5f), ParticipationValue = new(1, 1) },
        }).SetupOpponents(new CompetitionConfigInfo { TargetValue = 20, Duration = new(0, 3, 0, 0) }, rivals);
        Assert.Equal(TimeSpan.FromHours(3), rivals.OpponentsTime);
        // The share of the target gives the number of steps, 20 × 1 and 20 × 0.5, and the
        // participation gives the last step. The third rival has no entry of its own and gets that
        // of the second.
        Assert.Equal([(20, 0.5), (10, 1), (10, 1)], rivals.Opponents.Select(static rival => (rival.Steps.Count, Math.Round(rival.Steps[^1], 1))));
    }

    private static void Catch(int fish) =>
        RegularFishingCurrencyHandler.Instance.AddResource(fish, ResourceChangeInfo.EmptyCollect);

    private Competition Open() => new(new CompetitionConfigInfo
    {
        OpponentsSetup = new KnownRivals(),
        PrizesSetupImpl = new SpecificPrizesSetupImpl().With("specificPrizes", new List<PlaceRewardsInfo> { new() }),
        OpponentsCount = 4,
        TargetValue = 10,
        Currency = MoneyGame.Reward("RaceFish"),
        PlaceConfig = Content.Load<PlaceViewConfig>("Race/Events/Places")!,
    }, _saved, _deadline, Content.Load<OpponentsContainer>("Race/Villagers")!);

    private sealed class KnownRivals : OpponentsSetupImpl
    {
        public override void SetupOpponents(CompetitionConfigInfo race, CompetitionOpponentsSave opponents)
        {
            opponents.OpponentsTime = TimeSpan.FromMinutes(100);
            // Steps are fractions of OpponentsTime, one for each fish. The second rival's third
            // fish comes at 0.8 × 3 / 10 = 0.24, which is minute 24. Zip pairs by order, so the
            // save must hold its rivals already.
            foreach (var (rival, (count, time)) in opponents.Opponents.Zip(new[] { (10, 0.5f), (10, 0.8f), (10, 1), (5, 0.5f) }))
                rival.Steps = [.. Enumerable.Range(1, count).Select(step => time * step / count)];
        }
    }
}
