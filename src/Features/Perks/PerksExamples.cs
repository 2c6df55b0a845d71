/*
 * Picks the show data for an example of either talent window; the single-talent one needs at least
 * one loaded talent.
 */
using Farmstead.DebugMenu;
using Farmstead.Ui;

namespace Farmstead.Perks;

public sealed class PerksExamples : WindowExamples
{
    protected override PopupShowInfo? Find(CanvasVisualBase window) => window switch
    {
        PerksPopup => new PerksPopupShowInfo { Manager = PerksManager.Instance },
        PerkEntityPopup => new PerkEntityPopupShowInfo { Entity = PerksManager.Instance.Perks[0] },
        _ => null,
    };
}
