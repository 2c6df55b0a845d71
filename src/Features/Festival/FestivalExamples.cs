/*
 * Supplies the data with which two festival windows can be shown as examples, and null for other
 * windows.
 */
using Farmstead.DebugMenu;
using Farmstead.Ui;

namespace Farmstead.Festival;

public sealed class FestivalExamples : WindowExamples
{
    protected override PopupShowInfo? Find(CanvasVisualBase window) => window switch
    {
        EntityPopup => new EntityPopupShowInfo { Entity = FestivalManager.Instance.Entities.First() },
        RenewPopup => new RenewPopupShowInfo { RenewController = Begin(FestivalManager.Instance) },
        _ => null,
    };

    private static RenewController Begin(FestivalManager festivals)
    {
        // Adds real time to the live festival, so showing this example changes the game's state.
        festivals.Entities.First().ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        return festivals.RenewControllers.Values.First();
    }
}
