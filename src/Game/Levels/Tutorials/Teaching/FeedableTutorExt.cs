/*
 * Guides the player through a loop of opening the food popup, waiting for a shortened cooking,
 * collecting the portion and feeding one chosen animal. PreInitializeActiveTutorial picks the
 * animal and puts the lesson's own cook info in place of the handler's; the other methods share
 * both through fields. CalculateStep chooses the stage from the food balance and the popup, while
 * events for cooking, collecting and feeding move the lesson on. Input is blocked during the
 * waits, and UnsubscribeShowed undoes the temporary changes.
 */
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Teaches to cook food for an animal, to take it and to feed the animal with it. The first portion cooks quickly.
/// </summary>
public sealed class FeedableTutorExt : LocalTutorialExt
{
    public const int OpenPopupStepIndex = 0;
    public const int CollectPopupStepIndex = 1;
    public const int CollectAnimalStepIndex = 2;
    public const string FeedTutorExt = "feed_tutor";

    /// <summary>
    /// A balance up to this counts as no food, so a leftover of 0.0005 does not lead the player to
    /// the animal.
    /// </summary>
    private const double Nothing = 0.001;

    /// <summary>Seconds in which the player sees the portion of animal food fly.</summary>
    [Authored] private float _afterCollectDelay = 1;

    /// <summary>How long the first portion cooks.</summary>
    [Authored] private TimeInfo _tutorialCookDuration = new(0, 0, 0, 3);

    private FeedableAnimalExt? _animalExt;
    private FeedableCurrencyShopPopup? _feedablePopup;
    private FeedableCookInfo? _cookInfo;
    private FeedableShopUiElement? _feedableShopUiElement;
    /// <summary>
    /// The delayed closing of the popup after collecting, kept so that it can be stopped if the
    /// lesson hides first.
    /// </summary>
    private Routine? _closing;
    /// <summary>
    /// True until a portion is offered in the popup. While it is true, ShowAnimal forces the view
    /// to the animal and goes on at once; afterwards it waits for the focus callback.
    /// </summary>
    private bool _isForceFocus;

    public override int StepsCount => CollectAnimalStepIndex + 1;

    protected override bool CanActivate => base.CanActivate && _animalExt is not null;

    protected override bool IsAtPlace => IsOpen(nameof(FeedableCurrencyShopPopup));

    /// <summary>Whether the lesson goes on elsewhere: a player who has food is led to the animal.</summary>
    protected override bool LeadsOut => _animalExt is not null && Food.Config.Food.Balance > Nothing;

    protected override bool HasPresent => true;

    private IFeedableCurrencyHandler Food => _animalExt!.Config.Handler;

    protected override void PreInitializeActiveTutorial()
    {
        _isForceFocus = true;
        _animalExt = Level!.AnimalsController.Animals.Where(static animal => animal.Object.ActiveInHierarchy && animal.Enabled)
            .Select(static animal => animal.GetExt<FeedableAnimalExt>())
            .FirstOrDefault(static ext => ext is { IsInitialize: true });
        // Without an initialized animal the field stays null, which keeps CanActivate false.
        if (_animalExt is null) return;
        _cookInfo = new FeedableCookInfo(Food);
        Food.SetOverrideCookInfo(_cookInfo);
        Food.SetCookReady();
    }

    protected override void ClearData()
    {
        base.ClearData();
        // Food is reached through _animalExt, so the override has to go before the fields are
        // emptied.
        if (_cookInfo is not null) Food.SetOverrideCookInfo(null);
        (_animalExt, _feedablePopup, _cookInfo, _feedableShopUiElement, _isForceFocus) = (null, null, null, null, false);
    }

    protected override void SubscribeAvailable()
    {
        base.SubscribeAvailable();
        if (_animalExt is not { } animal) return;
        animal.OnCollected += LearnAlone;
        // Uses the local animal, because the field may be null by the time this runs.
        Available.AtEnd(() => animal.OnCollected -= LearnAlone);
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _cookInfo!.SetDuration(_tutorialCookDuration.Time);
        _feedablePopup = Watch<FeedableCurrencyShopPopup>();
        _animalExt!.OnCollected += OnFed;
        this.AtEnd(() => _animalExt.OnCollected -= OnFed);
        Food.OnCollected += OnFoodCollected;
        this.AtEnd(() => Food.OnCollected -= OnFoodCollected);
        this.Hear(_cookInfo.CookState, OnCookStateChanged);
        // The pointer is set to the animal's position, which a walking animal would leave.
        // UnsubscribeShowed lets it move again.
        _animalExt.StopMove();
    }

