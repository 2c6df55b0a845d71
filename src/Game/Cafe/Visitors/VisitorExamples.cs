/*
 * Builds the data with which some visitor windows can be opened as examples, outside a real visit.
 * The callbacks are empty, so they pass no answer on to a director. A window without an example
 * here, or whose visitor has no director in this level, gets null.
 */
using Farmstead.DebugMenu;
using Farmstead.Ui;

namespace Farmstead.Cafe;

public sealed class VisitorExamples : WindowExamples
{
    protected override PopupShowInfo? Find(CanvasVisualBase window) => window switch
    {
        InvestorPopup when Level.InvestorDirector is { } investor => AskInvestor(investor),
        VipCustomerPopup when Level.VipDirector is { } critic => InviteCritic(critic),
        FeedableCurrencyShopPopup => new FeedableCurrencyShopShowInfo { Currencies = FeedableCurrencyManager.Instance.FeedableCurrencies },
        _ => null,
    };

    private static InvestorPopupShowInfo AskInvestor(InvestorDirector investor)
    {
        investor.Offer.Prepare(takenCount: 2);
        return new InvestorPopupShowInfo
        {
            AdCompleteCount = 2, IsFree = false, Config = investor.InvestorConfig, Director = investor, Callback = static (_, _, _) => { },
        };
    }

    private static VipCustomerPopupShowInfo InviteCritic(VipDirector critic)
    {
        // The popup closes at once unless the guest's order names a station, so a critic is made
        // here without waiting for her timer.
        var guest = (DefaultCustomerImpl)Level.Object.GetBelow<VipContainer>()[0].CreateCharacter()!.Impl;
        guest.TryGetExt<VipCustomerExt>(out var vip);
        return new VipCustomerPopupShowInfo
        {
            Config = Content.Load<VipCustomerConfig>("Visitors/Truffle/Config")!, Vip = vip!, Director = critic, Callback = static _ => { },
        };
    }
}
