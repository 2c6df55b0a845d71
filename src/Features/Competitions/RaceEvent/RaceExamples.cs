/*
 * Moves the running race event into the stage that a given window shows, working only through side
 * effects, as Find hands back null in every case. Prepare starts from the welcome state, goes
 * forward step by step and stops at the stage whose window name matches; Row then fills in a race
 * under way.
 */
using Farmstead.DebugMenu;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Brings the races to where a window about them has something to show.</summary>
public sealed class RaceExamples : WindowExamples
{
    /// <summary>The share of the time until a rival would win that has passed.</summary>
    private const float Passed = 0.7f;

    private static RegularCompetitionManager Races => RegularCompetitionManager.Instance;

    protected override PopupShowInfo? Find(CanvasVisualBase window)
    {
        if (window.Object.GetBelow<RegularView>(includeInactive: true).Count > 0) Prepare(window.Object.Name);
        return null;
    }

    private static void Prepare(string window)
    {
        Races.SaveData.CanShowTutorial = false;
        if (Races.Entity.Value!.State is not WelcomeState) Races.GenerateNewEntity(isAnnounced: false);
        // Read only after a possible new event, since that one may have another config with other
        // windows.
        var popups = Races.Entity.Value.Config.Popups;
        if (window == popups.Welcome.Name) return;
        if (window == popups.Preparing.Name)
        {
            Races.GenerateNewEntity(isAnnounced: true);
            return;
        }
        Races.Entity.Value.GoNextStage();
        if (window == popups.AwaitNextStage.Name) return;
        Row(Races.Entity.Value, isWon: window == popups.WinTimeline.Name || window == popups.WinMember.Name);
        if (window == popups.Result.Name) Races.Entity.Value.FinishNow();
    }

    private static void Row(RegularEntity entity, bool isWon)
    {
        var race = entity.Competition.Value!;
        // With no flags left, SearchComponent skips the rivals' arrival and the start signal.
        race.SaveData.VisualSetups = CompetitionVisualSetups.None;
        race.SaveData.StartDate -= race.TimeToWin * Passed;
        // With a target of 30, the player gets 30 for a victory window and otherwise 20.
        race.CurrencyHandler.SetResource(isWon ? race.Info.TargetValue : race.Info.TargetValue * 2 / 3, default);
        foreach (var member in race.Members) member.MemberData.RefreshVisualForce();
    }
}
