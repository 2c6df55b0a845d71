using System.Globalization;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Economy;

[SaveName("Stovanic.Idle.IdleProgressionManagerSaveData")]
public sealed class IdleProgressionManagerSaveData : StovanicSaveData
{
    [StovanicSave] public Dictionary<IdleProgressionType, ProgressionSaveInfo> ProgressionInfos { get; set; } = [];

    /// <summary>How many times as high all resets together have made the prices.</summary>
    [StovanicSave] public float PriceMultiplier { get; set; } = 1;

    public override void SaveMigrate()
    {
        var saves = OutsideServices.Current.LegacySaves;
        PriceMultiplier = saves.Load("idle_progression_multiplier", ILegacySaves.CommonFile, 1f);
        ProgressionInfos = saves.Load(
            "idle_progression", ILegacySaves.CommonFile, new Dictionary<IdleProgressionType, ProgressionSaveInfo>());
    }
}

[SaveName("ProgressionSaveInfo")]
public sealed class ProgressionSaveInfo
{
    /// <summary>How many of the bought levels no longer count since the last reset.</summary>
    [StovanicSave] public int LevelOffset { get; set; }

    /// <summary>All levels that were ever bought.</summary>
    [StovanicSave] public int RealLevel { get; set; }

    public int Level => RealLevel - LevelOffset;
}

/// <summary>Sells the levels of a deck of cards, for money and now and then for an advert.</summary>
public sealed class IdleProgressionManager : IIdleProgressionManager, IOfflineController, IFollower
{
    private const string Placement = "idle_card";
    private const string MainCurrency = "Main";
    private const string AdPlacement = "idle_card_upgrade";

    private readonly List<Card> _cards = [];
    private readonly List<IdleProgressionUiModel> _models = [];
    private readonly IdleProgressionConfig _config;
    private readonly IdleProgressionManagerSaveData _saveData = StovanicSave.Instance.GetData<IdleProgressionManagerSaveData>()!;
    private Card? _lastUpgraded;
    private DateTime _lastFreeCard = DateTime.MinValue;
    private Routine? _pendingRefresh;

    public IdleProgressionManager(IdleProgressionConfig config)
    {
        _config = config;
        foreach (var card in config.Configs) SetIdleInfo(card, withRefresh: false);
        _lastUpgraded = _cards.FirstOrDefault();
        this.Hear(AdvertisementManager.Instance.IsVideoAdAvailable, RequestRefresh);
        Refresh();
        if (config.OfflineConfig is null) return;
        OfflineRewardEntity = new OfflineRewardEntity(config.OfflineConfig, this);
        OfflineRewardEntity.Initialize();
    }

    /// <summary>Raised at a new level, with the card's kind and what it brings now.</summary>
    public event Action<IdleProgressionType, float>? OnUpgradeEvent;

    /// <summary>The player pressed a card that cannot be had.</summary>
    public event Action<IdleProgressionUiModel>? OnFailureUpgradeEvent;

    /// <summary>Whether the player can pay for any card.</summary>
    public bool CanSpendMoneyToAnyCard => Models.Any(static card => card.State == IdleProgressionCardState.Unlocked);

    /// <summary>Whether the player can have any card, if only for an advert.</summary>
    public bool CanUpgradeAnyCard =>
        CanSpendMoneyToAnyCard || Models.Any(static card => card.State == IdleProgressionCardState.ADS);

    public ActionsContainer OnRefreshEvent { get; } = new();

    public IReadOnlyList<IdleProgressionUiModel> Models => _models;

    /// <summary>Pays for the time away; none where the deck says nothing of it.</summary>
    public OfflineRewardEntity? OfflineRewardEntity { get; }

    public double OfflineIncomeInMinute => GetProgressValue(IdleProgressionType.PassiveIncome);

    public float GetProgressValue(IdleProgressionType type) => Find(type) is { } card ? card.Value : 0;

    /// <summary>Adds a card, or puts it in the place of the one of its kind, whose levels it takes over.</summary>
    public void SetIdleInfo(IdleProgressionConfigInfoBase config, bool withRefresh)
    {
        var card = MakeCard(config);
        var place = _cards.FindIndex(old => old.Config.Type == config.Type);
        if (place < 0)
        {
            _cards.Add(card);
            _models.Add(card.Model);
        }
        else
        {
            var old = _cards[place];
            old.Life.StopFollowing();
            card.PaidInARow = old.PaidInARow;
            if (_lastUpgraded == old) _lastUpgraded = card;
            (_cards[place], _models[place]) = (card, card.Model);
        }
        if (withRefresh) Refresh();
    }

