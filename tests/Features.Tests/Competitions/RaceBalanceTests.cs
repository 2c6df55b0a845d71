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

    private static readonly TimeSpan Look = TimeSpan.FromMinutes(1);

    private readonly MoneyGame _game = new();
    private readonly int[] _races = new int[3];
    private readonly int[] _won = new int[3];
    private readonly List<bool> _results = [];
    private readonly ChangeableValue<DateTime> _deadline = new();

    private static RegularCompetitionManager Manager => RegularCompetitionManager.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void LongSittingsWinHalfOfTheFirstStagesAndAThirdOfTheOthers()
    {
        Play("StarDiaries.txt");
        var shares = _won.Zip(_races, static (won, all) => (double)won / all).ToList();
        Assert.InRange(shares[0], 0.4, 0.6);
        Assert.All(shares.Skip(1), static share => Assert.InRange(share, 0.25, 0.4));
    }

    [Fact]
    public void TwoVisitsADayWinAQuarterToHalfOfTheStagesInNearlyEveryMonth()
    {
        Play("VisitDiaries.txt");
        var months = Enumerable.Range(0, _results.Count - Month + 1)
            .Select(first => _results.Skip(first).Take(Month).Average(static hasWon => hasWon ? 1.0 : 0)).ToList();
        Assert.InRange(months.Average(static share => share is < 0.25 or > 0.5 ? 1.0 : 0), 0, 0.03);
    }

    /// <summary>Each star at its time of play: rivals rest in between.</summary>
    private static IEnumerable<TimeSpan> ReadStars(string diary)
    {
        var minutes = diary.Where(char.IsAsciiDigit).ToList();
        for (var minute = 0; minute < minutes.Count; minute++)
            for (var star = 0; star < minutes[minute] - '0'; star++)
                yield return new TimeSpan(0, minute, star * 6);
    }

    private void Play(string file)
    {
        var text = File.ReadAllText(Path.Combine(TestHost.GameContent, "../tests/Features.Tests/Competitions", file));
        var diaries = text.Split("\n\n").Select(static diary => ReadStars(diary).ToList()).ToList();
        for (var played = 0; played < Events;)
            foreach (var diary in diaries) played += Play(diary);
    }

    /// <summary>One event after another, as long as the diary goes on.</summary>
    private int Play(List<TimeSpan> stars)
    {
        var (next, events) = (0, 0);
        for (; next < stars.Count; events++) next = PlayEvent(stars, next);
        return events;
    }

    private int PlayEvent(List<TimeSpan> stars, int next)
    {
        for (var stage = 0; ; stage++)
        {
            var info = Manager.Config.Configs[0].StageInfos[stage].Competition;
            var race = new Competition(info, new CompetitionSave(), _deadline, Manager.Config.Opponents);
            race.Launch();
            for (; !race.HasWinner.Value && next < stars.Count; next++)
            {
                for (var left = next == 0 ? TimeSpan.Zero : stars[next] - stars[next - 1]; left > TimeSpan.Zero; left -= Look)
                {
                    CommonDateManager.Instance.AddDebugTime(left < Look ? left : Look);
                    race.RefreshCompetition();
                }
                RegularFishingCurrencyHandler.Instance.AddResource(1, ResourceChangeInfo.EmptyCollect);
            }
            race.Dispose();
            if (!race.HasWinner.Value) return next;
            _races[stage]++;
            _results.Add(race.IsPlayerWinner);
            if (race.IsPlayerWinner) _won[stage]++;
            if (race.IsPlayerWinner && stage < _races.Length - 1) continue;
            Manager.LeagueController.TryChangeLeague(stage, race.IsPlayerWinner);
            return next;
        }
    }
}
