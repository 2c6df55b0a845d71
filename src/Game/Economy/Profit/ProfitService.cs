using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Services;
using Farmstead.Skins;

namespace Farmstead.Economy;

/// <summary>
/// The place where the economy meets: whatever raises a speed, a chance or an income writes it into a channel here, and whoever
/// works, pays or earns reads it. A channel that divides or multiplies starts from 1, chances and discounts from 0.
/// </summary>
public sealed class ProfitService : Singleton<ProfitService>, IAnalyticsGlobalExt, IHandler
{
    public const string AnalyticsFormat = "F2";
    public const string AllWorkersKey = "all";
    public const string CookAllInstantKey = "cook_instant";

    /// <summary>The number of pieces in a gift with which the player gets at least what the level earns in a minute.</summary>
    private const double PiecesInMinute = 13.5;

    /// <summary>For the coins in gifts, so many sold pieces count as no more than what the level earns in a minute.</summary>
    private const double FewPiecesInMinute = 6;

    /// <summary>The investor offers at least what the level earns in so many minutes.</summary>
    private const double LeastInvestorMinutes = 0.5;

    private readonly List<LevelProfitImpl> _allProfits = [];
    private readonly List<LevelProfitImpl> _skinProfits = [];
    private readonly List<LevelProfitImpl> _inventoryPopupProfits = [];
    private LocalSkinsHandler _skins = null!;

    public ProfitsContainer Config { get; private set; } = null!;

    public TipsConfig TipsConfig { get; private set; } = null!;

    public IncomeBoosterController IncomeBoosterController { get; private set; } = null!;

    /// <summary>What the level earns; its stations keep it up to date.</summary>
    public ChangeableValue<double> CurrentIncome { get; } = new();

    /// <summary>The level's income by a rule that rewards growth more evenly.</summary>
    public ChangeableValue<double> ComplexIncome { get; } = new();

    /// <summary>What the level earns by itself in a minute, without boosts.</summary>
    public ChangeableValue<double> EarnedIncome { get; } = new();

    /// <summary>Called with the coins that a guest has just paid for an order, with all bonuses.</summary>
    public ActionsContainer<double> OnGuestPaid { get; } = new();

    /// <summary>What one piece in a gift of coins is worth.</summary>
    public ChangeableValue<double> GiftIncome { get; } = new();

    /// <summary>The sum of the levels of all stations.</summary>
    public ChangeableValue<int> CurrentStationsLevel { get; } = new();

    /// <summary>How many times as much stations earn as their levels say.</summary>
    public ChangeableValue<double> IncomeMultiplier { get; } = new();

    /// <summary>The income's factor without boosts that end.</summary>
    public ChangeableValue<double> LastingMultiplier { get; } = new();

    /// <summary>The amount of money from which the investor's offers are worked out.</summary>
    public ChangeableValue<double> InvestorBasicValue { get; } = new();

    public IReadOnlyList<LevelProfitImpl> AllProfits => _allProfits;

    /// <summary>The numbers of the economy to which the player's clothes add their bonuses.</summary>
    public IReadOnlyList<LevelProfitImpl> SkinProfits => _skinProfits;

    public IReadOnlyList<LevelProfitImpl> InventoryPopupProfits => _inventoryPopupProfits;

    /// <summary>How fast guests walk, with all bonuses.</summary>
    public LevelProfitImpl CustomerSpeed { get; private set; } = null!;

    /// <summary>What the time that cooks need is divided by, with all bonuses.</summary>
    public LevelProfitImpl ProduceSpeed { get; private set; } = null!;

    /// <summary>
    /// How much faster the player's own figure works. All numbers whose names end like this one are about that figure.
    /// </summary>
    public LevelProfitImpl ProduceSpeed_Main { get; private set; } = null!;

    public LevelProfitImpl WorkerInstantChance_Main { get; private set; } = null!;

    /// <summary>The chance that an item is made in no time, with all bonuses.</summary>
    public LevelProfitImpl WorkerInstantChance { get; private set; } = null!;

    /// <summary>The chance that an item brings much more than usual, with all bonuses.</summary>
    public LevelProfitImpl MakePerfectItem { get; private set; } = null!;

    public LevelProfitImpl MakePerfectItem_Main { get; private set; } = null!;

