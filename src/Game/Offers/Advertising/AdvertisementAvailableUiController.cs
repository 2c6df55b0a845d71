using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Switches something on while there is an advert to watch.</summary>
public sealed class AdvertisementAvailableUiController : Component, IScreenComponent
{
    [Authored] private SwitchableUiElementBase _advertisementAvailableSwitcher = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() =>
        this.Follow(AdvertisementManager.Instance.IsVideoAdAvailable, _advertisementAvailableSwitcher.SwitchActivity);
}
