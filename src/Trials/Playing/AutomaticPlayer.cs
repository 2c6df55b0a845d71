using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.DailyRewards;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.LadderRewards;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Perks;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>
/// Plays as a sensible person does: looks at the screen, decides, and presses. It never calls the game to do anything.
/// </summary>
public sealed class AutomaticPlayer
{
    /// <summary>Seconds after which the automatic player looks again at a screen on which there was nothing to press.</summary>
    private const double Blink = 0.2;

    /// <summary>Seconds that the automatic player takes to read the question before gems are paid, and to press again.</summary>
    private const double Thought = 0.8;

    private readonly Sight _sight = new();
    private readonly Finger _finger = new();
    private readonly Shopping _shopping;
    private readonly Dressing _dressing;
    private readonly FarmRound _farm;

    /// <summary>
    /// The buttons pressed in the popups that are shown, so that the automatic player does not press the same ones for ever.
    /// </summary>
    private readonly HashSet<SceneObject> _tried = [];

    private readonly bool _takesLetters;

    private CanvasVisualBase? _popup;

    /// <summary>
    /// The time when the automatic player looks at the screen next: after a look that found nothing to press, it waits a
    /// moment.
    /// </summary>
    private double _looksAgainAt;

    /// <param name="without">Parts of the game that the automatic player never looks at.</param>
    /// <param name="takesLetters">Whether it reads every letter that brings something.</param>
    /// <param name="visit">How long it has time for the game, in seconds.</param>
    /// <param name="followsArrow">Whether it buys what the game marks, and does not look ahead.</param>
    public AutomaticPlayer(
        Luxury without = default, bool takesLetters = false, double visit = 3600, bool followsArrow = false)
    {
        _shopping = new Shopping(followsArrow);
        _takesLetters = takesLetters;
        _dressing = new Dressing(isPlain: without.HasFlag(Luxury.Clothes));
        _farm = new FarmRound(_sight, _dressing, without, visit);
    }

    public Greetings Greetings { get; } = new();

    /// <summary>Presses a button if there is one to press. To be called before each frame.</summary>
    public void Play()
    {
        _finger.Step();
        if (_finger.IsBusy || !GameStart.IsPlayable || ScreensManager.Instance.IsUiBlocked) return;
        if (Level.Current is not { IsInitialized: true } level) return;
        if (Sight.FindHint() is { } hint)
        {
            _finger.Press(hint);
            return;
        }
        if (Clock.UnscaledTime < _looksAgainAt) return;
        _sight.Look();
        _shopping.Look(level);
        var wish = _shopping.FindBest();
        var target = Choose(wish is { CanPay: true } ? wish : null);
        _looksAgainAt = Clock.UnscaledTime + (target is null ? Blink : CostsGems(target) ? Thought : 0);
        if (target is null) return;
        if ((Sight.FindPoint(target) ?? FindWayToFold()) is { } point)
        {
            _finger.Press(point);
            Greetings.CountPress(target);
        }
        else if (_popup is BoostersPopup or PerksPopup or PerkEntityPopup or BattlePassPopup or BarnPopup)
            _finger.ScrollTo(target);
    }

    private SceneObject? Choose(Wish? wish)
    {
        // A message without buttons lies above the popups and is in nobody's way. A chest lies above what was opened after it.
        var shown = ScreensManager.Instance.AllVisualsIEnumeratorFromTop()
            .OrderByDescending(static visual => visual.SortingOrder).ToList();
        var top = shown.Find(visual => _sight.Things.Any(thing => thing.IsBelow(visual.Object)));
        // For the automatic player, a button pressed in a popup that is still shown counts as tried: it may be what has opened
        // the popup above.
        if (top != _popup) _tried.RemoveWhere(thing => !shown.Exists(visual => thing.IsBelow(visual.Object)));
        _popup = top;
        Greetings.Look(top);
        return top switch
        {
            // The player first looks at a popup that is still arriving.
            { AnswersPresses: false } => null,
            not AdvertPopup when _takesLetters && FindLetter(top) is { } letter => letter,
            StationPopupBase popup when wish?.Station is { } wanted && popup.Info?.Station == wanted => FindPayButton(popup),
            BoostersPopup popup when wish?.Upgrade is { } wanted =>
                FindPayButton(popup.Elements.First(row => row.Info == wanted)),
            TransferToLevelPopup popup when wish is { Station: null, Upgrade: null } => FindPayButton(popup),
            // A tap on a station closes the station's popup, which has no close button. Else it would stay open once something
            // better can be had.
            StationPopupBase { CloseButtons: [], Info: { } info } => info.Station.Object,
            // Closing an advertisement early would bring nothing.
            AdvertPopup => null,
            PerksPopup or PerkEntityPopup => FindLesson(),
            ShopScreen shop when FarmRound.HasKeys && FindChestRoom(shop) is { } door => door,
            ShopScreen or OfferPopup when FindBargain((PopupBase)top) is { } bargain => bargain,
            ShopScreen shop => shop.CloseButtons[0].Object,
            BarnPopup barn => BarnVisit.Choose(barn) ?? FindBargain(barn, onlyOnce: true) ?? barn.CloseButtons[^1].Object,
            CardPopup card =>
                card.View.Entity.UpgradeAvailable.Value && FindPayButton(card) is { } better
                ? better : card.CloseButtons[^1].Object,
            BarnBlueprintPopup recipe => BarnVisit.Choose(recipe),
            // A special guest and an investor both wait until they have an answer.
            VipCustomerPopup or InvestorPopup => FindPayButton(top),
            DailyRewardPopup calendar => Gifts.Choose(calendar),
            LadderRewardsPopup ladder => Gifts.Choose(ladder),
            InventoryScreen wardrobe => _dressing.Choose(wardrobe),
            InventoryItemPopup piece => _dressing.Choose(piece),
            InventoryItemUpgradePopup piece => Dressing.Choose(piece, _sight.Things),
            // The animals' food is taken in this popup, and eaten where the animal stands.
            FeedableCurrencyShopPopup pot =>
                (pot.Elements.FirstOrDefault(static food => food.CookInfo.CanCollect.Value)?.CollectButton
                    ?? pot.CloseButtons[^1]).Object,
            BattlePassPopup passes => Gifts.Choose(passes),
            DailyMissionsPopup missions => Gifts.Choose(missions),
            Competitions.EntityPopup news => MarketTrip.Choose(news),
            TasksPopup tasks => MarketTrip.Choose(tasks),
            FestivalMainPopup festivals => Events.Choose(festivals, _sight),
            PopupBase popup when popup.Object.GetBelow<RegularView>().Count > 0 => Events.ChooseInRace(popup, _sight),
            PopupBase popup => FindWayOut(popup),
            _ => Greetings.AreOver ? _farm.Choose(wish) : null,
        };
    }

