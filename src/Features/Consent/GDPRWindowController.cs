using Farmstead.Core;

namespace Farmstead.Consent;

/// <summary>Shows the terms and the privacy notes, and asks everybody to agree to both.</summary>
public sealed class GDPRWindowController : ConsentWindow
{
    [Authored] private Button _acceptButton = null!;

    /// <summary>The logo of the game's publisher.</summary>
    [Authored] private Image _companyLogo = null!;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        _companyLogo.Sprite = UserConsentManager.Instance.Settings.CompanyLogo;
        _companyLogo.Object.Active = _companyLogo.Sprite is not null;
        this.Hear(_acceptButton, Answer);
    }
}
