using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>
/// A button with which the player chooses between a ticket and an advert, where the ticket would take the advert's place. The
/// choice is for this one thing, until the window closes: all others go by the settings.
/// </summary>
public sealed class TicketsOrLettersButton : ButtonBase
{
    [Authored] private AdSkipMultiButtonStateComponent _price = null!;

    /// <summary>On while there are tickets to be spent or spared.</summary>
    [Authored] private SwitchableUiElementBase _choiceSwitcher = null!;

    /// <summary>On while the button takes tickets.</summary>
    [Authored] private SwitchableUiElementBase _ticketsSwitcher = null!;

    private static AdSkipHandler Tickets => AdSkipHandler.Instance;

    public override void Show()
    {
        base.Show();
        _price.Choice = null;
        this.HearBalance(Tickets, Refresh);
        Refresh();
    }

    protected override void Click()
    {
        _price.Choice = !_price.TakesTickets;
        Refresh();
    }

    private void Refresh()
    {
        _choiceSwitcher.SwitchActivity(Tickets.Balance >= 1);
        _ticketsSwitcher.SwitchActivity(_price.TakesTickets);
    }
}