    protected override void UnsubscribeShowed()
    {
        base.UnsubscribeShowed();
        // A player who has only left the lesson about feeding for now finds the same pot of food again.
        if (IsCompleted) Food.SetOverrideCookInfo(null);
        else _cookInfo!.SetDuration(Food.Config.CookDuration.Time);
        // Otherwise the delayed call could still close the popup after the lesson has gone.
        _closing?.Stop();
        SwitchScroll(true);
        _animalExt!.IsInteractable.Value = true;
        if (_animalExt.IsInitialize) _animalExt.ContinueMove();
        // Several stages block input under this key, and the lesson may hide in any of them.
        ScreensManager.Instance.UnBlockUi(FeedTutorExt);
    }

    protected override void CalculateStep()
    {
        // Food comes before the popup: with a balance of 1 and the popup open, the player is still
        // led to the animal.
        if (Food.Config.Food.Balance > Nothing) ShowAnimal();
        else if (_feedablePopup!.IsActive) ShowPot();
        else SetStep(OpenPopupStepIndex);
    }

    protected override void RefreshShowedTutorial(float deltaTime) => Food.CurrentCookInfo.Value?.RefreshTimer();

    protected override void RefreshTutorialInfoImpl()
    {
        if (Step == OpenPopupStepIndex && MainScreen?.GetExt<FeedableLevelScreenExt>() is { } screen)
            PointAtWidget(Step, screen.FeedableCurrencyUiButton);
        if (Step == CollectPopupStepIndex && _feedableShopUiElement is { } food) PointAtWidget(Step, food.CollectButton);
        if (Step == CollectAnimalStepIndex) PointAtLevel(Step, _animalExt!.Main.Transform.Position);
    }

    private static void SwitchScroll(bool isActive) => MainScreen?.ScrollRect.Enabled = isActive;

    private void ShowPot()
    {
        var elements = _feedablePopup!.Elements;
        _feedableShopUiElement = elements.FirstOrDefault(element => element.CurrencyInfo.Handler == Food)
            ?? elements.FirstOrDefault();
        // Food that is ready already is not cooked anew for the lesson: the player may have seen it.
        if (_cookInfo!.CanCollect.Value) LetTake();
        else Cook();
    }

    /// <summary>Shows the player how animal food is made, and points at nothing meanwhile.</summary>
    private void Cook()
    {
        // Stays blocked until the cook state becomes Ready and LetTake lifts it.
        ScreensManager.Instance.BlockUi(FeedTutorExt);
        Food.SetCookReadyWithOffset(_tutorialCookDuration.Time);
        // Step -1 matches no case in RefreshTutorialInfoImpl, so no new target is set.
        SetStep(-1);
    }

    private void ShowAnimal()
    {
        // Leaves before blocking, since without a screen no LetFeed would follow to unblock the
        // input.
        if (MainScreen is not { } screen) return;
        ScreensManager.Instance.BlockUi(FeedTutorExt);
        SetStep(CollectAnimalStepIndex);
        var place = _animalExt!.Main.Transform.Position;
        if (LevelScreen.IsInView(place))
        {
            LetFeed();
            return;
        }
        if (!_isForceFocus)
        {
            screen.FocusAtGamePoint(place, LetFeed);
            return;
        }
        screen.FocusAtGamePointForce(place);
        LetFeed();
    }

    private void LetFeed()
    {
        // May run as a late focus callback, when the lesson's data is already cleared.
        if (_animalExt is not { } animal) return;
        ScreensManager.Instance.UnBlockUi(FeedTutorExt);
        animal.IsInteractable.Value = true;
        animal.PrepareForTutorial();
        // Keeps the view on the animal until UnsubscribeShowed turns scrolling on again.
        SwitchScroll(false);
        // The view may have moved since SetStep, so the target is worked out again.
        RefreshTutorialInfo();
    }

    private void OnCookStateChanged(FeedableCookState state)
    {
        // If the popup is closed when the food gets ready, opening it later reaches LetTake by way
        // of ShowPot.
        if (state == FeedableCookState.Ready && _feedablePopup!.IsActive) LetTake();
    }

    private void LetTake()
    {
        _isForceFocus = false;
        ScreensManager.Instance.UnBlockUi(FeedTutorExt);
        SetStep(CollectPopupStepIndex);
    }

    private void OnFoodCollected()
    {
        SetStep(-1);
        ScreensManager.Instance.BlockUi(FeedTutorExt);
        // Closing the popup triggers CalculateStep through Watch, which now finds food and goes on
        // to ShowAnimal; that path unblocks the input.
        _closing = DelayManager.Instance.ExecuteInTime(_afterCollectDelay, () => _feedablePopup!.ClosePopup());
    }

    /// <summary>A player who has fed an animal without the hand needs no lesson any more.</summary>
    private void LearnAlone()
    {
        // While the lesson is shown, OnFed handles the same event.
        if (!IsShown) CompleteTutorial(shouldHide: true);
    }

    private void OnFed() => CompleteAndHide();
}
