using Farmstead.DebugMenu;
using Farmstead.Money;

namespace Farmstead.Competitions;

/// <summary>Gives the player fish, ends the race or brings another event, from the debug menu.</summary>
public sealed class RaceDebugRows : DebugRows
{
    public override IEnumerable<ElementBase> Create() =>
    [
        new CurrencyElement(RegularFishingCurrencyHandler.Instance),
        new ButtonElement("End the Race", EndRace),
        new ButtonElement("Begin another Race Event", BeginEvent),
    ];

    private static void BeginEvent() => RegularCompetitionManager.Instance.GenerateNewEntity(isAnnounced: false);

    private static void EndRace()
    {
        if (RegularCompetitionManager.Instance.Entity.Value is { Competition.Value: not null } entity) entity.FinishNow();
    }
}
