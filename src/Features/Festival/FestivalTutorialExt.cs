/*
 * Guides the player through three steps: open the festivals' window, take the free tickets, start
 * the chosen festival. SubscribeShowed fetches the windows and listens for changes; each change
 * runs CalculateStep, which derives the step anew from the current state, and
 * RefreshTutorialInfoImpl points at the widget for that step. While the lesson is shown,
 * FestivalTutorialTicketUnpack decides how ticket packs are split, so that the chosen festival is
 * served first.
 */
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Leads a new player to the first festival: its tickets cost nothing.</summary>
public sealed class FestivalTutorialExt : LocalTutorialExt
{
    public const int OpenFestivalStep = 0;
    public const int BuyTicketsStep = 1;
    public const int ActivateBalloonsStep = 2;

    /// <summary>
    /// Serves both as the first share of a pack and as the balance that leads to the last step. If
    /// the festival's price were higher, that step would point at a button the player can't pay
    /// for.
    /// </summary>
    private const int PrimaryTicketsCount = 10;
    private const int OtherTicketsCount = 5;

    /// <summary>The festival tickets that cost nothing this time.</summary>
    [Authored] private CycleRewardConfig _gemsCycleConfig = null!;

    /// <summary>The festival that the lesson lets the player start.</summary>
    [Authored] private FestivalEntityConfig _balloonsFestivalConfig = null!;

    private FestivalMainPopup? _festivalPopup;
    private ChestTovraRewardPopup? _ticketsPopup;
    private CycleRewardView? _gemsCycleView;
    private PurchaseViewExt? _balloonsPurchaseExt;

    public override int StepsCount => ActivateBalloonsStep + 1;

    /// <summary>
    /// Holding enough tickets also counts, so the lesson can still begin after the free ones were
    /// taken but the festival was not started.
    /// </summary>
    protected override bool CanActivate => base.CanActivate && OpenFestivalButton is not null && !HasCelebrated
        && (FestivalManager.Instance.HasFirstTickets.Value || HasEnoughBalloonsTickets);

    protected override bool IsAtPlace => ScreensManager.Instance.IsPopupShowed<FestivalMainPopup>();

    protected override bool HasPresent => !HasCelebrated;

    private static Button? OpenFestivalButton => MainScreen?.GetExt<FestivalLevelScreenExt>()?.FestivalButton;

    private bool HasCelebrated => Balloons.ActivateExt is { SaveData.StartsCount: > 0 } or { IsActive.Value: true };

    private FestivalEntity Balloons => FestivalManager.Instance.GetEntity(_balloonsFestivalConfig);

    /// <summary>
    /// Without a ticket extension the balance is null, and comparing null with 10 gives false.
    /// </summary>
    private bool HasEnoughBalloonsTickets => Balloons.Exts.GetExt<TicketEntityExt>()?.Handler.Balance >= PrimaryTicketsCount;

    protected override void ClearData()
    {
        base.ClearData();
        (_festivalPopup, _ticketsPopup, _gemsCycleView, _balloonsPurchaseExt) = (null, null, null, null);
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        var config = FestivalManager.Instance.Config;
        _festivalPopup = ScreensManager.Instance.GetScreen<FestivalMainPopup>(config.MainPopupAsset)!;
        _ticketsPopup = ScreensManager.Instance.GetScreen<ChestTovraRewardPopup>(config.TicketPacksPopupAsset)!;
        // The override sits on the shared handler and would split later packs too, so
        // UnsubscribeShowed clears it.
        TicketPackHandler.Instance.UnpackOverride =
            new FestivalTutorialTicketUnpack(_balloonsFestivalConfig, PrimaryTicketsCount, OtherTicketsCount);
        this.HearWindows(CalculateStep);
        _ticketsPopup.OnHideGlobal += CalculateStep;
        this.AtEnd(() => _ticketsPopup.OnHideGlobal -= CalculateStep);
        Balloons.PurchaseExt.OnPurchased += CompleteAndHide;
        this.AtEnd(() => Balloons.PurchaseExt.OnPurchased -= CompleteAndHide);
        this.Hear(Balloons.ActivateExt.IsActive, CalculateStep);
        _festivalPopup.Scroll.Enabled = false;
    }

