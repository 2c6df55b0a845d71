using Farmstead.Competitions;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Services;

namespace Farmstead.Features.Tests.Competitions;

/// <summary>
/// Whether races are exciting for somebody who plays for two hours a day, and for somebody who looks in twice. Diaries of both say
/// how many stars their stalls got in each minute of play, a line for each visit, as `pace` writes them.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class RaceBalanceTests : IDisposable
{
    private const int Events = 1000;

    /// <summary>About so many stages are run in a month.</summary>
    private const int Month = 22;

    private readonly MoneyGame _game = new();
    private readonly int[] _races = new int[3];
    private readonly int[] _won = new int[3];
    private readonly List<bool> _results = [];
    private readonly ChangeableValue<DateTime> _deadline = new();

    private static RegularCompetitionManager Manager => RegularCompetitionManager.Instance;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Who wants to win starts a stage some minutes later, with stars that were kept until then, and wins some more while it lasts.
    /// </summary>
    [Theory]
    [InlineData("VisitDiaries.txt", 0, 1, 0.3, 0.42)]
    [InlineData("StarDiaries.txt", 0, 1, 0.3, 0.42)]
    [InlineData("VisitDiaries.txt", 4, 1.15, 0.6, 0.75)]
    [InlineData("StarDiaries.txt", 4, 1.15, 0.5, 0.7)]
    public void WhoOnlyDoesWhatTheFarmNeedsWinsAThirdAndWhoAimsForItTwoThirds(string diaries, int kept, double hurry, double least, double most)
    {
        Play(diaries, kept, hurry);
        Assert.InRange(_results.Average(static hasWon => hasWon ? 1.0 : 0), least, most);
        // No stage is out of reach.
        Assert.All(_won.Zip(_races, static (won, all) => (double)won / all), static share => Assert.InRange(share, 0.1, 0.9));
    }

    [Fact]
    public void TwoVisitsADayWinAQuarterToHalfOfTheStagesInNearlyEveryMonth()
    {
        Play("VisitDiaries.txt", kept: 0, hurry: 1);
        var months = Enumerable.Range(0, _results.Count - Month + 1)
            .Select(first => _results.Skip(first).Take(Month).Average(static hasWon => hasWon ? 1.0 : 0)).ToList();
        Assert.InRange(months.Average(static share => share is < 0.25 or > 0.5 ? 1.0 : 0), 0, 0.06);
    }

    private void Play(string file, int kept, double hurry)
    {
        var text = File.ReadAllText(Path.Combine(TestHost.GameContent, "../tests/Features.Tests/Competitions", file));
        var diaries = text.Split("\n\n").Select(static diary => diary.Split('\n').SelectMany(
            static visit => visit.Select(static (stars, minute) => (Stars: stars - '0', IsArrival: minute == 0))).ToList()).ToList();
        for (var played = 0; played < Events;)
            foreach (var diary in diaries) played += Play(diary, kept, hurry);
    }

    /// <summary>
    /// One event after another, as long as the diary goes on. Each begins with a visit, when there are more stars than usual to win:
    /// the pause after the last one is longer than the rest of a visit.
    /// </summary>
    /// <param name="kept">Minutes before each stage whose stars come with its start.</param>
    /// <param name="hurry">How many times as many stars as usual there are in a race.</param>
    private int Play(List<(int Stars, bool IsArrival)> diary, int kept, double hurry)
    {
        var (events, stage, left, saved, isPause) = (0, 0, kept, 0.0, false);
        Competition? race = null;
        foreach (var (stars, isArrival) in diary)
        {
            isPause &= !isArrival;
            if (race is null && !isPause && left-- > 0) saved += stars;
            else if (!isPause)
            {
                if (race is null)
                {
                    race = new Competition(Manager.Config.Configs[0].StageInfos[stage].Competition, new CompetitionSave(), _deadline, Manager.Config.Opponents);
                    race.Launch();
                }
                saved += stars * hurry;
                PlayMinute(race, (int)saved);
                saved -= (int)saved;
            }
            Manager.LeagueController.LearnMinute(stars);
            if (race is not { HasWinner.Value: true }) continue;
            race.Dispose();
            var hasWon = race.IsPlayerWinner;
            _results.Add(hasWon);
            _races[stage]++;
            if (hasWon) _won[stage]++;
            (race, left, saved) = (null, kept, 0);
            if (hasWon && ++stage < _races.Length) continue;
            Manager.LeagueController.TryChangeLeague(Math.Min(stage, _races.Length - 1), hasWon);
            (stage, events, isPause) = (0, events + 1, true);
        }
        race?.Dispose();
        return events;
    }

    private static void PlayMinute(Competition race, int stars)
    {
        for (var star = 0; star < stars && !race.HasWinner.Value; star++)
        {
            RegularFishingCurrencyHandler.Instance.AddResource(1, ResourceChangeInfo.EmptyCollect);
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(1) / (stars + 1));
        }
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(1) / (stars + 1));
        race.RefreshCompetition();
    }
}
