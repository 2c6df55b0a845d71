using Farmstead.Core;

namespace Farmstead.Consent;

/// <summary>Shows the terms and the privacy notes, and asks everybody to agree to both.</summary>
public sealed class GDPRWindowController : ConsentWindow
{
    [Authored] private Button _acceptButton = null!;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        this.Hear(_acceptButton, Answer);
    }
}
