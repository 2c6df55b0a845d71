using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>The window that presents one offer to the player.</summary>
public sealed class OfferPopup : PopupBase
{
    /// <summary>
    /// The key that blocks the interface when an offer's window opens by itself, so that no press meant for the level hits it.
    /// </summary>
    public const string OfferKey = "offer_popup";

    /// <summary>The title of the special offer, on the ribbon of its window.</summary>
    [Authored] private TextUniversal _title = null!;

    protected override void ShowImpl()
    {
        if (ShowData is not CommonOfferPopupShowInfo info) return;
        _title.SetText(info.Offer.Config.OfferName, true);
        if (info.LockDelay > 0) ScreensManager.BlockUiFor(OfferKey, info.LockDelay);
    }
}
