using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A request to show what the way to the next level costs and brings.</summary>
public sealed class TransferPopupShowInfo : PopupShowInfo
{
    public Level CurrentLevel { get; set; } = null!;

    public LocationTransferInfo TransferInfo { get; set; }
}

/// <summary>
/// Says what is still to be done before the player may go on to the next level, what that brings, and takes the money.
/// </summary>
public sealed class TransferToLevelPopup : PopupBase
{
    /// <summary>The name under which the popup keeps the price button off until all stations are at their best.</summary>
    public const string CanSpendKey = "can_change_location";

    /// <summary>Says what stays in the old level, and what becomes of the coins.</summary>
    [Authored] private TextUniversal? _leftCoinsText;

    /// <summary>The text for a player whom more coins would bring a larger gift on arrival.</summary>
    [Authored(Text = true)] private string _giftGrowsText = "";

    [Authored(Text = true)] private string _giftIsLargestText = "";

    /// <summary>Stands there when the player may go and can pay.</summary>
    [Authored] private TextUniversal? _readyText;

    /// <summary>
    /// The text for a player who may go at once or save for a larger gift first: {0} is what the largest one still takes.
    /// </summary>
    [Authored(Text = true)] private string _choiceText = "";

    /// <summary>The text when nothing is left to wait for.</summary>
    [Authored(Text = true)] private string _openText = "";

    /// <summary>
    /// The text when one station is missing, with {0} for its name, {1} for the level, and {2} for the price of the way.
    /// </summary>
    [Authored(Text = true)] private string _specificStationText = "";

    /// <summary>
    /// The text when several stations are missing, with {0} for the level that each has to reach, and {1} for the price.
    /// </summary>
    [Authored(Text = true)] private string _moreStationsText = "";

    /// <summary>The text when only money is missing, with {0} for the price.</summary>
    [Authored(Text = true)] private string _savingText = "";

    [Authored] private TextUniversal _goNextConditionText = null!;

    /// <summary>Fills up with each level of the stations, until all are at their best.</summary>
    [Authored] private Image _finished = null!;

    [Authored] private TextUniversal _finishedText = null!;

    /// <summary>Says in words what the bar shows: {0} is how many percent of the stations' levels are reached.</summary>
    [Authored(Text = true)] private string _finishedFormat = "{0}%";

    /// <summary>Says what is new in the next level.</summary>
    [Authored] private TextUniversal? _goNextTextDescription;

    /// <summary>What is seen when anything is new in the next level.</summary>
    [Authored] private SwitchableUiElementBase? _goNextDescriptionSwitcher;

    [Authored] private LevelDescriptionsConfig? _levelDescriptionsConfig;

    /// <summary>Stands in place of the news when the player will be celebrated with gifts there.</summary>
    [Authored(Text = true)] private string _celebrationText = "";

    /// <summary>Stands in place of the news when all places begin again: {0} is the round.</summary>
    [Authored(Text = true)] private string _roundText = "";

    /// <summary>Stands in place of the news from the second round on, where the next level then has goals of its own.</summary>
    [Authored(Text = true)] private string _goalsText = "";

    /// <summary>Repeats what the place asks now; away when everything is answered.</summary>
    [Authored] private LevelWelcomeQuestionUiController _question = null!;

    [Authored] private LevelInfoUiElement _currentLocation = null!;
    [Authored] private LevelInfoUiElement _nextLocation = null!;

    /// <summary>How the next level is shown.</summary>
    [Authored] private LevelInfoType _nextLook = LevelInfoType.Next;

    /// <summary>The map with the road to the next level; none where it only opens by its button.</summary>
    [Authored] private LocationMapUiController? _road;

    /// <summary>The button that pays the way to the next level.</summary>
    [Authored] public MultiStateUiController SpendButton { get; private set; } = null!;

    [Authored] private Button _mapButton = null!;

    /// <summary>Shows what the player gets on arrival.</summary>
    [Authored] private RewardSpawner? _spawner;

