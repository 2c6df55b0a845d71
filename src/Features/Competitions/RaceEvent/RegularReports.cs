/*
 * Reports a race event's progress to the statistics: that it is available, that a race has begun
 * and how a race ended. The manager calls TrySendEvents on state and condition changes, so the
 * same state can come by repeatedly. The saved SentEvents list holds back repeats, also after a
 * restart, until GenerateNewEntity clears it. Send adds the shared parameters to each report.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Outside;

namespace Farmstead.Competitions;

/// <summary>Tells the statistics how players do in the race events; of each event, everything once.</summary>
public sealed class RegularReports(RegularCompetitionManager manager)
{
    /// <summary>The reason that the statistics get for the prizes of a race event.</summary>
    public static ResourceChangeInfo Prize(RegularEntity entity) =>
        ResourceChangeInfo.Free("", $"{entity.Config.AnalyticsName}_regular_event");

    /// <summary>Reports that the race event has come to another state.</summary>
    public void TrySendEvents(RegularEntity entity)
    {
        // Returning before IsNew leaves the report unmarked, so it can still go out once the
        // conditions hold.
        if (!CommonConditionsUtils.IsConditionsSuccess(manager.Config.Conditions)) return;
        // The state is checked first because IsNew marks the key as sent merely by being asked.
        if (entity.State is WelcomeState && IsNew(AnalyticsKeys.AvailableEventName)) SendAvailable(entity);
        if (entity is not { State: AfterProgressState or ResultState, Competition.Value: { } race }) return;
        // The stage is part of the key, so each stage gets its own finish report, while
        // AfterProgressState and ResultState of one stage share it.
        if (IsNew($"{AnalyticsKeys.FinishEventName}_{entity.CurrentStage}")) SendFinish(entity, race);
    }

    /// <summary>
    /// Goes out at each call from LaunchCompetition, without asking the conditions or SentEvents.
    /// </summary>
    public void SendStart(RegularEntity entity) => Send(AnalyticsKeys.StartEventName, entity, []);

    private bool IsNew(string key)
    {
        if (manager.SaveData.SentEvents.Contains(key)) return false;
        manager.SaveData.SentEvents.Add(key);
        return true;
    }

    private void SendAvailable(RegularEntity entity) => Send(AnalyticsKeys.AvailableEventName, entity, []);

    /// <summary>
    /// Places count from 0 in the race and from 1 in the report.
    /// </summary>
    private void SendFinish(RegularEntity entity, Competition race) => Send(AnalyticsKeys.FinishEventName, entity, new()
    {
        [AnalyticsKeys.ResultParam] = race.IsPlayerWinner ? AnalyticsKeys.ResultWinParam : AnalyticsKeys.ResultLoseParam,
        [AnalyticsKeys.PlaceParam] = race.Player.CurrentPlace.Value!.Index + 1,
        [AnalyticsKeys.TimeParam] = (int)Math.Round(race.TimeProcess.TotalSeconds),
        [AnalyticsKeys.AmountParam] = race.Player.ValueProgress,
        [AnalyticsKeys.RemainingTimeParam] = (int)Math.Round(entity.MainTimer.Value.TotalSeconds),
    });

    private void Send(string name, RegularEntity entity, Dictionary<string, object> parameters)
    {
        parameters[AnalyticsKeys.NameParam] = entity.Config.AnalyticsName;
        // Before joining, stage -1 becomes 0 and is reported as 1, just like the first stage.
        parameters[AnalyticsKeys.StageParam] = Math.Max(entity.CurrentStage, 0) + 1;
        parameters[AnalyticsKeys.LeagueParam] = manager.LeagueController.Index + 1;
        parameters[AnalyticsKeys.NumberParam] = manager.SaveData.EventsLaunchCount;
        AnalyticsManager.Instance.SendEvent(name, parameters);
    }

    /// <summary>The words of the statistics for race events.</summary>
    public static class AnalyticsKeys
    {
        public const string AvailableEventName = "regular_available";
        public const string StartEventName = "regular_start";
        /// <summary>
        /// Also begins the keys in SentEvents, such as "regular_finish_0"; after a change, saved
        /// keys no longer match.
        /// </summary>
        public const string FinishEventName = "regular_finish";
        public const string NameParam = "event_type";
        public const string StageParam = "event_stage";
        public const string LeagueParam = "event_league";
        public const string NumberParam = "race_number";
        public const string PlaceParam = "place";
        public const string TimeParam = "time";
        public const string AmountParam = "amount";
        public const string RemainingTimeParam = "remaining_time";
        public const string ResultParam = "event_result";
        public const string ResultWinParam = "win";
        public const string ResultLoseParam = "lose";
    }
}
