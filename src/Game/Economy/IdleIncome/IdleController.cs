using System.Globalization;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

[SaveName("IdleControllerPlayerData")]
public sealed class IdleControllerPlayerData : StovanicSaveData
{
    private const string OldFile = "IdleData.es3";

    [StovanicSave] public DateTime LastReceivePassiveIncomeTime { get; set; }

    /// <summary>The levels of the player's income cards, by the kinds of the cards.</summary>
    [StovanicSave] public Dictionary<string, int> Levels { get; set; } = [];

    /// <summary>The first versions kept the cards in a file of their own.</summary>
    public override void SaveMigrate()
    {
        var saves = OutsideServices.Current.LegacySaves;
        LastReceivePassiveIncomeTime = saves.Load("last_receive_income_time", OldFile, CommonDateManager.Instance.Now);
        foreach (var kind in (string[])[IdleController.IdleMoneys, "Force", "Speed"])
            if (saves.Load("idle_level_" + kind, OldFile, 0) is > 0 and var level) Levels[kind] = level;
    }
}

/// <summary>Sells cards for coins, one at a time also for an advert, and pays for whole hours away.</summary>
public sealed class IdleController : IIdleProgressionManager, IFollower
{
    public const string IdleMoneys = "Moneys";

    private const string CollectIdlePlacement = "idle_money";
    private const string PurchasePlacement = "idle_card";
    private const int MostHours = 24;
    private const int AdvertMultiplier = 3;

    private readonly List<IdleProgressionUiModel> _models = [];

    /// <summary>The income cards in the order in which they are shown, as their models are.</summary>
    private readonly List<IdleCardConfig> _cards;

    private readonly ExtController<IdleControllerExt> _exts;
    private readonly IdleConfig _config;
    private readonly IdleControllerPlayerData _saveData = StovanicSave.Instance.GetData<IdleControllerPlayerData>()!;
    private IdleProgressionUiModel? _lastUpgraded;
    private DateTime _lastFreeCard = DateTime.MinValue;

    public IdleController(IdleConfig config)
    {
        _config = config;
        _cards = [.. config.IdleCardConfigs.OrderBy(static card => card.PositionIndex)];
        foreach (var card in _cards)
            _models.Add(new IdleProgressionUiModel(card.Name, card.CardIcon, card.DisabledCardIcon, BuyCard)
            {
                EffectUpgradeUi = card.EffectUpgradeUi,
            });
        _lastUpgraded = _models.FirstOrDefault();
        _exts = ExtController.Of<IdleControllerExt, IdleController>(this);
        foreach (var ext in config.Exts.OfType<ICreateIdleConfigExt>()) _exts.AddExt(ext.CreateExt);
        _exts.Create();
        _exts.Initialize();
        this.HearBalance(Purse, Refresh);
        Refresh();
    }

    public ActionsContainer OnRefreshEvent { get; } = new();

    public IReadOnlyList<IdleProgressionUiModel> Models => _models;

    private static CoinsCurrencyHandler Purse => CoinsCurrencyHandler.Instance;

    private static DateTime Now => CommonDateManager.Instance.Now;

    /// <summary>Raised when an income card has one level more.</summary>
    public event Action<IdleProgressionUiModel>? OnCardAddLevel;

    public bool CanSpendMoneyToAnyCard => _models.Exists(static card => card.State == IdleProgressionCardState.Unlocked);

    /// <summary>The player's level of a card: at most the last one that there is now, whatever was saved.</summary>
    public int GetIdleLevel(string kind) =>
        Math.Clamp(_saveData.Levels.GetValueOrDefault(kind), 0, _config.GetIdleConfig(kind)?.MaxLevel ?? 0);

    /// <summary>
    /// What a kind of income card brings on the player's level, and what the next level costs; none if there is no such card.
    /// </summary>
    public IdleLevelInfo? GetIdleInfo(string kind) => _config.GetIdleLevelInfo(kind, GetIdleLevel(kind));

    public void Refresh()
    {
        for (var i = 0; i < _models.Count; i++) Refresh(_models[i], _cards[i]);
        OfferFreeCard();
        OnRefreshEvent.Invoke();
    }

