/*
 * Picks sample show data by the runtime type of the window and gives null for other types; the
 * configs are loaded by fixed paths with their null checks suppressed, so those paths must keep
 * matching existing assets.
 */
using Farmstead.DebugMenu;
using Farmstead.Ui;

namespace Farmstead.Offers;

public sealed class OfferExamples : WindowExamples
{
    protected override PopupShowInfo? Find(CanvasVisualBase window) => window switch
    {
        OfferPopup => new CommonOfferPopupShowInfo { Offer = Content.Load<OfferConfig>("Shop/Offers/Picnic")!.OfferEntity },
        SpendBuyPopup => new SpendBuyPopupShowInfo
        {
            Configs = [Content.Load<ShopElementConfig>("Barn/Goods/SomeStamps")!, Content.Load<ShopElementConfig>("Barn/Goods/ManyStamps")!],
        },
        InterstitialBreakPopup => new InterstitialBreakPopupShowInfo
        {
            BreakConfig = Content.Load<InterstitialBreakConfig>("Settings/Adverts/AfterGift")!,
        },
        _ => null,
    };
}
