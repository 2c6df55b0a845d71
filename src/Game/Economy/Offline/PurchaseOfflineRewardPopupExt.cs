using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// Says what the time away is good for: what lets the farm earn most of all that was out of reach before, or the way on as soon as
/// all that it takes can be paid. Where nothing can be paid, it shows how far it is to the next thing. A stall that can be paid opens
/// its window when the player has been greeted.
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

    /// <summary>Stands for whatever answers the question of the place: the player chooses.</summary>
    [Authored(Text = true)] private string _answerText = "";

    [Authored] private Sprite _answerPicture = null!;

    /// <summary>On while the player can pay for the thing.</summary>
    [Authored] private SwitchableUiElementBase _boughtSwitcher = null!;

    /// <summary>How much of the price the player has.</summary>
    [Authored] private Image _progressImage = null!;

    [Authored] private TextUniversal _progressText = null!;

    /// <summary>On while there is anything left to buy.</summary>
    [Authored] private SwitchableUiElementBase _anythingSwitcher = null!;

    /// <summary>On while more coins than the reward would be of use: only then is more of it for sale.</summary>
    [Authored] private SwitchableUiElementBase _moreSwitcher = null!;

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
        var wish = Level.Current is { } level ? Choose(level, savings, reward) : null;
        _anythingSwitcher.SwitchActivity(wish is not null);
        _moreSwitcher.SwitchActivity(Level.Current is { } place && money < FindPriceOfAll(place));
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
        if (_bought is { Thing: StationContainer stall, Price: var price }) _info.Popup!.OnCollected += () =>
            LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(() => LeadTo(stall, price)));
    }

    /// <summary>Leads the player to the stall. Whoever has begun with something else meanwhile is left alone.</summary>
    private static PopupBase? LeadTo(StationContainer stall, double price)
    {
        if (stall.Exists() && !ScreensManager.Instance.IsScreenCovered && !CommonTutorialManager.Instance.IsTeaching
            && LocalGameManager.Instance.CurrentScreen?.Object.GetFirstBelow<FoldedButtons>() is not { IsUnfolded: true }
            && Level.Current is { } level
            && LevelCurrencyHandler.Instance.CanSpendValue(price)) QuestAction.Open(level, stall);
        return null;
    }

    /// <summary>
    /// Chooses the way on, or what brings most of all that has come into reach. Next come levels that the reward pays, and what could be
    /// paid before; what cannot be paid only where nothing can.
    /// </summary>
    private Wish? Choose(Level level, double savings, double reward)
    {
        var money = savings + reward;
        var things = FindThings(level, savings, money).ToList();
        var payable = things.FindAll(wish => wish.Price <= money);
        return things.Find(static wish => wish.Thing is LocalLevelInfoImpl)
            ?? FindBest(payable.Where(wish => wish.Price > savings)) ?? FindLevels(level, reward) ?? FindBest(payable)
            ?? things.MinBy(static wish => wish.Price);
    }

    /// <summary>
    /// What the player can still spend coins on: stations, upgrades and the way on, for which as much again makes the gift on arrival
    /// the largest.
    /// </summary>
    private static double FindPriceOfAll(Level level) => level.StationsController.PriceToFinish + 2 * level.GoNextLocationPrice.Value
        + level.BoostersController.BoosterInfos.Sum(static upgrade => upgrade.IsPurchased.Value ? 0 : upgrade.ResultPrice.Value);

    private static Wish? FindBest(IEnumerable<Wish> wishes) =>
        wishes.Where(static wish => wish.Gain >= UpgradeImpl.LeastGain).MaxBy(static wish => wish.Gain);

    /// <summary>The way to the next place with what is left to finish here, stations, their next stars, and upgrades.</summary>
    private IEnumerable<Wish> FindThings(Level level, double savings, double money)
    {
        var journey = level.GoNextLocationPrice.Value + level.StationsController.PriceToFinish;
        if ((level.CanChangeLocation.Value || (journey > savings && journey <= money)) && level.Provider == LevelsManager.Instance.MainProvider
            && LocationTransferManager.GetTransferInfo().NextLevelInfo.LevelInfoExt is LocalLevelInfoImpl next)
            yield return new Wish(next, next.Icon, journey, 0, text => text.SetText(_journeyFormat, next.Name));
        foreach (var station in level.StationsController.Stations)
            if (station is { State: StationState.Foundation, BuildPrice: > 0 })
                yield return new Wish(
                    station, station.Look.StallSprite, station.BuildPrice, level.Earnings.FindGain(station, FindReach(station, money)),
                    text => text.SetText(station.StationConfig.Name, true));
            else if (station.State == StationState.Default)
                yield return Raise(station, Math.Min(station.CurrentGrade.Value!.LevelRange.Max - 1, station.MaxLevel));
        if (!CommonConditionsUtils.IsConditionsSuccess(_upgradeConditions)) yield break;
        foreach (var upgrade in level.BoostersController.BoosterInfos)
            if (upgrade.IsForSale)
            {
                var (impl, isAnswer) = (upgrade.Config.UpgradeImpl, level.BoostersController.OpenAnswers.Contains(upgrade));
                yield return new Wish(
                    upgrade, isAnswer ? _answerPicture : upgrade.Config.Sprite, upgrade.ResultPrice.Value, impl.FindGain(level, upgrade.ImplData),
                    isAnswer ? text => text.SetText(_answerText, true) : text => impl.SetTitle(text, upgrade));
            }
    }

    /// <summary>Finds at which built station the money brings most when it goes into levels.</summary>
    private Wish? FindLevels(Level level, double money)
    {
        var wishes = new List<Wish>();
        foreach (var station in level.StationsController.Stations)
        {
            if (station.State != StationState.Default) continue;
            if (FindReach(station, money) is var end && end > station.CurrentLevel.Value) wishes.Add(Raise(station, end));
        }
        return wishes.MaxBy(static wish => wish.Gain);
    }

    /// <summary>The level to which the money raises a station, also one that is still to be built.</summary>
    private static int FindReach(StationContainer station, double money)
    {
        var level = Math.Max(station.CurrentLevel.Value, station.FirstLevel);
        while (level < station.MaxLevel && station.FindPriceUpTo(level + 1) <= money) level++;
        return level;
    }

    private Wish Raise(StationContainer station, int end) => new(
        station, station.Look.StallSprite, station.FindPriceUpTo(end), station.Level.Earnings.FindGain(station, end),
        text => text.SetText(_levelsFormat, station.StationConfig.Name, end - station.CurrentLevel.Value));

    /// <summary>A thing that is for sale.</summary>
    /// <param name="Thing">The station, the upgrade or the next place.</param>
    /// <param name="Gain">The share by which the level earns more with it.</param>
    /// <param name="Write">Writes the name of the thing.</param>
    private sealed record Wish(object Thing, Sprite? Picture, double Price, double Gain, Action<TextUniversal> Write);
}