    public void Refresh()
    {
        foreach (var card in _cards) Refresh(card);
        var isTime = _config.TimeBetweenFreeCards <= 0
            || CommonDateManager.Instance.Now - _lastFreeCard > TimeSpan.FromSeconds(_config.TimeBetweenFreeCards);
        if (isTime && AdvertisementManager.Instance.IsVideoAdAvailable.Value) OfferFreeCards();
        OnRefreshEvent.Invoke();
    }

    /// <summary>Takes levels of all cards away, and makes their next levels dearer.</summary>
    public void ResetLevels()
    {
        foreach (var card in _cards) card.Save.LevelOffset = card.Save.RealLevel - card.Config.ResetLevel;
        _saveData.PriceMultiplier *= _config.PriceMultiplierForIndex(
            LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value);
        Refresh();
    }

    /// <summary>Whether the player has enough coins to open something; no other currency opens anything here.</summary>
    public static bool IsEnoughMoneyToUnlock(string currencyType, double price) =>
        currencyType == MainCurrency && CoinsCurrencyHandler.Instance.CanSpendValue(price);

    public IdleProgressionConfigInfoBase? ConfigInfo(IdleProgressionType type) => Find(type)?.Config;

    public IdleProgressionUiModel? GetModelInfo(IdleProgressionType type) => Find(type)?.Model;

    /// <summary>Takes all levels of a card away; what was paid for them stays known.</summary>
    public void ResetLevelToZero(IdleProgressionType type)
    {
        if (Find(type) is not { } card) return;
        card.Save.LevelOffset = card.Save.RealLevel;
        Refresh();
    }

    public void IncreaseLevel(IdleProgressionType type)
    {
        if (Find(type) is { } card) Upgrade(card);
    }

    public void Dispose()
    {
        this.StopFollowing();
        foreach (var card in _cards) card.Life.StopFollowing();
        OfflineRewardEntity?.Dispose();
    }

    private Card MakeCard(IdleProgressionConfigInfoBase config)
    {
        var model = new IdleProgressionUiModel(config.Header, config.ActiveSprite, config.DisabledSprite, Buy)
        {
            Look = config, EffectUpgradeUi = config.EffectUpgradeUi,
        };
        var save = _saveData.ProgressionInfos.ExtractValue(config.Type);
        var card = new Card(config, save, model) { PaidInARow = _config.LevelCountBetweenFreeCards };
        card.Life.Follow(
            config.Conditions, () => card.IsAllowed.Value = CommonConditionsUtils.IsConditionsSuccess(config.Conditions));
        card.Life.Hear(card.IsAllowed, RequestRefresh);
        foreach (var payer in card.Payers) card.Life.Hear(payer.Implementation, RequestRefresh);
        return card;
    }

    /// <summary>Refreshes the cards now and at the end of the frame, however often it is asked for meanwhile.</summary>
    private void RequestRefresh()
    {
        if (_pendingRefresh is not null) return;
        _pendingRefresh = DelayManager.Instance.ExecuteInEndOnFrame(() =>
        {
            _pendingRefresh = null;
            Refresh();
        });
        Refresh();
    }

    private Card? Find(IdleProgressionType type) => _cards.Find(card => card.Config.Type == type);

    private void Refresh(Card card)
    {
        var (config, model) = (card.Config, card.Model);
        var isMax = config.IsMaxLevel(card.Save.Level);
        model.Price = isMax ? 0 : config.PriceCurve.Evaluate(card.Save.Level) * _saveData.PriceMultiplier;
        model.State = isMax ? IdleProgressionCardState.LockedMax : FindState(card);
        model.LevelText = new IdleCardText(
            _config.LevelFormatText, Write((_config.ShowRealLevelNumber ? card.Save.RealLevel : card.Save.Level) + 1));
        model.ValueText = new IdleCardText(config.ValueTextFormat, card.ValueText);
        model.PriceText = new IdleCardText(
            isMax ? _config.MaxLevelText : model.Price == 0 ? _config.ZeroPriceFormat : _config.PriceFormat,
            config.ShouldSimplifyPrice
                ? StringUtils.BigNumberToString(model.Price, _config.PriceAmountNumbers)
                : Write((int)Math.Ceiling(model.Price)));
    }

