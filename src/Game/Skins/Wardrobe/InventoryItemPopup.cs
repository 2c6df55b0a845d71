using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>A request to show a piece of clothing that the player has.</summary>
public sealed class InventoryItemPopupShowInfo : PopupShowInfo
{
    public required LocalCharacterSkinExt SkinData { get; init; }

    /// <summary>Whether the popup has the buttons that put the piece of clothing on and make it better.</summary>
    public bool IsActiveButtons { get; init; } = true;
}

/// <summary>Tells what a piece of clothing brings, and lets the player wear it and make it better.</summary>
public sealed class InventoryItemPopup : PopupBase
{
    /// <summary>Every piece of clothing has a line of text whose key is its id with this ending.</summary>
    private const string TextSuffix = "_text";

    [Authored] private SkinView _skinUiElement = null!;
    [Authored] private TextUniversal _skinName = null!;
    [Authored] private TextUniversal? _skinText;

    [Authored] public Button WearButton { get; private set; } = null!;

    /// <summary>The button that takes the piece of clothing off: Robin then wears what everybody has.</summary>
    [Authored] public Button UnWearButton { get; private set; } = null!;

    [Authored] public Button UpgradeButton { get; private set; } = null!;
    [Authored] private SwitchableUiElementBase _buttonsSwitcher = null!;
    [Authored] private SwitchableUiElementBase _maxLevelSwitcher = null!;

    /// <summary>What is seen while too few clothes are there to make the piece better.</summary>
    [Authored] private SwitchableUiElementBase _tooFewSwitcher = null!;

    [Authored] private TextUniversal _missingCountText = null!;

    /// <summary>Stands on the upgrade button while too few clothes are there: {0} is how many are missing.</summary>
    [Authored(Text = true)] private string _missingCountFormat = "{0}";

    /// <summary>What the piece brings now, and on the next level.</summary>
    [Authored] private ProgressIncomeProfitUiElement _incomeProfitUiElement = null!;

    /// <summary>What is worn in the same place at the moment.</summary>
    [Authored] private SkinView _wornElement = null!;

    [Authored] private ProgressIncomeProfitUiElement _wornIncome = null!;

    /// <summary>What is seen while another piece is worn in the same place.</summary>
    [Authored] private SwitchableUiElementBase _wornSwitcher = null!;

    /// <summary>Tells what the piece's set would bring on top when the piece is put on; there only then.</summary>
    [Authored] private TextUniversal _joinedSetText = null!;

    /// <summary>
    /// The words for a piece that joins others of its set: {0} is the set's name, {1} how much more it brings, {2} of what.
    /// </summary>
    [Authored(Text = true)] private string _joinedSetFormat = "{0}: +{1} {2}";

    /// <summary>Warns of what would be lost when the piece is put on; there only then.</summary>
    [Authored] private TextUniversal _brokenSetText = null!;

    /// <summary>
    /// The warning before a set of clothes is broken: {0} is its name, {1} how much less it brings, {2} of what.
    /// </summary>
    [Authored(Text = true)] private string _brokenSetFormat = "{0}: -{1} {2}";

    /// <summary>
    /// The warning before worse clothes are put on: {0} is what all worn clothes would add to the income, {1} what they add now.
    /// </summary>
    [Authored(Text = true)] private string _lossFormat = "-{0}";

    /// <summary>Says how the player gets a piece that they do not have.</summary>
    [Authored] private TextUniversal _wayText = null!;

    /// <summary>The words for what lies in chests.</summary>
    [Authored(Text = true)] private string _chestWay = "";

    /// <summary>The words for what chests hold only later: {0} places lie before the first one where they do.</summary>
    [Authored(Text = true)] private string _laterChestWay = "{0}";

    /// <summary>The words for what is made from a blueprint.</summary>
    [Authored(Text = true)] private string _blueprintWay = "";

    /// <summary>The words for what is only ever given.</summary>
    [Authored(Text = true)] private string _giftWay = "";

    /// <summary>Where the player can get it at once, by how the wardrobe offers it; see <see cref="SkinUiInfoTag"/>.</summary>
    [Authored] private Dictionary<string, SkinView> _offers = [];

    /// <summary>What the piece brings besides income.</summary>
    [Authored] private ProfitsViewsContainer _profitsUiContainer = null!;

    /// <summary>The blueprint that could use it up.</summary>
    [Authored] private SkinView _blueprintElement = null!;

    /// <summary>What is seen while a drawing needs the piece.</summary>
    [Authored] private SwitchableUiElementBase _blueprintSwitcher = null!;

