using Farmstead.DebugMenu;

namespace Farmstead.Offers;

/// <summary>Rows of the debug menu that show adverts at once.</summary>
public sealed class AdvertDebugRows : DebugRows
{
    private const string Placement = "debug_test";

    public override IEnumerable<ElementBase> Create() =>
    [
        new ButtonElement("Watch an advert", static () => AdvertisementManager.Instance.ShowVideo(placement: Placement)),
        new ButtonElement("Be interrupted by one", static () => AdvertisementManager.Instance.ShowInterstitial(Placement)),
    ];
}