    private IdleProgressionCardState FindState(Card card)
    {
        var isAhead = card.Config.RestrictInfos.Exists(limit => card.Save.RealLevel >= limit.MinLevel
            && Find(limit.WithType) is { } other && card.Save.RealLevel - other.Save.RealLevel >= limit.LevelDiff);
        if (isAhead || card.Config.SpendSettingsWithoutAdSpending?.CanSpendValue(card.Model.Price) == false)
            return IdleProgressionCardState.LockedWithoutAdSpending;
        return card.CanPay && card.IsAllowed.Value
            ? IdleProgressionCardState.Unlocked
            : IdleProgressionCardState.Locked;
    }

    private void OfferFreeCards()
    {
        foreach (var card in _cards)
        {
            var isMeant = _config.AdDistributionType == IdleProgressionAdDistributionType.AllAvailable
                || _config.AdDistributionType == IdleProgressionAdDistributionType.LastUpgraded && card == _lastUpgraded;
            if (!isMeant || card.Model.State != IdleProgressionCardState.Locked
                || !card.Config.CanUseAdOnNotEnoughCurrency || card.PaidInARow < _config.LevelCountBetweenFreeCards) continue;
            card.Model.State = IdleProgressionCardState.ADS;
            card.Model.PriceText = card.Model.PriceText with { Format = _config.AdLevelText };
        }
    }

    private void Buy(IdleProgressionUiModel model)
    {
        var card = _cards.Find(card => card.Model == model)!;
        if (model.State == IdleProgressionCardState.ADS)
            AdvertisementManager.Instance.ShowVideo(isWatched => FinishAdvert(card, isWatched), AdPlacement);
        else if (model.State == IdleProgressionCardState.Unlocked) Pay(card, new Queue<SpendSettingsBase>(card.Payers));
        else
        {
            card.Config.FailUpgradeImpact.Impact();
            OnFailureUpgradeEvent?.Invoke(model);
        }
    }

    private void FinishAdvert(Card card, bool isWatched)
    {
        if (!isWatched) return;
        _lastFreeCard = CommonDateManager.Instance.Now;
        card.PaidInARow = 0;
        Upgrade(card);
    }

    /// <summary>Lets one way to pay after the other pay; it is known already that all of them can.</summary>
    private void Pay(Card card, Queue<SpendSettingsBase> payers)
    {
        if (payers.TryDequeue(out var payer))
        {
            var info = new ResourceChangeInfo(Placement, card.Config.AnalyticsName, "");
            payer.TrySpendValue(new SpendInfo(isPaid => { if (isPaid) Pay(card, payers); }, card.Model.Price, info));
            return;
        }
        card.PaidInARow++;
        Upgrade(card);
    }

    private void Upgrade(Card card)
    {
        _lastUpgraded = card;
        card.Save.RealLevel++;
        card.Config.UpgradeImpact.Impact();
        card.Model.SuccessUpgradeEvent.Invoke();
        Refresh();
        OnUpgradeEvent?.Invoke(card.Config.Type, card.Value);
    }

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);

    private sealed record Card(IdleProgressionConfigInfoBase Config, ProgressionSaveInfo Save, IdleProgressionUiModel Model)
    {
        /// <summary>The life of a card, which ends when another one takes its place.</summary>
        public FollowPhase Life { get; } = new();

        /// <summary>Whether all conditions of the card hold.</summary>
        public ChangeableValue<bool> IsAllowed { get; } = new();

        public IEnumerable<SpendSettingsBase> Payers { get; } =
            Config.SpendSettingsWithoutAdSpending is { } second ? [Config.SpendSettings, second] : [Config.SpendSettings];

        /// <summary>How often the card was bought since the last advert.</summary>
        public int PaidInARow { get; set; }

        public float Value => Config.ValueCurve.Evaluate(Save.Level);

        public string ValueText =>
            Config.ShouldSimplifyValue ? StringUtils.BigNumberToString(Value)
            : Config.ShouldRoundToIntValue ? Write((int)Math.Ceiling(Value))
            : StringUtils.FloatingToString(Value);

        /// <summary>Whether the player can pay for the next level; both of its prices may come out of one purse.</summary>
        public bool CanPay => Config.SpendSettings.CanSpendValue(
            Model.Price * (Config.SpendSettingsWithoutAdSpending?.Implementation == Config.SpendSettings.Implementation ? 2 : 1));
    }
}