    /// <summary>The speed of all staff, with all bonuses.</summary>
    public LevelProfitImpl WorkerAllSpeed { get; private set; } = null!;

    /// <summary>The speed of all staff except the player's own figure, with all bonuses.</summary>
    public LevelProfitImpl WorkerSpeed { get; private set; } = null!;

    public LevelProfitImpl WorkerSpeedMain { get; private set; } = null!;

    /// <summary>The chance that all staff hurry for a moment, with all bonuses.</summary>
    public LevelProfitImpl BurstSpeedAllWorkersChance { get; private set; } = null!;

    /// <summary>The chance that an order is written down in no time, with all bonuses.</summary>
    public LevelProfitImpl ServeInstantAllChance { get; private set; } = null!;

    /// <summary>What all bonuses together add to the luck of all cooks.</summary>
    public LevelProfitImpl CookInstantAllChance { get; private set; } = null!;

    /// <summary>What multiplies the reward of the boost on the main screen, with all bonuses.</summary>
    public LevelProfitImpl AdBoosterRewardMult { get; private set; } = null!;

    /// <summary>How many times as long rewards last that are given for a time, with all bonuses.</summary>
    public LevelProfitImpl DurationRewardsMult { get; private set; } = null!;

    public LevelProfitImpl TipsChance { get; private set; } = null!;

    public LevelProfitImpl TipsValue { get; private set; } = null!;

    public LevelProfitImpl TipsDoubleChance { get; private set; } = null!;

    /// <summary>What multiplies the earnings while the game is closed, with all bonuses.</summary>
    public LevelProfitImpl OfflineIncome { get; private set; } = null!;

    /// <summary>What multiplies the longest absence that is paid for, with all bonuses.</summary>
    public LevelProfitImpl OfflineDurationMult { get; private set; } = null!;

    public LevelProfitImpl InvestorIncome { get; private set; } = null!;

    public LevelProfitImpl InvestorExtraGemsChance { get; private set; } = null!;

    public LevelProfitImpl InvestorGemsAndCashChance { get; private set; } = null!;

    public LevelProfitImpl InvestorDoubleRewardChance { get; private set; } = null!;

    /// <summary>What multiplies all income, by what the player wears and owns.</summary>
    public LevelProfitImpl IncomeProfit { get; private set; } = null!;

    /// <summary>What multiplies all income while boosts run.</summary>
    public LevelProfitImpl IncomeBooster { get; private set; } = null!;

    /// <summary>The chance that a guest pays an item twice, with all bonuses.</summary>
    public LevelProfitImpl DoubleIncomeChance { get; private set; } = null!;

    /// <summary>The money with which a new level begins, with all bonuses.</summary>
    public LevelProfitImpl LevelStartCoins { get; private set; } = null!;

    /// <summary>The chance that a station's grade brings more gems, with all bonuses.</summary>
    public LevelProfitImpl StationGemsChance { get; private set; } = null!;

    /// <summary>The chance that a quest brings more, with all bonuses.</summary>
    public LevelProfitImpl QuestRewardChance { get; private set; } = null!;

    /// <summary>The chance that everything which is being cooked is done at once, with all bonuses.</summary>
    public LevelProfitImpl AllStationsInstantChance { get; private set; } = null!;

    /// <summary>What multiplies the earnings of all stations, with all bonuses.</summary>
    public LevelProfitImpl AllStationsIncomeMult { get; private set; } = null!;

    /// <summary>The share by which stations are cheaper, with all bonuses.</summary>
    public LevelProfitImpl AllStationsUpgradeSaleMult { get; private set; } = null!;

    /// <summary>The share by which upgrades are cheaper, with all bonuses.</summary>
    public LevelProfitImpl AllUpgradesSaleMult { get; private set; } = null!;

    /// <summary>The factor of what the investor brings; by chance more than usual while the level is young.</summary>
    public double StartupMult
    {
        get
        {
            var level = CurrentStationsLevel.Value;
            if (level < 1 || level >= Config.StartMultMaxStationsLevel) return 1;
            return 1 + (Config.StartMultValue.RandomValue - 1) * (1 - (float)level / Config.StartMultMaxStationsLevel);
        }
    }

