using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// Shows what the player can buy now and could not before, or else something that the reward alone pays, or how far it is to the
/// next thing. A stall that can be paid opens its window when the player has been greeted.
/// </summary>
public sealed class PurchaseOfflineRewardPopupExt : OfflineRewardPopupExtBase
{
    [Authored] private Image _picture = null!;
    [Authored] private TextUniversal _nameText = null!;
    [Authored] private TextUniversal _priceText = null!;

    /// <summary>Says whether the thing can be bought, or is still to come.</summary>
    [Authored] private TextUniversal _verdictText = null!;

    [Authored(Text = true)] private string _boughtText = "";

    /// <summary>For a thing that only the reward and savings together can pay.</summary>
    [Authored(Text = true)] private string _boughtTogetherText = "";

    [Authored(Text = true)] private string _missingText = "";

    /// <summary>
    /// The text of what the pay for the time away is enough for: {0} is the next place, to which the player can travel.
    /// </summary>
    [Authored(Text = true)] private string _journeyFormat = "{0}";

    /// <summary>
    /// The text of what the pay for the time away is enough for: {0} is a station, {1} how many levels more it gets.
    /// </summary>
    [Authored(Text = true)] private string _levelsFormat = "{0} +{1}";

    /// <summary>On while the player can pay for the thing.</summary>
    [Authored] private SwitchableUiElementBase _boughtSwitcher = null!;

    /// <summary>How much of the price the player has.</summary>
    [Authored] private Image _progressImage = null!;

    [Authored] private TextUniversal _progressText = null!;

    /// <summary>On while there is anything left to buy.</summary>
    [Authored] private SwitchableUiElementBase _anythingSwitcher = null!;

    /// <summary>Upgrades are named while all of these hold.</summary>
    [Authored] private List<CommonConditionBase> _upgradeConditions = [];

    private OfflineRewardScreenShowInfo _info = null!;

    /// <summary>The thing, where the player can pay it.</summary>
    private Wish? _bought;

    public override void SetInfo(OfflineRewardScreenShowInfo info)
    {
        (_info, _bought) = (info, null);
        var (savings, reward) = (LevelCurrencyHandler.Instance.Balance, info.RewardEntity.Value);
        var money = savings + reward;
        var wish = LevelsManager.Instance.GetCurrentLevel<Level>() is { } level ? Choose(level, savings, reward) : null;
        _anythingSwitcher.SwitchActivity(wish is not null);
        if (wish is null) return;
        var isBought = wish.Price <= money;
        if (isBought) _bought = wish;
        _picture.Sprite = wish.Picture;
        wish.Write(_nameText);
        var isBoughtByReward = wish.Price <= reward;
        // The price of a station is rounded up as on its tag, unless it would then look higher than the reward that pays it.
        var cut = StringUtils.BigNumberToString(wish.Price);
        _priceText.SetText(
            isBoughtByReward && cut == StringUtils.BigNumberToString(reward) ? cut : StringUtils.PriceToString(wish.Price), false);
        _verdictText.SetText(isBoughtByReward ? _boughtText : isBought ? _boughtTogetherText : _missingText, true);
        _boughtSwitcher.SwitchActivity(isBought);
        _progressImage.Amount = (float)(money / wish.Price);
        _progressText.SetText("{0}%", (int)(100 * money / wish.Price));
    }