    /// <summary>On when nothing but the price still keeps the player here.</summary>
    [Authored] private SwitchableUiElementBase? _canChangeLocationSwitcher;

    /// <summary>On when the player may go and can pay.</summary>
    [Authored] private SwitchableUiElementBase? _readySwitcher;

    /// <summary>On when the way leads to a location that the player has never seen.</summary>
    [Authored] private SwitchableUiElementBase? _isNewLocationSwitcher;

    /// <summary>Rectangles that follow the size of the popup's texts.</summary>
    [Authored] private List<CustomContentSizeFitter> _contentSizeFitters = [];

    private TransferPopupShowInfo? _showInfo;

    /// <summary>The map that is shown now.</summary>
    private LocationMapUiController? _shownRoad;

    protected override void ShowImpl()
    {
        if (ShowData is TransferPopupShowInfo info) Fill(info);
        this.Hear(SpendButton, SpendButtonOnOnSuccess);
        this.Hear(_mapButton, OnMapButtonClicked);
    }

    protected override void HideImpl() => _showInfo = null;

    /// <summary>The rewards fade away together with the window that shows them.</summary>
    protected override void HideFinishImpl()
    {
        _spawner?.DeSpawn();
        HideRoad();
    }

    protected override void OnFormChanged()
    {
        HideRoad();
        if (_showInfo is { } info) ShowPlaces(info.TransferInfo);
    }

    private void Fill(TransferPopupShowInfo info)
    {
        _showInfo = info;
        var level = info.CurrentLevel;
        ShowPlaces(info.TransferInfo);
        _isNewLocationSwitcher?.SwitchActivity(
            info.TransferInfo is { ChangeType: LocationChangeType.NextLocation, CurrentLocationInfo.Index: var current,
                NextLocationInfo.Index: var next }
            && next > current && LevelsManager.Instance.MainProvider.Config.Round == 1);

        var canChange = level.CanChangeLocation.Value;
        _canChangeLocationSwitcher?.SwitchActivity(canChange);
        if (SpendButton.SpendImpl is { } price)
        {
            price.SetSpendInfo(level.Setup.GoNextLocationSpend, true);
            price.CanSpend.SetValue(CanSpendKey, canChange);
        }
        _spawner?.Spawn(FindGifts(info), this);
        // Coins that come in while somebody reads make the gift larger. The price of the way is no loss.
        this.HearBalance(LevelCurrencyHandler.Instance, change =>
        {
            if (change.newBalance > change.oldBalance) RefreshGifts(info);
        });
        this.Follow(level.ChangeLocationReady, isReady => _readySwitcher?.SwitchActivity(isReady));
        WriteCondition(level);
        WriteDescription(info.TransferInfo);
        _question.Object.Active = _question.Show(level);
        foreach (var fitter in _contentSizeFitters) fitter.ForceRefresh();
    }

    private void ShowPlaces(LocationTransferInfo way)
    {
        _currentLocation.Initialize(way.CurrentLevelInfo, LevelInfoType.Default);
        _nextLocation.Initialize(way.NextLevelInfo, _nextLook);
        _road?.Initialize(way.CurrentLevelInfo, way.CurrentLocationInfo, this);
        _shownRoad = _road;
    }

    private void HideRoad()
    {
        _shownRoad?.Dispose();
        _shownRoad = null;
    }

    /// <summary>
    /// Finds what the player gets on arrival, with the coins that are left now, and writes whether more would help.
    /// </summary>
    private IReadOnlyList<CommonRewardEntity> FindGifts(TransferPopupShowInfo info)
    {
        var level = info.CurrentLevel;
        // The gifts depend on the place that the way leads to, not on where it begins.
        var (before, _) = LevelsManager.Instance.MainProvider.Config.LevelInfoByNumber(info.TransferInfo.NextLevelInfo.Number - 1);
        var price = level.GoNextLocationPrice.Value;
        var left = LevelCurrencyHandler.Instance.Balance - price;
        var largerCoins = new LocalLevelsManagerSave { GiftForLeftCoins = level.FindGiftForLeftCoins(left) };
        var isLargest = largerCoins.GiftForLeftCoins >= Level.LargestGiftForLeftCoins;
        _leftCoinsText?.SetText(isLargest ? _giftIsLargestText : _giftGrowsText, true);
        if (isLargest) _readyText?.SetText(_openText, true);
        else _readyText?.SetText(_choiceText, StringUtils.PriceToString(price - left));
        // Gifts of goals that the player has not taken yet come along as well. They are not counted: the number would fall with each
        // one that is taken here.
        return LevelPromise.FindRewards(before, largerCoins).Rewards;
    }