    /// <summary>
    /// Must run before ClearData, which sets the _festivalPopup used here to null.
    /// </summary>
    protected override void UnsubscribeShowed()
    {
        base.UnsubscribeShowed();
        TicketPackHandler.Instance.UnpackOverride = null;
        _festivalPopup!.Scroll.Enabled = true;
    }

    /// <summary>
    /// The order of the tests matters: a started festival ends the lesson, and an open ticket
    /// window sets step -1, which has no target, even if the festivals' window is open too. With
    /// that window open, 4 tickets lead to BuyTicketsStep once the free tickets' view is found, and
    /// 10 lead to ActivateBalloonsStep.
    /// </summary>
    protected override void CalculateStep()
    {
        if (HasCelebrated) CompleteAndHide();
        else if (_ticketsPopup!.IsActive) SetStep(-1);
        else if (!ScreensManager.Instance.IsPopupShowed<FestivalMainPopup>()) SetStep(OpenFestivalStep);
        else
        {
            // Comes before the choice of step, which reads _gemsCycleView.
            ResolveFestivalPopupTargets(_festivalPopup!.FestivalMainView);
            SetStep(HasEnoughBalloonsTickets ? ActivateBalloonsStep
                : _gemsCycleView is not null ? BuyTicketsStep : -1);
        }
    }

    protected override void RefreshTutorialInfoImpl()
    {
        Component? target = Step switch
        {
            OpenFestivalStep => OpenFestivalButton,
            BuyTicketsStep => _gemsCycleView?.States,
            ActivateBalloonsStep => _balloonsPurchaseExt?.PurchaseButton,
            _ => null,
        };
        if (target is not null) PointAtWidget(Step, target);
    }

    /// <summary>
    /// A view that can't be found now leaves the one found earlier in place.
    /// </summary>
    private void ResolveFestivalPopupTargets(FestivalMainView view)
    {
        if (view.Exts.TryGetExt<CyclesRewardsMainViewExt>(out var cycles))
            _gemsCycleView =
                cycles.CycleViews.FirstOrDefault(cycle => cycle.SectionEntity.Config == _gemsCycleConfig) ?? _gemsCycleView;
        if (view.Exts.TryGetExt<SpawnAllMainViewExt>(out var festivals)
            && festivals.HasView(Balloons, out var card) && card.Exts.TryGetExt<PurchaseViewExt>(out var purchase))
            _balloonsPurchaseExt = purchase;
    }
}

/// <summary>Gives enough tickets for one festival, and then some for the others.</summary>
public sealed class FestivalTutorialTicketUnpack(FestivalEntityConfig primaryConfig, int primaryCount, int otherCount)
    : IConditionalTicketPackUnpack
{
    /// <summary>
    /// Splits count tickets in order: up to primaryCount for the first festival, up to otherCount
    /// for each other one, and the rest for the first again. With shares of 10 and 5 and three
    /// festivals, 23 tickets become 10, 5, 5 and then 3 more, while 12 become 10, 2 and 0.
    /// </summary>
    public void ConditionalUnpack(int count, TicketPackReward pack, List<CommonRewardEntity> list)
    {
        var manager = FestivalManager.Instance;
        var primary = manager.GetEntity(primaryConfig);
        Add(primary, primaryCount);
        foreach (var other in manager.Entities)
            if (other != primary) Add(other, otherCount);
        Add(primary, count);

        // Lowers the captured count with each ticket, so later calls see only what is left. A
        // festival without tickets takes nothing and leaves its share to the next.
        void Add(FestivalEntity festival, int most)
        {
            if (festival.Exts.GetExt<TicketEntityExt>() is not { } tickets) return;
            for (var i = Math.Min(most, count); i > 0; i--, count--) list.Add(new CommonRewardEntity(tickets.DefaultReward, 1));
        }
    }
}
