/*
 * Plays the village fair's races in a started game until all stages are over and another event
 * stands in the first one's place. The test loops on the current state: Play does the one thing
 * that state asks for and steps the game, while Pass lets time go by, with or without a restart.
 * Progress crosses a restart only through the memory disk, so the static properties look up the
 * managers afresh at each use.
 */
using Farmstead.Competitions;
using Farmstead.Economy;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Competitions;

/// <summary>The races at the village fair in the real game: joined, won, lost, and followed by the next ones.</summary>
[Collection(RunningGame.Name)]
public sealed class RaceEventTests : IDisposable
{
    private MemoryDisk _disk = new();
    private StartedGame _game;

    public RaceEventTests() => _game = new StartedGame(disk: _disk);

    private static RegularCompetitionManager Manager => RegularCompetitionManager.Instance;

    private static RegularEntity Event => Manager.Entity.Value!;

    private static Competition Race => Event.Competition.Value!;

    private static double Gems => PremiumMoneyHandler.Instance.Balance;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverWinsAllStagesIsPaidOnceForEachAndTheNextEventComes(bool restarts)
    {
        var (first, gems, won) = (Event.Config.Id, Gems, 0.0);
        HashSet<string> seen = [];
        while (Event.Config.Id == first)
        {
            // Stage and state together name a moment, and the set lets each moment be interrupted
            // by a restart just once.
            var moment = $"{Event.CurrentStage} {Event.State!.GetType().Name}";
            if (restarts && seen.Add(moment)) Pass(TimeSpan.FromSeconds(10), restarts: true);
            // The prize is added up before Play, because catching the target value moves the event
            // out of this state.
            if (Event.State is ProgressState) won += Race.Places[0].Prizes.Where(static prize => prize.Reward == Reward("Gems")).Sum(static prize => prize.Value);
            Play();
        }
        // Without restarts the set stays empty, as the && skips the Add; the 3 then stands in for
        // the three stages that are counted otherwise.
        Assert.Equal((gems + won, 3, 2), (Gems, seen.Count(static moment => moment.EndsWith(nameof(ProgressState), StringComparison.Ordinal)) + (restarts ? 0 : 3), Manager.SaveData.EventsLaunchCount));
        Assert.Equal("brook", Manager.LeagueController.League.Id);
        // The next one is announced first.
        Assert.IsType<WaitWelcomeState>(Event.State);
        Pass(TimeSpan.FromHours(4), restarts);
        Assert.IsType<WelcomeState>(Event.State);
    }

    private static RewardSO Reward(string name) => Content.Load<RewardSO>($"Economy/Rewards/{name}")!;

    private static void Catch(int fish) => RegularFishingCurrencyHandler.Instance.AddResource(fish, ResourceChangeInfo.EmptyCollect);

    /// <summary>Does what there is to do.</summary>
    private void Play()
    {
        // A state without a case needs no action and is left by the steps below.
        switch (Event.State)
        {
            case WelcomeState: Event.GoNextStage(); break;
            case ProgressState: Catch(Race.Info.TargetValue); break;
            case WinTimelineState timeline: timeline.CompleteState(); break;
            case CollectState: OpenChest(); break;
            case NextStageAwaitState: Event.LaunchCompetition(); break;
            case ShowResultState result: result.Collect(); break;
        }
        _game.Host.Step(11);
    }

    private void OpenChest()
    {
        var popup = ScreensManager.Instance.GetScreen<ChestTovraRewardPopup>()!;
        new Hand(_game.Host, bringsEvents: false).Click(popup.Object.Find("open")!);
        ScreensManager.Instance.CloseAllPopupsForce();
    }

    private void Pass(TimeSpan time, bool restarts)
    {
        if (!restarts)
        {
            _game.LeaveFor(time.ToString());
            _game.Host.Step(11);
            return;
        }
        // The time is read while the old game still runs; the new one starts that much later, so
        // its clock goes on instead of beginning again.
        var now = TimeSpan.FromTicks(_game.Host.Time.GetTimestamp()) + time;
        _game.Host.Host.Application.Quit();
        _game.Dispose();
        _game = new StartedGame(disk: _disk = _disk.Restart(), later: now);
        _game.Host.Step(11);
    }
}