    protected override void ShowImpl()
    {
        if (ShowData is not InventoryItemPopupShowInfo info) return;
        var (piece, reward) = (info.SkinData.Skin, info.SkinData.LocalReward);
        SkinViews.CloseWithout(this, piece);
        _skinUiElement.Initialize(piece, this);
        _skinName.SetText(reward.ValueText, true);
        _skinText?.SetText(reward.Id + TextSuffix, true);
        _buttonsSwitcher.SwitchActivity(info.IsActiveButtons);
        _maxLevelSwitcher.SwitchActivity(reward.IsMaxLevel(piece));
        var missing = new UpgradeMaterial(info.SkinData).MissingCount;
        _tooFewSwitcher.SwitchActivity(missing > 0);
        _missingCountText.SetText(_missingCountFormat, missing);
        _incomeProfitUiElement.Initialize(reward, reward.Level(piece), Math.Min(reward.Level(piece) + 1, reward.MaxLevel));
        // Chests go on holding what the player has found once, wherever that was.
        var places = piece.Reward is RewardSO thing && !FirstFinds.IsFound(thing) ? FirstFinds.CountPlacesTo(thing) : 0;
        _wayText.SetText(
            FindWay(piece.Reward, places),
            piece.Exts.GetExt<FilledProgressSkinExt>()?.TargetValue ?? piece.Exts.GetExt<AdSkinGetExt>()?.TargetCount ?? places);
        ShowOffer(piece);
        ShowWorn(piece);
        TellChange(info.SkinData);
        _profitsUiContainer.Show(reward.CharacterSkinInfo, reward.Level(piece), this);
        SkinViews.ShowIfAny(_blueprintElement, _blueprintSwitcher, reward.CharacterSkinInfo.BlueprintReward?.SkinEntity(0), this);
        this.Hear(WearButton, () => CloseAfter(piece.Use));
        this.Hear(UnWearButton, () => CloseAfter(piece.Handler.UseDefault));
        this.Hear(UpgradeButton, () => CloseAfter(() =>
            ScreensManager.ShowPopup<InventoryItemUpgradePopup>(
                new InventoryItemUpgradePopupShowInfo { SkinReward = info.SkinData })));
    }

    protected override void HideImpl()
    {
        _profitsUiContainer.Dispose();
        _skinUiElement.Dispose();
        _wornElement.Dispose();
        _blueprintElement.Dispose();
        foreach (var offer in _offers.Values) offer.Dispose();
    }

    private string FindWay(ISkinReward reward, int places) => reward switch
    {
        _ when reward.SkinConfigExts.GetTElement<FilledProgressSkinConfigExt>() is { } deeds => deeds.WayText,
        { OfferTag: { Length: > 0 } offer } => reward.SkinUiInfo(offer).WayText,
        IItemSkinReward { IsSchemeReward: true } => _blueprintWay,
        IItemSkinReward { CharacterSkinInfo.CanDropFromChest: false } => _giftWay,
        _ => places > 0 ? _laterChestWay : _chestWay,
    };

    /// <summary>The window has said all when the player has the piece.</summary>
    private void ShowOffer(SkinRewardEntity piece)
    {
        var isMissing = piece.CurrentSkinState.Value == SkinState.Locked;
        foreach (var (way, offer) in _offers)
        {
            offer.Object.Active = isMissing && way == piece.Reward.OfferTag;
            if (offer.Object.Active) offer.Initialize(piece, this);
        }
        if (isMissing) this.Hear(piece.CurrentSkinState, ClosePopup);
    }

    private void ShowWorn(SkinRewardEntity piece)
    {
        var worn = piece.Handler.UsedSkinEntity;
        var isOther = worn is { Reward.IsDefault: false } && worn != piece;
        SkinViews.ShowIfAny(_wornElement, _wornSwitcher, isOther ? worn : null, this);
        if (isOther && worn!.Reward is ILocalSkinReward reward)
            _wornIncome.Initialize(reward, reward.Level(worn), reward.Level(worn));
    }

    private void TellChange(LocalCharacterSkinExt piece)
    {
        var kits = LocalSkinsHandler.Instance.KitsController;
        var canWear = piece.Skin.CurrentSkinState.Value == SkinState.Unlocked;
        var gain = canWear ? kits.FindSetGains(piece).FirstOrDefault() : default;
        var (loss, income) = canWear ? (kits.FindSetLosses(piece).FirstOrDefault(), kits.FindIncomeChange(piece)) : default;
        _joinedSetText.Object.Active = gain.Config is not null;
        if (gain.Config is not null) Write(_joinedSetText, _joinedSetFormat, piece.LocalReward.CharacterSkinInfo.Set!, gain);
        _brokenSetText.Object.Active = loss.Config is not null || income < 0;
        if (loss.Config is not null)
        {
            var worn = LocalSkinsHandler.Instance.Slots[piece.LocalReward.SkinKey].SkinInfo!;
            Write(_brokenSetText, _brokenSetFormat, worn.Set!, loss);
        }
        else
        {
            var convert = ProfitService.Instance.IncomeProfit.Config.ValueConvert;
            _brokenSetText.SetText(_lossFormat, convert.GetUiValue(kits.Income + income), convert.GetUiValue(kits.Income));
        }
    }

    private static void Write(TextUniversal text, string format, ItemSetConfig set, ItemProfitInfo step) =>
        text.SetText(format, set.SetName, step.Config.ValueConvert.GetUiValue(step.Value), step.Config.TextFormat);

    private void CloseAfter(Action action)
    {
        action();
        ClosePopup();
    }
}

/// <summary>Lists all bonuses that the worn clothes bring together.</summary>
public sealed class InventoryFullProfitPopup : TotalProfitsPopup
{
    /// <summary>The note about the colour of what sets bring, seen while the worn clothes make up any.</summary>
    [Authored] private SceneObject _setsNote = null!;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        _setsNote.Active = LocalSkinsHandler.Instance.KitsController.KitProfits.Values.Any(static profit => profit.Value > 0);
    }
}