    /// <summary>
    /// What the time since the last payment has brought in coins: nothing for a moment, and never more than a day.
    /// </summary>
    public int CalculatePassiveIncome()
    {
        if (GetIdleLevel(IdleMoneys) < 1 || GetIdleInfo(IdleMoneys) is not { } card) return 0;
        var away = Now - _saveData.LastReceivePassiveIncomeTime;
        var hours = away.TotalMinutes is >= 3 and < 60 ? 1 : Math.Clamp((int)away.TotalHours, 0, MostHours);
        return (int)card.Modificator * hours;
    }

    /// <summary>Offers what was earned while the game was closed, if there is anything.</summary>
    public void CheckIdlePopup()
    {
        var income = CalculatePassiveIncome();
        if (income > 0)
            ScreensManager.Instance.ShowPopup<IdlePopUp>(
                _config.IncomePopup, new IdlePopupShowInfo { Controller = this, Income = income });
    }

    /// <param name="start">Where the coins begin to fly.</param>
    internal void CollectMoneys(int income, Vector3 start)
    {
        _saveData.LastReceivePassiveIncomeTime = Now;
        new CommonRewardEntity(Purse.CurrencyData.DefaultReward!, income).TryPlayAnimation(
            new RewardAnimationInfo(RewardCollectType.Immediate, new ResourceChangeInfo(CollectIdlePlacement)),
            CurrencyAnimationSpawnInfo.Default with { SpawnPosition = start });
    }

    /// <summary>Calls back with more coins when the player has watched an advert.</summary>
    internal static void Multiply(int income, Action<int> callback) => AdvertisementManager.Instance.ShowVideo(
        isWatched => { if (isWatched) callback(income * AdvertMultiplier); }, "idle_popup_collect");

    private void Refresh(IdleProgressionUiModel model, IdleCardConfig card)
    {
        var level = GetIdleLevel(card.IdleType);
        var isMax = card.IsMaxLevel(level);
        model.Price = isMax ? 0 : card.NextPrice(level);
        model.State = isMax ? IdleProgressionCardState.LockedMax
            : Purse.CanSpendValue(model.Price) ? IdleProgressionCardState.Unlocked
            : IdleProgressionCardState.Locked;
        model.LevelText = new IdleCardText(_config.LevelFormatText, (level + 1).ToString(CultureInfo.InvariantCulture));
        model.ValueText = new IdleCardText("{0}", StringUtils.FloatingToString(card.Modificator(level)));
        model.PriceText = new IdleCardText(isMax ? "MAX" : "{0}", StringUtils.BigNumberToString(model.Price));
    }

    private void OfferFreeCard()
    {
        if (Now - _lastFreeCard <= TimeSpan.FromSeconds(_config.TimeBetweenFreeCards)
            || !AdvertisementManager.Instance.IsVideoAdAvailable.Value
            || _exts.Exts.OfType<IAdIdleControllerExt>().Any(static ext => !ext.CanShow))
            return;
        var locked = _models.FindAll(static model => model.State == IdleProgressionCardState.Locked);
        if (locked.Count == 0) return;
        var free = _lastUpgraded is { } last && locked.Contains(last) ? last : locked[0];
        free.State = IdleProgressionCardState.ADS;
        free.PriceText = new IdleCardText("FREE");
    }

    private void BuyCard(IdleProgressionUiModel model)
    {
        switch (model.State)
        {
            case IdleProgressionCardState.ADS:
                AdvertisementManager.Instance.ShowVideo(isWatched => FinishAdvert(model, isWatched), "idle_card_upgrade");
                break;
            case IdleProgressionCardState.Unlocked:
                var price = model.Price;
                CardAddLevel(model);
                Purse.RemoveResource(price, new ResourceChangeInfo(PurchasePlacement, model.Header, ""));
                break;
            default:
                _config.FailLevelUpImpact.Impact();
                break;
        }
    }

    private void FinishAdvert(IdleProgressionUiModel model, bool isWatched)
    {
        if (!isWatched) return;
        _lastFreeCard = Now;
        CardAddLevel(model);
    }

    private void CardAddLevel(IdleProgressionUiModel model)
    {
        var kind = _cards[_models.IndexOf(model)].IdleType;
        _saveData.Levels[kind] = GetIdleLevel(kind) + 1;
        // The passive income of the cards is earned from its first level on.
        if (kind == IdleMoneys && GetIdleLevel(kind) == 1) _saveData.LastReceivePassiveIncomeTime = Now;
        _lastUpgraded = model;
        _config.LevelUpImpact.Impact();
        model.SuccessUpgradeEvent.Invoke();
        OnCardAddLevel?.Invoke(model);
        Refresh();
    }
}
