/*
 * Picks the tutorial's step from the state of the windows and the barn, not from a fixed sequence.
 * While it is shown, changes of windows, of the first gift or of the number of found cards run
 * CalculateStep again, and RefreshTutorialInfoImpl points at the widget that belongs to the step.
 * Opening a card's window starts the last step, which blocks the interface and completes the
 * tutorial after a delay.
 */
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Leads into the barn, to a first pack that costs nothing, and to what a card is good for.</summary>
public sealed class BarnTutorialExt : LocalTutorialExt
{
    public const string Key = "barn_tutorial";
    public const int OpenBarnStep = 0;
    public const int OpenGetFreeCardStep = 1;
    public const int OpenCardStep = 2;
    public const int ProfitsSelectStep = 3;

    /// <summary>Seconds for which the tutorial shows what a barn card brings, before the tutorial ends.</summary>
    [Authored] private float _completeDelay = 2;

    private BarnPopup? _barnPopup;
    private CardPopup? _cardPopup;
    private Routine? _completeCoroutine;

    /// <summary>
    /// Steps count from 0, so the last one, 3, makes 4 in all. A step added after it has to be
    /// counted here.
    /// </summary>
    public override int StepsCount => ProfitsSelectStep + 1;

    protected override bool CanActivate => base.CanActivate && Button is not null;

    protected override bool IsAtPlace => IsOpen(nameof(BarnPopup));

    /// <summary>Whether the first free packs of cards are still to be taken.</summary>
    protected override bool HasPresent => Barn.FirstGift.IsLeft.Value;

    private static MenuBarnCardButton? Button => MainScreen?.Object.GetFirstBelow<MenuBarnCardButton>();

    private static BarnCardsManager Barn => BarnCardsManager.Instance;

    /// <summary>Whether the barn's window is on top, with no pack of cards being opened in front of it.</summary>
    private bool IsBarnOnTop =>
        ScreensManager.Instance.AllVisualsIEnumeratorFromTop()
            .First(static visual => visual is not (CommonTutorialMaskPopup or ToastPopup)) == _barnPopup;

    protected override void ClearData()
    {
        base.ClearData();
        (_barnPopup, _cardPopup) = (null, null);
    }

    /// <summary>
    /// The windows are fetched before anything is listened to, because CalculateStep reads the card
    /// window without a null check.
    /// </summary>
    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _barnPopup = ScreensManager.Instance.GetScreen<BarnPopup>()!;
        _cardPopup = ScreensManager.Instance.GetScreen<CardPopup>()!;
        this.HearWindows(CalculateStep);
        this.Hear(Barn.FirstGift.IsLeft, CalculateStep);
        this.Hear(Barn.FoundCount, CalculateStep);
        // Keeps the card that the tutorial points at from being scrolled away; UnsubscribeShowed
        // turns scrolling on again.
        _barnPopup.CardsContainer.Scroll.Enabled = false;
    }

    /// <summary>
    /// Undoes what SubscribeShowed and ShowProfits did. It needs the barn window still set, so
    /// ClearData must not come first. Without stopping the routine, the delayed completion could
    /// still run after the tutorial is gone.
    /// </summary>
    protected override void UnsubscribeShowed()
    {
        base.UnsubscribeShowed();
        _barnPopup!.CardsContainer.Scroll.Enabled = true;
        _completeCoroutine?.Stop();
        _completeCoroutine = null;
        ScreensManager.Instance.UnBlockUi(Key);
    }

    /// <summary>
    /// The card's window is checked first, as it decides the step whatever else is open. With the
    /// gift taken, step 2 needs the barn on top and a found card; otherwise the step is -1, for
    /// which nothing is pointed at.
    /// </summary>
    protected override void CalculateStep()
    {
        if (_cardPopup!.IsActive) ShowProfits();
        else if (!ScreensManager.Instance.IsPopupShowed<BarnPopup>()) SetStep(OpenBarnStep);
        else if (Barn.FirstGift.IsLeft.Value) SetStep(OpenGetFreeCardStep);
        else SetStep(IsBarnOnTop && Barn.FoundCount.Value > 0 ? OpenCardStep : -1);
    }

    protected override void RefreshTutorialInfoImpl()
    {
        if (Step == OpenBarnStep && Button is { } button) PointAtWidget(Step, button);
        if (Step == OpenGetFreeCardStep && _barnPopup!.GetPackView(Barn.FirstGift.Offer) is { } pack)
            PointAtWidget(Step, pack.MultiStateUi);
        if (Step == OpenCardStep && _barnPopup!.CardsContainer.OwnedCardView is { } card) PointAtWidget(Step, card);
        if (Step == ProfitsSelectStep && _cardPopup!.View.Exts.GetExt<SpawnProfitsBarnCardViewExt>() is { } profits)
            PointAtWidget(Step, profits.MainRoot);
    }

    /// <summary>
    /// Can be called again by further changes while the step lasts: the early return and the ??=
    /// keep one block and one countdown.
    /// </summary>
    private void ShowProfits()
    {
        if (Step == ProfitsSelectStep) return;
        SetStep(ProfitsSelectStep);
        ScreensManager.Instance.BlockUi(Key);
        _completeCoroutine ??= DelayManager.Instance.ExecuteInTime(_completeDelay, CompleteAndHide);
    }
}
