using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>The row of one set of clothes: how much of it the player has and wears, and what that brings.</summary>
public sealed class InventoryKitUiElement : Component, IFollower
{
    [Authored] private Image? _setImage;
    [Authored] private TextUniversal? _setName;
    [Authored] private TextUniversal? _setItemCounterText;

    /// <summary>
    /// The text of a set of clothes: {0} is how many pieces are worn, {1} how many the player has, {2} how many there are.
    /// </summary>
    [Authored] private string _setItemsCounterTextFormat = "{0}/{2}";

    /// <summary>Full when the whole set is worn.</summary>
    [Authored] private Image? _wornBar;

    [Authored] private TextUniversal? _mainProfitText;

    /// <summary>
    /// The text of a set of clothes: {0} is its name, {1} how much the worn pieces bring together, {2} what the whole set would.
    /// </summary>
    [Authored(Text = true)] private string _mainProfitFormat = "{0} +{1}";

    /// <summary>Tells what putting on the set would do to the income.</summary>
    [Authored] private TextUniversal? _changeText;

    /// <summary>
    /// The text of a gain: {0} is what all worn clothes would add to the income, {1} what they add now.
    /// </summary>
    [Authored(Text = true)] private string _gainFormat = "+{0}";

    /// <summary>The text of a loss, with the same numbers.</summary>
    [Authored(Text = true)] private string _lossFormat = "-{0}";

    /// <summary>The text of a set that would leave the income as it is.</summary>
    [Authored(Text = true)] private string _sameText = "=";

    [Authored] private RarityUiElementBase? _rarityUiElement;

    /// <summary>Wears the whole set, whether the player has it or not.</summary>
    [Authored] private Skeleton? _figure;

    /// <summary>What the figure in the set has on below it.</summary>
    [Authored] private string _figureSkin = "RobinPlain";

    /// <summary>Puts on the missing pieces.</summary>
    [Authored] private Button? _useButton;

    [Authored] private SceneObject? _profitsRoot;
    [Authored] private KitProfitUiElement? _profitPrefab;
    [Authored] private SceneObject? _piecesRoot;
    [Authored] private SkinView? _piecePrefab;
    [Authored] private SwitcherValueContainer<SetState> _stateSwitcher = new();
    [Authored] private IndicatorComponent? _indicator;

    /// <summary>Shows the widgets of a row that was made for the list of all sets; elsewhere the window does that.</summary>
    [Authored] private ScreenComponentCaller _caller = new();

    private readonly List<KitProfitUiElement> _profitsUi = [];
    private readonly List<SkinView> _pieces = [];
    private ICanvasVisual _visualRoot = null!;

    public enum SetState
    {
        /// <summary>The player has too few pieces.</summary>
        None = 0,

        /// <summary>All pieces that the player has are worn.</summary>
        Using = 1,
        CanUse = 2,
    }

    /// <summary>The set that the row shows; none while the row is empty.</summary>
    public CurrentKitInfo? KitInfo { get; private set; }

    public void Initialize(CurrentKitInfo kit, ICanvasVisual visualRoot)
    {
        (KitInfo, _visualRoot) = (kit, visualRoot);
        if (visualRoot is InventoryKitsPopup) _caller.ShowFor(this, Object, visualRoot);
        var set = kit.KitConfig;
        _setImage?.Sprite = set.SetImage;
        _setName?.SetText(set.SetName, true);
        if (set.Rarity is { } rarity) _rarityUiElement?.Initialize(rarity);
        _figure?.SetSkin(string.Join(',', kit.Items.Select(static item => item.CharacterSkinInfo.ItemSkinName).Append(_figureSkin)));
        CreateProfits(set);
        CreatePieces(kit, visualRoot);
        kit.OnChanged += Refresh;
        this.AtEnd(() => kit.OnChanged -= Refresh);
        this.Hear(_useButton, () => WearBest(visualRoot));
        if (_indicator is { } indicator) this.Follow(kit.IsNotification, indicator.SetNotification);
        Refresh(kit);
    }

    public void Dispose()
    {
        this.StopFollowing();
        PoolUtils.ReturnAll(_profitsUi);
        SkinViews.Release(_pieces);
        KitInfo = null;
    }

