/*
 * Builds three debug buttons whose handlers act directly on the fishing currency and on the
 * competition manager, without keeping any state here.
 */
using Farmstead.DebugMenu;
using Farmstead.Economy;

namespace Farmstead.Competitions;

/// <summary>Fish for the player, the end of the race, another event.</summary>
public sealed class RaceDebugRows : DebugRows
{
    public override IEnumerable<ElementBase> Create() =>
    [
        new ButtonElement("Catch 5 Fish", CatchFish),
        new ButtonElement("End the Race", EndRace),
        new ButtonElement("Begin another Race Event", BeginEvent),
    ];

    private static void CatchFish() => RegularFishingCurrencyHandler.Instance.AddResource(5, ResourceChangeInfo.EmptyCollect);

    private static void BeginEvent() => RegularCompetitionManager.Instance.GenerateNewEntity(isAnnounced: false);

    private static void EndRace()
    {
        // Needs both an event and a race within it; if either is null the pattern fails and the
        // button does nothing.
        if (RegularCompetitionManager.Instance.Entity.Value is { Competition.Value: not null } entity) entity.FinishNow();
    }
}