    public override void Initialize()
    {
        Config = GameConfigsProvider.Instance.GetConfig<ProfitsContainer>() ?? new ProfitsContainer();
        TipsConfig = GameConfigsProvider.Instance.GetConfig<TipsConfig>() ?? new TipsConfig();
        CreateChannels();

        IncomeBoosterController = new IncomeBoosterController(IncomeBooster, Config.BoostManagerConfig, this);
        IncomeBoosterController.IsActiveAd.OnValueChangedEvent += RefreshBoostSpeed;
        RefreshBoostSpeed(IncomeBoosterController.IsActiveAd.Value);
        FollowSkins();

        IncomeProfit.OnVoidRefreshed += RefreshIncomeMultiplier;
        IncomeBooster.OnVoidRefreshed += RefreshIncomeMultiplier;
        IncomeBoosterController.SaveData.HasBoosterForever.OnValueChangedEvent += _ => RefreshIncomeMultiplier();
        RefreshIncomeMultiplier();
        CookInstantAllChance.OnVoidRefreshed += RefreshCookInstantAll;
        RefreshCookInstantAll();
        ComplexIncome.OnValueChangedEvent += _ => RefreshInvestorValue();
        RefreshInvestorValue();
        CurrentIncome.OnValueChangedEvent += _ => RefreshGiftIncome();
        EarnedIncome.OnValueChangedEvent += _ => RefreshGiftIncome();
        EarnedIncome.OnValueChangedEvent += _ => RefreshInvestorValue();
        RefreshGiftIncome();

        AnalyticsManager.Instance.RegisterGlobalExt(this);
        foreach (var profit in _allProfits) profit.Initialize();
    }

    public void FillGlobalParameters(Dictionary<string, object> source)
    {
        source["income_profit"] = IncomeProfit.Value.ToString(AnalyticsFormat, CultureInfo.InvariantCulture);
        source["full_income_profit"] = IncomeMultiplier.Value.ToString(AnalyticsFormat, CultureInfo.InvariantCulture);
    }

    public bool GetLevelProfitImpl(ItemProfitConfig? config, [NotNullWhen(true)] out LevelProfitImpl? profit) =>
        (profit = _allProfits.Find(p => p.Config == config)) is not null;

    protected override void DestroyImpl()
    {
        IncomeBoosterController.Dispose();
        foreach (var profit in _allProfits) profit.Dispose();
    }

    private void FollowSkins()
    {
        _skins = LocalSkinsHandler.Instance;
        _skins.OnSkinChanged += ApplySkin;
        _skins.KitsController.OnKitProfitChanged += ApplyKits;
        foreach (var slot in _skins.Slots.Values) ApplySkin(slot);
        ApplyKits();
    }

    private void ApplySkin(SkinSlot slot)
    {
        foreach (var profit in _skinProfits) profit.Apply(slot);
    }

    private void ApplyKits()
    {
        var kits = _skins.KitsController.KitProfits;
        foreach (var profit in _skinProfits)
            profit.ApplyKitValue(kits.TryGetValue(profit.Config, out var kit) ? kit.Value : 0);
    }

    private void RefreshBoostSpeed(bool isActive)
    {
        var speed = isActive ? Config.BoostEmployeeSpeed : 0;
        WorkerSpeed.WriteValue(IncomeBoosterController.Key, IncomeBoosterController.Key, speed);
        WorkerSpeedMain.WriteValue(IncomeBoosterController.Key, IncomeBoosterController.Key, speed);
    }

    private void RefreshIncomeMultiplier()
    {
        LastingMultiplier.Value = IncomeBoosterController.LastingBoost * IncomeProfit.Value;
        IncomeMultiplier.Value = Math.Max(1, IncomeBooster.Value) * IncomeProfit.Value;
    }

    private void RefreshCookInstantAll()
    {
        WorkerInstantChance.WriteValue(AllWorkersKey, CookAllInstantKey, CookInstantAllChance.Value);
        WorkerInstantChance_Main.WriteValue(AllWorkersKey, CookAllInstantKey, CookInstantAllChance.Value);
    }

    private void RefreshInvestorValue() => InvestorBasicValue.Value = Math.Max(
        ComplexIncome.Value * Config.InvestorConfig.ComplexCoefficient, EarnedIncome.Value * LeastInvestorMinutes);

