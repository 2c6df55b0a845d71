using System.Globalization;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Sells the offer, and closes the window that was only about it, also when its time is over.</summary>
public sealed class PurchaseOfferViewExt : OfferViewExt, IShopUiElement
{
    private const string TakenKey = "offer_taken";

    [Authored] private MultiStateUiController _button = null!;

    public ICanvasVisual VisualRoot => View.VisualRoot;

    public SceneObject Object => View.Object;

    public string Id => Offer.Config.AnalyticsName;

    public string Category => "offer";

    public string PurchaseType => _button.AnalyticsPrefix;

    /// <summary>The window that is only about this offer; a smaller one below another has none.</summary>
    private OfferPopup? Window => View.MainView is null ? VisualRoot as OfferPopup : null;

    protected override void InitializeImpl()
    {
        _button.PurposeExt = Id;
        Offer.Config.RewardInfo.UnlockInfo?.FullInitState(_button);
        this.Hear(_button, () => TakePaid(_button));
        if (Window is { } popup && Offer.Exts.GetExt<ITimedOffer>() is { } limited)
            this.EverySecond(() => CloseInTime(popup, limited));
    }

    /// <summary>Gives the player the offer that was paid, here or in a window that tells more of it.</summary>
    public void TakePaid(MultiStateUiController payer)
    {
        View.Take(payer.ChangeInfo, payer.Transform.Position);
        ShopManager.Instance.SendPurchase(this);
        Window?.ClosePopup();
        // The next offer moves to where the bought one was: a second press must not buy it.
        ScreensManager.Instance.BlockUiFor(TakenKey);
    }

    /// <summary>Closes the window when the offer's time is over; a player who pays just then still gets the offer.</summary>
    private void CloseInTime(OfferPopup popup, ITimedOffer limited)
    {
        if (limited.IsOver && !_button.IsPaying) popup.ClosePopup();
    }
}

/// <summary>Opens the window of a special offer at a press on the offer's button.</summary>
public sealed class ShowPopupOfferViewExt : OfferViewExt
{
    [Authored] private Button _button = null!;

    protected override void InitializeImpl() => this.Hear(_button, () => Offer.ShowPopup());
}

/// <summary>Tells what the offer's chest can hold, and sells the offer there.</summary>
public sealed class ChestOfferViewExt : OfferViewExt
{
    [Authored] private Button _infoButton = null!;

    /// <summary>On where the offer holds a chest of which there is something to tell.</summary>
    [Authored] private SwitchableUiElementBase? _switcher;

    /// <summary>The chest's picture; left out, the offer's own picture shows it.</summary>
    [Authored] private Image? _chestIcon;

    protected override void InitializeImpl()
    {
        var chest = Offer.Rewards.FirstReward?.Reward as LocalChestReward;
        if (chest is not null) _chestIcon?.Sprite = chest.UiInfo(null).Sprite;
        if (chest is { Impl.CanTell: false }) chest = null;
        _switcher?.SwitchActivity(chest is not null);
        if (chest is not null) this.Hear(_infoButton, () => Tell(chest));
    }

    private void Tell(LocalChestReward chest)
    {
        // If the offer held other things than the chest too, its price would seem to be that of the chest alone.
        if (chest.ShowInfoPopup() is not { } popup || Offer.Rewards.Rewards is not [{ Value: 1 }]) return;
        popup.SwitchPurchase(
            Offer.Config.RewardInfo.UnlockInfo, payer => View.GetExt<PurchaseOfferViewExt>()?.TakePaid(payer));
        // The chest's popup closes with its offer: nobody may buy the next offer at the price of this one's chest.
        this.AtEnd(() =>
        {
            if (popup.IsActive) popup.ClosePopup();
        });
    }
}

/// <summary>Shows an object while the offer can be had.</summary>
public sealed class MainSwitcherOfferViewExt : OfferViewExt
{
    [Authored] private SwitchableUiElementBase _switcher = null!;

    protected override void InitializeImpl() => this.Follow(Offer.CanShow, _switcher.SwitchActivity);
}

/// <summary>Shows an object while both this offer and the smaller one beside it can be had.</summary>
public sealed class AdditionalSwitcherOfferViewExt : OfferViewExt
{
    [Authored] private SwitchableUiElementBase _switcher = null!;

    protected override void InitializeImpl()
    {
        this.Hear(Offer.CanShow, Refresh);
        if (View.MainView is { } main) this.Hear(main.OfferEntity.CanShow, Refresh);
        Refresh();
    }

    private void Refresh() => _switcher.SwitchActivity(Offer.CanShow.Value && View.MainView?.OfferEntity.CanShow.Value != false);
}

/// <summary>Shows a further view of an offer within this one or beside it, for as long as this one is shown.</summary>
public abstract class NestedOfferViewExt : OfferViewExt
{
    private OfferView? _nested;

    protected OfferView? Nest(OfferEntity offer, SceneObject parent, string tag, int siblingIndex)
    {
        if (offer.CreateViewPrefab(parent, tag) is not { } view) return null;
        _nested = view;
        if (siblingIndex >= 0) view.Object.SiblingIndex = siblingIndex;
        return view;
    }