    /// <summary>
    /// Finds the talent to pay for: the one that is looked at, else another one that can be paid, else the way out.
    /// </summary>
    private SceneObject? FindLesson()
    {
        var popups = ScreensManager.Instance;
        return (popups.IsPopupShowed<PerkEntityPopup>() ? FindBargain(popups.GetScreen<PerkEntityPopup>()!) : null)
            ?? _sight.All<PerkUiElement>()
                .FirstOrDefault(static talent => talent.MainSpendButton.CurrentState
                    is FreeMultiButtonStateComponent or SpendMultiButtonStateComponent { CanSpend.Result: true })?.Object
            ?? popups.GetScreen<PerksPopup>()!.CloseButtons[^1].Object;
    }

    /// <summary>Finds a button that gives something for watching an advert.</summary>
    private SceneObject? FindLetter(CanvasVisualBase? top) => _sight.Things.FirstOrDefault(thing =>
        thing.Get<MultiButtonStateComponent>() is AdMultiButtonStateComponent { IsActive: true }
        && (top is null || thing.IsBelow(top.Object)) && _tried.Add(thing));

    /// <summary>The door of the chest room, or the tab where it is.</summary>
    private SceneObject? FindChestRoom(ShopScreen shop) => _sight.All<ChestRoomButton>().FirstOrDefault()?.Object
        ?? _sight.All<SectionSelectionButton>()
            .FirstOrDefault(tab => tab.Section == shop.ChestsSection && !tab.IsActive.Value)?.Object;

    /// <summary>Finds a thing for sale that costs nothing, else one that there are gems enough for.</summary>
    /// <param name="onlyOnce">Buys each thing once a visit.</param>
    private SceneObject? FindBargain(PopupBase popup, bool onlyOnce = false) =>
        _sight.Things.Where(thing => thing.IsBelow(popup.Object))
        .FirstOrDefault(thing => !BarnVisit.IsUseless(thing) && thing.Get<MultiButtonStateComponent>() switch
        {
            { IsActive: false } => false,
            FreeMultiButtonStateComponent => _tried.Add(thing),
            SpendMultiButtonStateComponent price => price.CanSpend.Result
                && (!onlyOnce || price.GetExt<AskFirstSpendButtonExt>() is { HasAsked: true } || _tried.Add(thing)),
            _ => false,
        });

    /// <summary>Where to press to fold away a row of buttons that covers something more important.</summary>
    private static Vector2? FindWayToFold() =>
        LocalGameManager.Instance.CurrentScreen?.Object.GetBelow<FoldedButtons>()
            .Find(static buttons => buttons.IsUnfolded) is { } buttons
        ? Sight.FindPoint(buttons.Beside.Object) : null;

    private static bool CostsGems(SceneObject thing) =>
        thing.Get<SpendMultiButtonStateComponent>() is { IsActive: true, SpendSettings.Implementation: PremiumMoneyHandler };

    private SceneObject? FindPayButton(Component around) =>
        _sight.Things.FirstOrDefault(thing => thing.Components.OfType<MultiButtonStateComponent>().Any(static way => way.IsActive)
            && thing.IsBelow(around.Object));

    /// <summary>Finds what the automatic player has to press to take a popup's gift, or else to close the popup.</summary>
    private SceneObject? FindWayOut(PopupBase popup)
    {
        SceneObject? close = null;
        foreach (var thing in _sight.Things)
        {
            if (!thing.IsBelow(popup.Object)) continue;
            if (popup.CloseButtons.Any(button => button.Object == thing)) close ??= thing;
            else if (thing.Get<MultiButtonStateComponent>() is null or FreeMultiButtonStateComponent && _tried.Add(thing))
                return thing;
        }
        // A press on the close button may have come too early, while the popup was still arriving.
        if (close is null) _tried.Clear();
        return close;
    }
}
