using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Outside;
using PurchaseType = Farmstead.Outside.AnalyticsKeys.PurchaseType;

namespace Farmstead.Competitions;

/// <summary>Tells the statistics how players do in the race events; of each event, everything once.</summary>
public sealed class RegularReports(RegularCompetitionManager manager)
{
    /// <summary>The reason that the statistics get for the prizes of a race event.</summary>
    public static ResourceChangeInfo Prize(RegularEntity entity) =>
        new("", $"{entity.Config.AnalyticsName}_regular_event", PurchaseType.Free);

    /// <summary>Reports that the race event has come to another state.</summary>
    public void TrySendEvents(RegularEntity entity)
    {
        if (!CommonConditionsUtils.IsConditionsSuccess(manager.Config.Conditions)) return;
        if (entity.State is WelcomeState && IsNew("regular_available")) SendAvailable(entity);
        if (entity is not { State: AfterProgressState or ResultState, Competition.Value: { } race }) return;
        if (IsNew($"regular_finish_{entity.CurrentStage}")) SendFinish(entity, race);
    }

    public void SendStart(RegularEntity entity) => Send("regular_start", entity, []);

    private bool IsNew(string key)
    {
        if (manager.SaveData.SentEvents.Contains(key)) return false;
        manager.SaveData.SentEvents.Add(key);
        return true;
    }

    private void SendAvailable(RegularEntity entity) => Send("regular_available", entity, []);

    private void SendFinish(RegularEntity entity, Competition race) => Send("regular_finish", entity, new()
    {
        ["event_result"] = race.IsPlayerWinner ? "win" : "lose",
        ["place"] = race.Player.CurrentPlace.Value!.Index + 1,
        ["time"] = (int)Math.Round(race.TimeProcess.TotalSeconds),
        ["amount"] = race.Player.ValueProgress,
        ["remaining_time"] = (int)Math.Round(entity.MainTimer.Value.TotalSeconds),
    });

    private void Send(string name, RegularEntity entity, Dictionary<string, object> parameters)
    {
        parameters["event_type"] = entity.Config.AnalyticsName;
        parameters["event_stage"] = Math.Max(entity.CurrentStage, 0) + 1;
        parameters["event_league"] = manager.LeagueController.Index + 1;
        parameters["race_number"] = manager.SaveData.EventsLaunchCount;
        AnalyticsManager.Instance.SendEvent(name, parameters);
    }
}