    protected override void DisposeImpl()
    {
        if (_nested is not { } view) return;
        _nested = null;
        View.VisualRoot.ComponentCaller!.RemoveRoot(view.Object);
        view.Despawn();
    }
}

/// <summary>Shows the offer in another of its looks, within this one.</summary>
public sealed class CreateViewExt : NestedOfferViewExt
{
    /// <summary>Which look the offer has: one of CustomViewTag.</summary>
    [Authored(Words = typeof(CustomViewTag))] private string _spawnTag = CustomViewTag.Banner;

    /// <summary>Holds the offer's other look, behind all else there.</summary>
    [Authored] private SceneObject _spawnRoot = null!;

    /// <summary>Whether the object with the other look becomes as large as that.</summary>
    [Authored] private bool _shouldCorrectRootSize = true;

    protected override void InitializeImpl()
    {
        if (Nest(Offer, _spawnRoot, _spawnTag, siblingIndex: 0) is not { } view) return;
        if (_shouldCorrectRootSize) _spawnRoot.Rectangle!.SizeDelta = view.Rectangle.SizeDelta;
        View.VisualRoot.ComponentCaller!.AddRoot(view.Object);
    }
}

/// <summary>Shows a second offer beside this one, where it has one.</summary>
public sealed class SpawnAdditionalOfferViewExt : NestedOfferViewExt
{
    /// <summary>Which look the smaller offer has: one of CustomViewTag.</summary>
    [Authored(Words = typeof(CustomViewTag))] private string _viewTag = CustomViewTag.AdditionalShop;

    /// <summary>Where the smaller offer is put; left out, the object in which this view itself lies.</summary>
    [Authored] private SceneObject? _spawnParent;

    /// <summary>How many neighbours lie behind the smaller offer; with -1 all of them.</summary>
    [Authored(Signed = true)] private int _siblingIndex = -1;

    /// <summary>Where the smaller offer lies if the place that shows it says so.</summary>
    private SceneObject? _parentHere;

    /// <summary>Lets the smaller offer lie elsewhere, until this view goes.</summary>
    public void SetupSpawnParent(SceneObject parent) => _parentHere = parent;

    protected override void InitializeImpl()
    {
        if (Offer.Config.GetExt<AdditionalOfferConfigExt>() is not { AdditionalOffer.OfferEntity: var second }) return;
        if (Nest(second, _parentHere ?? _spawnParent ?? View.Object.Parent!, _viewTag, _siblingIndex) is not { } view) return;
        view.MainView = View;
        View.VisualRoot.ComponentCaller!.AddRoot(view.Object);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _parentHere = null;
    }
}

/// <summary>Points out an offer until the player has pressed it once.</summary>
public sealed class FakeNotificationViewExt : OfferViewExt
{
    [Authored] private SwitchableUiElementBase _indicator = null!;
    [Authored] private Button _removeNotificationButton = null!;

    /// <summary>Whether the button has a mark until it was pressed once.</summary>
    [Authored] private bool _hasNotification = true;

    protected override void InitializeImpl()
    {
        _indicator.SwitchActivity(_hasNotification && Offer.SaveData.ShowsCount == 0);
        this.Hear(_removeNotificationButton, () => _indicator.SwitchActivity(false));
    }
}

/// <summary>Shows an object while the player has opened the offer's window so often: never, for example.</summary>
public sealed class ShowsCountSwitcherViewExt : OfferViewExt
{
    [Authored] private MinMaxInt _requiredRange = MinMaxInt.All;
    [Authored] private SwitchableUiElementBase _switchable = null!;

    protected override void InitializeImpl()
    {
        List<CommonConditionBase> conditions = [new ShowsCountCondition { Offer = Offer.Config, TargetRange = _requiredRange }];
        this.Follow(conditions, () => _switchable.SwitchActivity(CommonConditionsUtils.IsConditionsSuccess(conditions)));
    }
}

public sealed class NameOfferViewExt : OfferViewExt
{
    [Authored] private TextUniversal _offerText = null!;

    protected override void InitializeImpl() => _offerText.SetText(Offer.Config.OfferName, true);
}

/// <summary>Shows the offer's large picture, and says why it helps just now.</summary>
public sealed class IllustrationOfferViewExt : OfferViewExt
{
    private static readonly TimeVisualizeInfo LengthOfHelp = new() { IsCommonFormat = true, ShouldAddTimeName = true };

    [Authored] private Image _illustration = null!;
    [Authored] private TextUniversal _text = null!;

    protected override void InitializeImpl()
    {
        if (Offer.Config.GetExt<IllustrationOfferConfigExt>() is not { } look) return;
        _illustration.Sprite = look.Illustration;
        // Help for a time lasts longer for whoever wears the right things: the words may name how much there is of each thing.
        _text.SetText(look.Words, [.. Offer.Rewards.Rewards.Select(Amount)]);
    }