    private void RefreshGifts(TransferPopupShowInfo info)
    {
        foreach (var gift in FindGifts(info)) _spawner?.RewardViewBySO(gift.Reward)?.RewardEntity.Value = gift.Value;
    }

    private void WriteCondition(Level level)
    {
        var missing = level.StationsController.NotMaxStations;
        var price = WritePrice(level.GoNextLocationPrice.Value);
        if (missing.Count == 0)
        {
            _goNextConditionText.SetText(_savingText, price);
            return;
        }
        _finished.Amount = level.StationsController.StationsProgress;
        _finishedText.SetText(_finishedFormat, (int)(100 * _finished.Amount));
        var station = missing[0];
        if (missing.Count == 1)
            _goNextConditionText.SetText(_specificStationText, station.StationConfig.Name, station.MaxLevel + 1, price);
        else _goNextConditionText.SetText(_moreStationsText, station.MaxLevel + 1, price);
    }

    /// <summary>
    /// Here players first meet an amount with two letters. The smallest ones are also written in trillions, which they know:
    /// "8.4aa (8400T)".
    /// </summary>
    private static string WritePrice(double price)
    {
        var text = StringUtils.PriceToString(price);
        return price is >= 1e15 and < 1e16 ? $"{text} ({MathUtils.RoundUpToDigits(price, 3) / 1e12:0}T)" : text;
    }

    private void WriteDescription(LocationTransferInfo way)
    {
        var isCelebrated = way.NextLocationInfo.LocationImpl is LocalLocationInfoImpl { CelebrationGifts.Count: > 0 }
            && !LevelsManager.Instance.MainProvider.Save.IsCelebrated;
        var description = isCelebrated ? _celebrationText : FindNews(way);
        _goNextDescriptionSwitcher?.SwitchActivity(description.Length > 0);
        if (description.Length > 0) _goNextTextDescription?.SetText(description, true);
    }

    /// <summary>
    /// Finds the news about the next level. Something that opens there comes first; the place itself is only news on the first
    /// round.
    /// </summary>
    private string FindNews(LocationTransferInfo way)
    {
        if (_levelDescriptionsConfig?.GetDescription() is { Length: > 0 } opening) return opening;
        var road = LevelsManager.Instance.MainProvider.Config;
        var round = road.Round;
        if (way.ChangeType == LocationChangeType.NextLocation && way.NextLocationInfo.Index <= way.CurrentLocationInfo.Index)
            return Texts.Format(_roundText, round + 1);
        if (round == 1) return way.NextLevelInfo.GetInfoImpl<LocalLevelInfoImpl>()?.News ?? "";
        return way.NextLevelInfo.Number > road.FirstRoundOnlyLevelsCount ? _goalsText : "";
    }

    private void SpendButtonOnOnSuccess() => LocationTransferManager.Instance.TransferStart(ClosePopup);

    /// <summary>The map takes the place of this popup until the player closes the map.</summary>
    private void OnMapButtonClicked()
    {
        if (_showInfo is not { } info) return;
        var map = ScreensManager.Instance.ShowPopup<DefaultLocationMapPopup>(
            new LocationMapPopupShowInfo { TransferInfo = info.TransferInfo, VisualShownCallback = ClosePopup });
        map?.OnClosedViaButton += LocationTransferManager.OpenWindow;
    }
}
