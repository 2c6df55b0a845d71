using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>The barn: all cards and recipes, packs that bring more of them, and how good these are.</summary>
public sealed class BarnPopup : PopupBase
{
    [Authored] private UpgradablePackView _upgradablePackUi = null!;

    /// <summary>The rewards that the player can take in the barn again and again, in this order.</summary>
    [Authored] private List<CycleRewardConfig> _cycleRewards = [];

    [Authored] private SceneObject _cycleRewardsRoot = null!;
    [Authored] private TextUniversal _foundText = null!;

    /// <summary>Says how many cards are found: {0} of {1}.</summary>
    [Authored(Text = true)] private string _foundTextFormat = "{0}/{1}";

    [Authored] private List<CustomResizableRect> _sizeFitters = [];

    [Authored] private PackOfferView _offerPrefab = null!;
    [Authored] private SceneObject _offerRoot = null!;
    [Authored] private Button _totalProfitButton = null!;
    [Authored] private List<BarnPopupExt> _exts = [];

    private readonly List<PackOfferView> _offerViews = [];
    private readonly List<CycleRewardView> _cycleViews = [];

    public BarnPopup() => Exts = ExtController.Of<BarnPopupExt, BarnPopup>(this);

    [Authored] public CardsViewContainer CardsContainer { get; private set; } = null!;

    public ExtController<BarnPopupExt> Exts { get; }

    private static BarnCardsManager CardsManager => BarnCardsManager.Instance;

    public override void Create()
    {
        base.Create();
        Exts.AddExts(_exts);
        Exts.Create();
    }

    /// <summary>Finds the row of an offer in the barn; none while the pack is not on offer.</summary>
    public PackOfferView? GetPackView(PackOfferEntity offer) => _offerViews.Find(view => view.Entity == offer);

    protected override void ShowImpl()
    {
        CardsContainer.Initialize(CardsManager, this);
        CardsContainer.Scroll.NormalizedPosition = new Vector2(0, 1);
        SpawnPackOffers();
        foreach (var config in _cycleRewards) ShowCycle(CardsManager.GetCycleReward(config));
        _upgradablePackUi.Initialize(CardsManager.UpgradablePack, this);
        GuiUtils.ForceRefresh(_sizeFitters);
        this.Follow(CardsManager.FoundCount, CountFound);
        this.Hear(CardsManager.FirstGift.IsLeft, RefreshPackOffers);
        foreach (var recipe in CardsManager.Blueprints.Values) this.Hear(recipe.Save.IsFound, CountFound);
        this.Hear(_totalProfitButton, CardsManager.ShowTotalProfitPopup);
        Exts.Initialize();
    }

    /// <summary>
    /// The barn's cards and offers are cleared only now that the window is hidden: until then the player sees them.
    /// </summary>
    protected override void HideFinishImpl()
    {
        if (!Exts.IsInitialized) return;
        _upgradablePackUi.Dispose();
        Exts.Dispose();
        _offerViews.Release();
        CardsContainer.Dispose();
        PoolUtils.ReturnAll(_cycleViews, static view => view.Hide());
    }

    private void CountFound()
    {
        var recipes = CardsManager.Blueprints.Values.Count(static recipe => recipe.Save.IsFound.Value);
        _foundText.SetText(
            _foundTextFormat, CardsManager.FoundCount.Value + recipes, CardsManager.Entities.Count + CardsManager.Blueprints.Count);
    }

    private void ShowCycle(CycleRewardEntity cycle)
    {
        if (cycle.SpawnView(ViewTag.Default, _cycleRewardsRoot, this) is { } view) _cycleViews.Add(view);
    }

    private void SpawnPackOffers()
    {
        var gift = CardsManager.FirstGift;
        _cycleRewardsRoot.Active = !gift.IsLeft.Value;
        foreach (var offer in gift.IsLeft.Value ? [gift.Offer] : CardsManager.NeedsPacks ? CardsManager.PackOffers : [])
            _offerViews.Spawn(_offerPrefab, _offerRoot, offer, this);
    }