    public override void Show()
    {
        if (_bought is { Stall: { } stall, Price: var price }) _info.Popup!.OnCollected += () =>
            LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(() => LeadTo(stall, price)));
    }

    /// <summary>Leads the player to the stall. Whoever has begun with something else meanwhile is left alone.</summary>
    private static PopupBase? LeadTo(StationContainer stall, double price)
    {
        if (stall.Exists() && !ScreensManager.Instance.IsScreenCovered && !CommonTutorialManager.Instance.IsTeaching
            && LocalGameManager.Instance.CurrentScreen?.Object.GetFirstBelow<FoldedButtons>() is not { IsUnfolded: true }
            && LevelsManager.Instance.GetCurrentLevel<Level>() is { } level
            && LevelCurrencyHandler.Instance.CanSpendValue(price)) QuestAction.Open(level, stall);
        return null;
    }

    /// <summary>
    /// Chooses the dearest thing that has come into reach, stations before upgrades; else the dearest that the reward pays, the
    /// next that is still out of reach, or levels. What only savings pay is no news, and named only where there is nothing
    /// else.
    /// </summary>
    private Wish? Choose(Level level, double savings, double reward)
    {
        var money = savings + reward;
        var news = FindNews(level).ToList();
        return FindDearest(news, savings, money) ?? FindDearest(news, 0, reward)
            ?? news.FindAll(wish => wish.Price > money).MinBy(static wish => (!wish.IsPlace, wish.Price))
            ?? FindLevels(level, savings, reward) ?? FindDearest(news, 0, money);
    }

    private static Wish? FindDearest(List<Wish> news, double above, double upTo) =>
        news.FindAll(wish => wish.Price > above && wish.Price <= upTo).MaxBy(static wish => (wish.IsPlace, wish.Price));

    /// <summary>The way to the next place, stations and upgrades.</summary>
    private IEnumerable<Wish> FindNews(Level level)
    {
        if (level.CanChangeLocation.Value && level.Provider == LevelsManager.Instance.MainProvider
            && LocationTransferManager.GetTransferInfo().NextLevelInfo.LevelInfoExt is LocalLevelInfoImpl next)
            yield return new Wish(
                next.Icon, level.GoNextLocationPrice.Value, true, text => text.SetText(_journeyFormat, next.Name));
        foreach (var station in level.StationsController.Stations)
            if (station is { State: StationState.Foundation, BuildPrice: > 0 })
                yield return new Wish(
                    station.Look.StallSprite, station.BuildPrice, true,
                    text => text.SetText(station.StationConfig.Name, true), station);
        if (!CommonConditionsUtils.IsConditionsSuccess(_upgradeConditions)) yield break;
        foreach (var upgrade in level.BoostersController.BoosterInfos)
            if (!upgrade.IsPurchased.Value
                && level.StationsController.GetStation(upgrade.AnalyticsId) is not { State: StationState.Foundation })
                yield return new Wish(upgrade.Config.Sprite, upgrade.ResultPrice.Value, false,
                    text => upgrade.Config.UpgradeImpl.SetTitle(text, upgrade));
    }

    /// <summary>
    /// Finds how many levels the reward brings at the built station whose next level costs least; at least that next one.
    /// </summary>
    private Wish? FindLevels(Level level, double savings, double reward)
    {
        if (level.StationsController.Stations.Where(static station => station.State == StationState.Default)
            .MinBy(static station => station.Price.Value) is not { } lowest) return null;
        var (count, price) = (lowest.Worth.NextLevel - lowest.CurrentLevel.Value, lowest.Price.Value);
        if (price <= savings && price > reward) return null;
        var money = price <= savings ? reward : savings + reward;
        for (; lowest.CurrentLevel.Value + count < lowest.MaxLevel; count++)
        {
            var next = lowest.GetPriceForLevel(lowest.CurrentLevel.Value + count);
            if (price + next > money) break;
            price += next;
        }
        return new Wish(
            lowest.Look.StallSprite, price, false,
            text => text.SetText(_levelsFormat, lowest.StationConfig.Name, count), lowest);
    }

    /// <summary>A thing that is for sale.</summary>
    /// <param name="IsPlace">A station or the next place: more than an upgrade.</param>
    /// <param name="Write">Writes the name of the thing.</param>
    /// <param name="Stall">None for what is no stall.</param>
    private sealed record Wish(
        Sprite? Picture, double Price, bool IsPlace, Action<TextUniversal> Write, StationContainer? Stall = null);
}
