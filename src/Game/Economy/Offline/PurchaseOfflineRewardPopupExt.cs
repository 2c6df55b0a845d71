using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// Says what the time away is good for: the best thing that was out of reach before, or the way on as soon as all that it takes can be
/// paid. Where nothing can be paid, it shows how far it is to the next thing. A stall that can be paid opens its window when the player has
/// been greeted.
/// </summary>
public sealed class PurchaseOfflineRewardPopupExt : OfflineRewardPopupExtBase
{
    /// <summary>The share of the money that a thing may cost at most to leave enough for others.</summary>
    private const double SensibleShare = 0.5;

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
    /// Chooses the way on, or the dearest thing that has come into reach: a station, or an upgrade that leaves money for others. Next
    /// come what the current goal asks for, levels, and what could be paid before; what cannot be paid only where nothing can.
    /// </summary>
    private Wish? Choose(Level level, double savings, double reward)
    {
        var money = savings + reward;
        var things = FindThings(level, savings, money).ToList();
        var payable = things.FindAll(wish => wish.Price <= money);
        return things.Find(static wish => wish.Thing is LocalLevelInfoImpl)
            ?? FindBest(payable.FindAll(wish => wish.Price > savings && (wish.IsPlace || LeavesMoney(wish))))
            ?? FindWanted(level, things, money) ?? FindLevels(level, reward) ?? FindBest(payable) ?? FindLevels(level, money)
            ?? things.MinBy(static wish => (!wish.IsPlace, wish.Price));

        bool LeavesMoney(Wish wish) => wish.Price <= money * SensibleShare;
        Wish? FindBest(List<Wish> wishes) => wishes.MaxBy(wish => (wish.IsPlace, LeavesMoney(wish), wish.Price));
    }

    /// <summary>Finds what the first goal asks for that is not reached; none where that costs nothing, or too much.</summary>
    private Wish? FindWanted(Level level, List<Wish> things, double money)
    {
        var goals = level.QuestsController;
        if (goals.Quests.Where(static goal => goal.State.Value is LevelQuestState.None or LevelQuestState.Progress)
            .MaxBy(static goal => goal.IsCurrent.Value) is not { } goal) return null;
        var station = goal.Config.Impl is StationQuestImpl { Station: var config } ? level.StationsController.GetStation(config) : null;
        if (station is { State: StationState.Default } && goal.Config.Impl is StationReachLevelQuestImpl)
            return FindLevels(station, (int)goal.TargetValue - 1, money);
        object? thing = station is { State: StationState.Foundation } ? station : goal.Config.Impl.FindUpgrade(level);
        return thing is null ? null : things.Find(wish => wish.Thing == thing && wish.Price <= money);
    }

    /// <summary>The way to the next place with what is left to finish here, stations and upgrades.</summary>
    private IEnumerable<Wish> FindThings(Level level, double savings, double money)
    {
        var journey = level.GoNextLocationPrice.Value + level.StationsController.Stations.Sum(
            static station => station.FindPriceUpTo(station.MaxLevel) * (1 - station.ProfitPriceSale.Value01));
        if ((level.CanChangeLocation.Value || (journey > savings && journey <= money)) && level.Provider == LevelsManager.Instance.MainProvider
            && LocationTransferManager.GetTransferInfo().NextLevelInfo.LevelInfoExt is LocalLevelInfoImpl next)
            yield return new Wish(next, next.Icon, journey, true, text => text.SetText(_journeyFormat, next.Name));
        foreach (var station in level.StationsController.Stations)
            if (station is { State: StationState.Foundation, BuildPrice: > 0 })
                yield return new Wish(
                    station, station.Look.StallSprite, station.BuildPrice, true,
                    text => text.SetText(station.StationConfig.Name, true));
        if (!CommonConditionsUtils.IsConditionsSuccess(_upgradeConditions)) yield break;
        foreach (var upgrade in level.BoostersController.BoosterInfos)
            if (upgrade.IsForSale)
                yield return level.BoostersController.OpenAnswers.Contains(upgrade)
                    ? new Wish(upgrade, _answerPicture, upgrade.ResultPrice.Value, false, text => text.SetText(_answerText, true))
                    : new Wish(upgrade, upgrade.Config.Sprite, upgrade.ResultPrice.Value, false,
                        text => upgrade.Config.UpgradeImpl.SetTitle(text, upgrade));
    }

    /// <summary>Finds how many levels the money brings at the built station whose next level costs least.</summary>
    private Wish? FindLevels(Level level, double money) =>
        level.StationsController.Stations.Where(static station => station.State == StationState.Default)
            .MinBy(static station => station.Price.Value) is { } lowest ? FindLevels(lowest, lowest.MaxLevel, money) : null;

    /// <param name="end">The level up to which the station is raised at most.</param>
    private Wish? FindLevels(StationContainer station, int end, double money)
    {
        var (count, price) = (0, 0.0);
        for (; station.CurrentLevel.Value + count < end; count++)
        {
            var next = station.GetPriceForLevel(station.CurrentLevel.Value + count) * (1 - station.ProfitPriceSale.Value01);
            if (price + next > money) break;
            price += next;
        }
        return count == 0 ? null : new Wish(
            station, station.Look.StallSprite, price, false,
            text => text.SetText(_levelsFormat, station.StationConfig.Name, count));
    }

    /// <summary>A thing that is for sale.</summary>
    /// <param name="Thing">The station, the upgrade or the next place.</param>
    /// <param name="IsPlace">A station or the next place: more than an upgrade.</param>
    /// <param name="Write">Writes the name of the thing.</param>
    private sealed record Wish(object Thing, Sprite? Picture, double Price, bool IsPlace, Action<TextUniversal> Write);
}
