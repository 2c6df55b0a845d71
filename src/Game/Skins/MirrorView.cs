using Farmstead.Cafe;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>Shows Robin before a mirror, in the piece of clothing that the window around it is about.</summary>
public sealed class MirrorView : Component, IScreenComponent
{
    [Authored(Own = true)] private PlayerFigure _figure = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => TryOn();

    /// <summary>The mirror may come into a window that is open already: then Robin puts on his own clothes first.</summary>
    protected override void OnEnabled() => DelayManager.Instance.ExecuteInEndOnFrame(TryOn);

    private void TryOn()
    {
        var piece = Object.GetAbove<PopupBase>()?.ShowData switch
        {
            InventoryItemPopupShowInfo info => info.SkinData,
            InventoryItemUpgradePopupShowInfo info => info.SkinReward,
            InventoryBlueprintPopupShowInfo info => info.BlueprintData.Result.LockedData.Exts.GetExt<LocalCharacterSkinExt>(),
            _ => null,
        };
        if (piece is not null && IsRunning) _figure.TryOn(piece);
    }
}
