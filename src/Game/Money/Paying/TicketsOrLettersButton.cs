using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>
/// A button with which the player chooses between a ticket and an advert, where the ticket would take the advert's place: here
/// and everywhere.
/// </summary>
public sealed class TicketsOrLettersButton : ButtonBase
{
    /// <summary>The objects that are on while there are tickets to be spent or spared.</summary>
    [Authored] private SwitchableUiElementBase _choiceSwitcher = null!;

    /// <summary>The objects that are on while buttons take tickets.</summary>
    [Authored] private SwitchableUiElementBase _ticketsSwitcher = null!;

    private static AdSkipHandler Tickets => AdSkipHandler.Instance;

    public override void Show()
    {
        base.Show();
        this.HearBalance(Tickets, Refresh);
        Refresh();
    }

    protected override void Click()
    {
        base.Click();
        Tickets.Toggle();
        Refresh();
    }

    private void Refresh()
    {
        _choiceSwitcher.SwitchActivity(Tickets.Balance >= 1);
        _ticketsSwitcher.SwitchActivity(Tickets.StateValue);
    }
}