    private void RefreshGiftIncome() => GiftIncome.Value = EarnedIncome.Value is > 0 and var minute
        ? Math.Clamp(CurrentIncome.Value, minute / PiecesInMinute, minute / FewPiecesInMinute) : CurrentIncome.Value;

    private void CreateChannels()
    {
        CustomerSpeed = CreateChannel(Config.CustomerSpeedConfig, 1);
        ProduceSpeed = CreateChannel(Config.EmployeeCookConfig, 1);
        ProduceSpeed_Main = CreateChannel(Config.EmployeeCookMainConfig, 1);
        WorkerInstantChance_Main = CreateChannel(Config.EmployeeInstantMainConfig, 0);
        WorkerInstantChance = CreateChannel(Config.EmployeeInstantConfig, 0);
        MakePerfectItem = CreateChannel(Config.PerfectDishConfig, 0);
        MakePerfectItem_Main = CreateChannel(Config.PerfectDishMainConfig, 0);
        WorkerAllSpeed = CreateChannel(Config.AllEmployeeSpeedConfig, 1);
        WorkerSpeed = CreateChannel(Config.EmployeeSpeedConfig, 1);
        WorkerSpeedMain = CreateChannel(Config.EmployeeMainSpeedConfig, 1);
        BurstSpeedAllWorkersChance = CreateChannel(Config.WorkerSpeedBurstChanceConfig, 0);
        ServeInstantAllChance = CreateChannel(Config.ServeInstantAllChanceConfig, 0);
        CookInstantAllChance = CreateChannel(Config.CookInstantAllConfig, 0);
        AdBoosterRewardMult = CreateChannel(Config.AdBoosterRewardMultConfig, 1);
        DurationRewardsMult = CreateChannel(Config.DurationRewardsMultConfig, 1);
        TipsChance = CreateChannel(Config.TipsChanceConfig, 0);
        TipsValue = CreateChannel(Config.TipsValueConfig, 1);
        TipsDoubleChance = CreateChannel(Config.TipsDoubleChanceConfig, 0);
        OfflineIncome = CreateChannel(Config.OfflineIncomeConfig, 1);
        OfflineDurationMult = CreateChannel(Config.OfflineDurationMultConfig, 1);
        InvestorIncome = CreateChannel(Config.InvestorIncomeConfig, 1);
        InvestorExtraGemsChance = CreateChannel(Config.InvestorExtraGemsChanceConfig, 0);
        InvestorGemsAndCashChance = CreateChannel(Config.InvestorGemsAndCashChanceConfig, 0);
        InvestorDoubleRewardChance = CreateChannel(Config.InvestorDoubleRewardChanceConfig, 0);
        IncomeProfit = CreateChannel(Config.IncomeConfig, 1);
        IncomeBooster = CreateChannel(Config.BoostValueConfig, 0);
        DoubleIncomeChance = CreateChannel(Config.DoubleIncomeChanceConfig, 0);
        LevelStartCoins = CreateChannel(Config.LevelStartCoinsConfig, 0);
        StationGemsChance = CreateChannel(Config.StationGemsChanceConfig, 0);
        QuestRewardChance = CreateChannel(Config.QuestRewardChanceConfig, 0);
        AllStationsInstantChance = CreateChannel(Config.AllStationsInstantChanceConfig, 0);
        AllStationsIncomeMult = CreateChannel(Config.AllStationsIncomeMultConfig, 1);
        AllStationsUpgradeSaleMult = CreateChannel(Config.AllStationsUpgradeSaleMultConfig, 0);
        AllUpgradesSaleMult = CreateChannel(Config.AllUpgradesSaleMultConfig, 0);
    }

    /// <param name="neutral">For numbers of the economy without a config: the value that changes nothing.</param>
    private LevelProfitImpl CreateChannel(ItemProfitConfig? config, float neutral)
    {
        var profit = new LevelProfitImpl(config ?? new ItemProfitConfig { DefaultValue = neutral });
        _allProfits.Add(profit);
        if (profit.Config.ProfitType.HasFlag(ItemProfitType.Skin)) _skinProfits.Add(profit);
        if (profit.Config.ProfitType.HasFlag(ItemProfitType.SkinPopup)) _inventoryPopupProfits.Add(profit);
        return profit;
    }
}
