using Farmstead.Competitions;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Services;

namespace Farmstead.Features.Tests.Competitions;

/// <summary>
/// Whether races are exciting for somebody who plays for two hours a day. The diaries of three such players say how many stars
/// their stalls got in each minute of ten days, a line for each hour of play, as `pace` writes them.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class RaceBalanceTests : IDisposable
{
    private const int Events = 1000;

    private readonly MoneyGame _game = new();
    private readonly int[] _races = new int[3];
    private readonly int[] _won = new int[3];
    private readonly ChangeableValue<DateTime> _deadline = new();

    private static RegularCompetitionManager Manager => RegularCompetitionManager.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void PlayersWinHalfOfTheFirstStagesAndAThirdOfTheOthers()
    {
        var file = Path.Combine(TestHost.GameContent, "../tests/Features.Tests/Competitions/StarDiaries.txt");
        var diaries = File.ReadAllText(file).Split("\n\n").Select(static diary => ReadStars(diary).ToList()).ToList();
        for (var played = 0; played < Events;)
            foreach (var diary in diaries) played += Play(diary);
        var shares = _won.Zip(_races, static (won, all) => (double)won / all).ToList();
        Assert.InRange(shares[0], 0.4, 0.6);
        Assert.All(shares.Skip(1), static share => Assert.InRange(share, 0.25, 0.4));
    }

    /// <summary>Each star at its time since the first hour began.</summary>
    private static IEnumerable<TimeSpan> ReadStars(string diary)
    {
        var hours = diary.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        for (var hour = 0; hour < hours.Length; hour++)
            for (var minute = 0; minute < 60; minute++)
                for (var star = 0; star < hours[hour][minute] - '0'; star++)
                    // The second hour of a day begins two hours after the first one has ended.
                    yield return new TimeSpan(hour / 2, hour % 2 * 3, minute, star * 6);
    }

    private static void GoTo(DateTime moment) => CommonDateManager.Instance.AddDebugTime(moment - CommonDateManager.Instance.Now);

    /// <summary>One event after another, as long as the diary goes on.</summary>
    private int Play(List<TimeSpan> stars)
    {
        var (start, next, events) = (CommonDateManager.Instance.Now, 0, 0);
        for (; next < stars.Count; events++)
        {
            next = PlayEvent(stars, next, start);
            var isAnnounced = CommonDateManager.Instance.Now - start + TimeSpan.FromHours(8);
            while (next < stars.Count && stars[next] < isAnnounced) next++;
        }
        return events;
    }

    private int PlayEvent(List<TimeSpan> stars, int next, DateTime start)
    {
        GoTo(start + stars[next]);
        for (var stage = 0; ; stage++)
        {
            var info = Manager.Config.Configs[0].StageInfos[stage].Competition;
            var race = new Competition(info, new CompetitionSave(), _deadline, Manager.Config.Opponents);
            race.Launch();
            while (!race.HasWinner.Value && next < stars.Count)
            {
                GoTo(start + stars[next++]);
                RegularFishingCurrencyHandler.Instance.AddResource(1, ResourceChangeInfo.EmptyCollect);
            }
            race.Dispose();
            if (!race.HasWinner.Value) return next;
            _races[stage]++;
            if (race.IsPlayerWinner) _won[stage]++;
            if (race.IsPlayerWinner && stage < _races.Length - 1) continue;
            Manager.LeagueController.FinishEvent(stage, race.IsPlayerWinner);
            return next;
        }
    }
}
