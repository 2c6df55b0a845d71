using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Consent;

/// <summary>Shows the terms and the privacy notes, and asks everybody to agree to both.</summary>
public sealed class GDPRWindowController : ConsentWindow
{
    [Authored] private Button _acceptButton = null!;

    /// <summary>Takes the place of the other one for players who have agreed.</summary>
    [Authored] private Button _backButton = null!;

    /// <summary>On while the player is asked, off when they come back from the settings to read.</summary>
    [Authored] private SwitchableUiElementBase _firstTime = null!;

    /// <param name="fromSettings">The player has agreed before.</param>
    public Task Ask(bool fromSettings)
    {
        var answer = Ask();
        _firstTime.SwitchActivity(!fromSettings);
        return answer;
    }

    protected override void ShowImpl()
    {
        base.ShowImpl();
        this.Hear(_acceptButton, Answer);
        this.Hear(_backButton, Answer);
    }
}
