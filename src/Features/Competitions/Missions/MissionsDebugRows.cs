using Farmstead.DebugMenu;

namespace Farmstead.Competitions;

/// <summary>Does the missions of the day, or has others drawn, from the debug menu.</summary>
public sealed class MissionsDebugRows : DebugRows
{
    private static DailyMissionsManager Missions => DailyMissionsManager.Instance;

    public override IEnumerable<ElementBase> Create() =>
    [
        new ButtonElement("Do today's missions", DoAll),
        new ButtonElement("Draw other missions", static () => Missions.DrawOthers()),
        new ButtonElement("Log missions", static () => Missions.PrintMissions()),
    ];

    private static void DoAll()
    {
        foreach (var mission in Missions.CurrentMissions) mission.SetProgress(mission.MaxTarget);
    }
}
