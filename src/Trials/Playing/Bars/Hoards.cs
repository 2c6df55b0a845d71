using Farmstead.Cards;
using Farmstead.Festival;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Trials;

/// <summary>Finds tickets and stamps that pile up because there is nothing to use them for.</summary>
/// <param name="ledger">Knows how many tickets that replace adverts the player uses.</param>
internal sealed class Hoards(Ledger ledger)
{
    private const string SkipTickets = "skip_tickets";

    /// <summary>
    /// By kinds, the most that the player had at the end of a visit, as a multiple of the dearest thing it buys.
    /// </summary>
    private readonly Dictionary<string, double> _most = [];

    /// <summary>The tickets that replace adverts at the end of the last visit.</summary>
    private double _skips;

    public double Most => _most.Values.DefaultIfEmpty().Max();

    /// <summary>How many days the tickets would last that replace adverts, as the player has used them so far.</summary>
    public double FindDaysOfSkips(int days) => _skips * days / Math.Max(ledger.Spent(SkipTickets), 1);

    /// <summary>Looks at what the player has left at the end of a visit.</summary>
    public void Leave()
    {
        _skips = AdSkipHandler.Instance.Balance;
        if (ChestRoomManager.Instance.ChestRoomSettings.CurrencyForOpenRoom is > 0 and var room)
            Note("keys", KeysCurrencyHandler.Instance.Balance, room);
        var cards = BarnCardsManager.Instance.Entities.Values.Where(static card => !card.Progression.IsMax);
        // The last step of a card is the dearest, and worth saving for while its copies are still missing.
        Note("stamps", BarnUpgradeCurrencyHandler.Instance.Balance,
            cards.Max(static card => (double?)card.CurrentUpgradeCurve.Evaluate(card.CurrentUpgradeCurve.End)) ?? 0);
        foreach (var festival in FestivalManager.Instance.Entities)
            if (festival is { PurchaseExt.UnlockInfo: SpendMultiStateInfo price }
                && festival.Exts.GetExt<TicketEntityExt>() is { } tickets)
                Note(festival.Id, tickets.Handler.Balance, price.SpendInfo.Value);
    }

    public override string ToString() => string.Join(", ", _most.OrderByDescending(static kind => kind.Value)
        .Select(static kind => Invariant($"{kind.Key} {kind.Value:0.#}")));

    private void Note(string kind, double balance, double dearest)
    {
        if (balance > 0) _most[kind] = Math.Max(_most.GetValueOrDefault(kind), balance / dearest);
    }
}