    private void RefreshPackOffers()
    {
        _offerViews.Release();
        SpawnPackOffers();
        GuiUtils.ForceRefresh(_sizeFitters);
    }
}

/// <summary>A part that adds something to the barn's window.</summary>
public abstract class BarnPopupExt : OwnedPart<BarnPopup>
{
    public BarnPopup Controller => Owner;
}

/// <summary>A button that upgrades every card for which there are stamps, and copies that no recipe takes.</summary>
public sealed class UpgradeAllBarnPopupExt : BarnPopupExt
{
    [Authored] private Button _button = null!;

    /// <summary>The words on the button, with {0} for the stamps that it takes.</summary>
    [Authored] private TextUniversal _text = null!;

    [Authored(Text = true)] private string _textFormat = "{0}";

    /// <summary>What the barn's button shows while the player can upgrade some card.</summary>
    [Authored] private SwitchableUiElementBase _switcher = null!;

    /// <summary>What the button shows while cards could only be made better with copies that a recipe takes.</summary>
    [Authored] private SwitchableUiElementBase _keptSwitcher = null!;

    [Authored] private GameImpactInfo _impact = new();

    /// <summary>The upgrades whose price the button shows.</summary>
    private UpgradePlan _plan = null!;

    protected override void InitializeImpl()
    {
        foreach (var card in BarnCardsManager.Instance.Entities.Values)
        {
            this.Hear(card.UpgradeAvailable, Look);
            this.Hear(card.SaveData.CollectedExpValue, Look);
            // An upgrade takes the copies first: only with the next price has the card its new level.
            this.Hear(card.UpgradeValue, Look);
        }
        foreach (var recipe in BarnCardsManager.Instance.Blueprints.Values) this.Hear(recipe.Save.Count, Look);
        this.HearBalance(BarnUpgradeCurrencyHandler.Instance, Look);
        this.Hear(_button, UpgradeAll);
        Look();
    }

    private void UpgradeAll()
    {
        var levels = BarnCardsManager.Instance.Entities.Values.ToDictionary(
            static card => card, static card => card.Progression.CurrentLevel);
        BarnCardsManager.Instance.UpgradeAll(_plan, new ResourceChangeInfo(
            Controller.FindPlacement(), "upgrade_all", BarnUpgradeCurrencyHandler.Instance.AnalyticsPurchaseType));
        _impact.Impact();
        // The button has gone: a second press would open the card below it.
        ScreensManager.Instance.BlockUiFor("upgrade_all");
        Controller.CardsContainer.BringIntoView(card => card.Progression.CurrentLevel > levels[card]);
    }

    private void Look()
    {
        _plan = new UpgradePlan(BarnCardsManager.Instance);
        var hasUpgrades = _plan.Steps.Count > 0;
        _switcher.SwitchActivity(hasUpgrades);
        if (hasUpgrades) _text.SetText(_textFormat, StringUtils.PriceToString(_plan.Price));
        _keptSwitcher.SwitchActivity(
            !hasUpgrades && BarnCardsManager.Instance.Entities.Values.Any(static card => card.UpgradeAvailable.Value));
    }
}

/// <summary>
/// The picture on the barn's window, in which a flower appears once the player has had the lesson about the barn.
/// </summary>
public sealed class IllustrationBarnPopupExt : BarnPopupExt
{
    [Authored] private DynamicShowHideUiElementsSequence _flower = new();

    /// <summary>Conditions that hold once the lesson about the barn is over.</summary>
    [Authored] private List<CommonConditionBase> _tutorialConditions = [];

    private bool _hasFlower;

    protected override void CreateImpl() => _flower.Create();

    protected override void InitializeImpl()
    {
        _hasFlower = CommonConditionsUtils.IsConditionsSuccess(_tutorialConditions);
        if (_hasFlower) _flower.ForceShow();
        else _flower.ForceHide();
        this.Hear(_tutorialConditions, Look);
    }

    private void Look()
    {
        if (_hasFlower || !CommonConditionsUtils.IsConditionsSuccess(_tutorialConditions)) return;
        _hasFlower = true;
        _flower.Show();
    }
}