    /// <summary>How much of a reward there is. In a sentence, 15:00 would be the time of day at which the help comes.</summary>
    private static string Amount(CommonRewardEntity reward) => reward.Reward is IDurationExtendReward
        ? TimeSpanUtils.TimeToString(TimeSpan.FromSeconds(reward.Value), LengthOfHelp) : reward.ValueText;
}

/// <summary>Says what the offer's things cost one by one, and how much less the offer is.</summary>
public sealed class SaleOfferViewExt : OfferViewExt
{
    /// <summary>On where the offer is cheaper than its things one by one.</summary>
    [Authored] private SwitchableUiElementBase _switcher = null!;

    [Authored] private TextUniversal _sourceText = null!;
    [Authored] private TextUniversal? _lessText;

    protected override void InitializeImpl()
    {
        var sale = Offer.Config.GetExt<SaleOfferConfigExt>();
        _switcher.SwitchActivity(sale is not null);
        if (sale is null || Offer.Config.RewardInfo.UnlockInfo is not SpendMultiStateInfo { SpendInfo.Value: var price }) return;
        _sourceText.SetText(StringUtils.BigNumberToString(sale.SourcePrice), false);
        _lessText?.SetText(
            $"-{Math.Round(100 * (1 - price / sale.SourcePrice)).ToString("0", CultureInfo.InvariantCulture)}%", false);
    }
}

/// <summary>Shows an object where the offer is a present: nobody should miss it.</summary>
public sealed class FreeOfferViewExt : OfferViewExt
{
    [Authored] private SwitchableUiElementBase _switcher = null!;

    protected override void InitializeImpl() =>
        _switcher.SwitchActivity(Offer.Config.RewardInfo.UnlockInfo is FreeMultiStateInfo);
}

/// <summary>Shows the offer's small picture and its short name.</summary>
public sealed class IconOfferViewExt : OfferViewExt
{
    [Authored] private Image _icon = null!;
    [Authored] private TextUniversal _name = null!;

    protected override void InitializeImpl()
    {
        if (Offer.Config.GetExt<ButtonOfferConfigExt>() is not { } button) return;
        _icon.Sprite = button.ButtonIcon;
        _name.SetText(button.ButtonName, true);
    }
}

/// <summary>Shows everything that the player gets in the offer.</summary>
public sealed class RewardsOfferViewExt : OfferViewExt
{
    [Authored] private RewardSpawner _spawner = null!;

    protected override void InitializeImpl() => _spawner.Spawn(Offer.Rewards, View.VisualRoot);

    protected override void DisposeImpl() => _spawner.DeSpawn();
}

/// <summary>Shows one certain reward of an offer by itself, where the offer brings others as well.</summary>
public sealed class SpecificRewardViewExt : OfferViewExt
{
    [Authored] private RewardSO _reward = null!;
    [Authored] private RewardSpawner _rewardSpawner = null!;

    protected override void InitializeImpl()
    {
        var things = Offer.Rewards.Rewards;
        var wanted = _reward.Choice?.Reward ?? _reward;
        if (things.Count > 1 && things.FirstOrDefault(thing => thing.Reward == wanted) is { } found)
            _rewardSpawner.Spawn([found], View.VisualRoot);
    }

    protected override void DisposeImpl() => _rewardSpawner.DeSpawn();
}

/// <summary>
/// Shows one reward of an offer by itself, by its place in the list, such as what comes along with the main thing.
/// </summary>
public sealed class NoAdsOfferViewExt : OfferViewExt
{
    [Authored] private RewardView _bonusReward = null!;

    /// <summary>The reward's place in the offer's list, from 0; where the list is shorter, its last one is shown.</summary>
    [Authored(Signed = true)] private int _bonusRewardIndex = 1;

    protected override void InitializeImpl()
    {
        var things = Offer.Rewards.Rewards;
        if (things.Count > 0) _bonusReward.Initialize(things[Math.Clamp(_bonusRewardIndex, 0, things.Count - 1)], View.VisualRoot, null);
    }

    protected override void DisposeImpl() => _bonusReward.Dispose();
}

/// <summary>Says how long the offer still holds.</summary>
public sealed class LimitedViewExt : OfferViewExt
{
    /// <summary>On while the offer only holds for a time.</summary>
    [Authored] private SwitchableUiElementBase? _switcher;

    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    /// <summary>The text of what ends soon: {0} is the time that is left.</summary>
    [Authored] private string _textFormat = "{0}";

    /// <summary>The text that the present place has for the time.</summary>
    private TextUniversal? _textHere;

    /// <summary>Lets another text say how long the offer holds, until this view goes.</summary>
    public void SetText(TextUniversal text) => _textHere = text;

    protected override void InitializeImpl()
    {
        // A smaller offer goes with the one beside which it lies.
        var limited = (View.MainView?.OfferEntity ?? Offer).Exts.GetExt<ITimedOffer>();
        _switcher?.SwitchActivity(limited is not null && _textHere is null);
        if (limited is not null)
            this.Follow(limited.Timer, left => (_textHere ?? _timerText).SetTime(_textFormat, left, _timerInfo));
    }

    protected override void DisposeImpl() => _textHere = null;
}