    /// <summary>Shows the set anew: in a wide window all texts may be written in another way.</summary>
    protected override void OnFormChanged()
    {
        if (KitInfo is not { } kit) return;
        Dispose();
        Initialize(kit, _visualRoot);
    }

    private void CreateProfits(ItemSetConfig set)
    {
        if (_profitPrefab is null) return;
        foreach (var profit in set.Profits)
        {
            var step = PoolUtils.GetFromPool(_profitPrefab, _profitsRoot);
            step.Object.MoveToFront();
            step.Setup(profit);
            _profitsUi.Add(step);
        }
    }

    private void CreatePieces(CurrentKitInfo kit, ICanvasVisual visualRoot)
    {
        if (_piecePrefab is null) return;
        foreach (var item in kit.Items)
        {
            var piece = PoolUtils.GetFromPool(_piecePrefab, _piecesRoot);
            piece.Object.MoveToFront();
            piece.Initialize(FindPiece(item), visualRoot);
            _pieces.Add(piece);
        }
    }

    /// <summary>Finds the piece of clothing, of several alike, that is worn.</summary>
    private static SkinRewardEntity FindPiece(IItemSkinReward item) =>
        item.SkinHandler.UsedSkinEntity is { } worn && worn.Id == item.Id ? worn : item.SkinEntity(0);

    private void Refresh(CurrentKitInfo kit)
    {
        foreach (var piece in _pieces)
            if (piece.Entity is { Reward: IItemSkinReward item } shown && FindPiece(item) is var now && now != shown)
                piece.SetEntity(now);
        var worn = kit.WearItems.Count;
        _setItemCounterText?.SetText(_setItemsCounterTextFormat, worn, kit.ContainsCount, kit.Items.Count);
        _wornBar?.Amount = (float)worn / kit.Items.Count;
        if (kit.KitConfig.MainProfit is { } best)
            _mainProfitText?.SetText(
                _mainProfitFormat, best.TextFormat, best.ValueConvert.GetUiValue(kit.MainProfit),
                best.ValueConvert.GetUiValue(kit.MaxMainProfit));
        var (income, convert) =
            (LocalSkinsHandler.Instance.KitsController.Income, ProfitService.Instance.IncomeProfit.Config.ValueConvert);
        _changeText?.SetText(
            kit.IncomeChange switch { < 0 => _lossFormat, > 0 => _gainFormat, _ => _sameText },
            convert.GetUiValue(income + kit.IncomeChange), convert.GetUiValue(income));
        foreach (var step in _profitsUi) step.Refresh(worn);
        _stateSwitcher.ApplyState(
            kit.ContainsCount < kit.MinItemsCount ? SetState.None : worn < kit.ContainsCount ? SetState.CanUse : SetState.Using);
    }

    private void WearBest(ICanvasVisual visualRoot)
    {
        if (KitInfo is not { } kit) return;
        // The loop runs on a copy of the set's best clothes: each piece that is put on chooses the best ones anew.
        foreach (var piece in kit.BestPieces.Where(static piece => !piece.Skin.IsUsed).ToList()) piece.Skin.Use();
        // The popup would hide Robin, who dances behind it.
        if (kit.IsFull.Value) (visualRoot as PopupBase)?.ClosePopup();
    }
}

/// <summary>Tells what so many worn pieces of a set of clothes bring.</summary>
public sealed class KitProfitUiElement : Component
{
    /// <summary>The text of a set of clothes: {0} is how many pieces, {1} what they bring.</summary>
    [Authored(Text = true)] private string _format = "{0}: {1}";

    /// <summary>The text of a set of clothes: {0} is how much its pieces bring, {1} of what.</summary>
    [Authored(Text = true)] private string _profitFormat = "+{0} {1}";

    [Authored] private TextUniversal _text = null!;

    /// <summary>What is seen while as many pieces are worn as this bonus of the set asks for.</summary>
    [Authored] private SwitchableUiElementBase _activeSwitcher = null!;

    private int _itemsCount;

    public void Setup(ItemKitConfigProfit profit)
    {
        _itemsCount = profit.ItemsCount;
        var (config, value) = (profit.ProfitInfo.Config, profit.ProfitInfo.Value);
        _text.SetText(_format, _itemsCount, config.Tell(_profitFormat, config.ValueConvert.GetUiValue(value)));
    }

    public void Refresh(int wearCount) => _activeSwitcher.SwitchActivity(wearCount >= _itemsCount);
}
