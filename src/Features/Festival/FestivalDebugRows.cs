/*
 * Builds debug rows from the live festivals: a currency row for each festival that has tickets,
 * then a button that adds ten minutes to every festival through AddTime, without spending tickets.
 */
using Farmstead.DebugMenu;

namespace Farmstead.Festival;

/// <summary>Gives festival tickets, and starts every festival at once, from the debug menu.</summary>
public sealed class FestivalDebugRows : DebugRows
{
    public override IEnumerable<ElementBase> Create()
    {
        yield return new LabelElement("Festivals");
        foreach (var entity in FestivalManager.Instance.Entities)
            if (entity.Exts.GetExt<TicketEntityExt>() is { } tickets) yield return new CurrencyElement(tickets.Handler);
        yield return new ButtonElement("Start all for ten minutes", () =>
        {
            foreach (var entity in FestivalManager.Instance.Entities) entity.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        });
    }
}
