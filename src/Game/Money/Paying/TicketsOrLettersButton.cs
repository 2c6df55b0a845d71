using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>Lets the player choose between a ticket and an advert, where the ticket would take its place: here and everywhere.</summary>
public sealed class TicketsOrLettersButton : ButtonBase
{
    /// <summary>On while there are tickets to be spent or spared.</summary>
    [Authored] private SwitchableUiElementBase _choiceSwitcher = null!;

    /// <summary>On while the button takes tickets.</summary>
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
