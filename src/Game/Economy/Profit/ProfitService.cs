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
/// <param name="channels">Takes up the channels in the order in which they stand here.</param>
public sealed class ProfitService(ProfitsContainer config, List<LevelProfitImpl> channels)
    : Singleton<ProfitService>, IAnalyticsGlobalExt, IHandler
{
    public const string AnalyticsFormat = "F2";
    public const string AllWorkersKey = "all";
    public const string CookAllInstantKey = "cook_instant";

    /// <summary>The number of pieces in a gift with which the player gets at least what the level earns in a minute.</summary>
    private const double PiecesInMinute = 12.7;

    /// <summary>For the coins in gifts, so many sold pieces count as no more than what the level earns in a minute.</summary>
    private const double FewPiecesInMinute = 6;

    /// <summary>The investor offers at least what the level earns in so many minutes.</summary>
    private const double LeastInvestorMinutes = 0.5;

    private LocalSkinsHandler _skins = null!;

    public ProfitService() : this(GameConfigsProvider.Instance.GetConfig<ProfitsContainer>() ?? new ProfitsContainer(), []) { }

    public ProfitsContainer Config { get; } = config;

    public TipsConfig TipsConfig { get; } = GameConfigsProvider.Instance.GetConfig<TipsConfig>() ?? new TipsConfig();

    public IncomeBoosterController IncomeBoosterController { get; private set; } = null!;

    /// <summary>What the level earns; its stations keep it up to date.</summary>
    public ChangeableValue<double> CurrentIncome { get; } = new();

    /// <summary>The level's income by a rule that rewards growth more evenly.</summary>
    public ChangeableValue<double> ComplexIncome { get; } = new();

    /// <summary>What the level earns by itself in a minute, without boosts.</summary>
    public ChangeableValue<double> EarnedIncome { get; } = new();

    /// <summary>Called with the coins that a guest has just paid for an order.</summary>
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

    public IReadOnlyList<LevelProfitImpl> AllProfits { get; } = channels;

    /// <summary>The channels to which the player's clothes add their bonuses.</summary>
    public IEnumerable<LevelProfitImpl> SkinProfits => AllProfits.Where(IsOf(ItemProfitType.Skin));

    public IEnumerable<LevelProfitImpl> InventoryPopupProfits => AllProfits.Where(IsOf(ItemProfitType.SkinPopup));

    /// <summary>How fast guests walk.</summary>
    public LevelProfitImpl CustomerSpeed { get; } = Open(channels, config.CustomerSpeedConfig);

    /// <summary>What the time that cooks need is divided by.</summary>
    public LevelProfitImpl ProduceSpeed { get; } = Open(channels, config.EmployeeCookConfig);

    /// <summary>
    /// How much faster the player's own figure works. All numbers whose names end like this one are about that figure.
    /// </summary>
    public LevelProfitImpl ProduceSpeed_Main { get; } = Open(channels, config.EmployeeCookMainConfig);

    public LevelProfitImpl WorkerInstantChance_Main { get; } = Open(channels, config.EmployeeInstantMainConfig);

    /// <summary>The chance that an item is made in no time.</summary>
    public LevelProfitImpl WorkerInstantChance { get; } = Open(channels, config.EmployeeInstantConfig);

    /// <summary>The chance that an item brings much more than usual.</summary>
    public LevelProfitImpl MakePerfectItem { get; } = Open(channels, config.PerfectDishConfig);

    public LevelProfitImpl MakePerfectItem_Main { get; } = Open(channels, config.PerfectDishMainConfig);

    /// <summary>The speed of all staff.</summary>
    public LevelProfitImpl WorkerAllSpeed { get; } = Open(channels, config.AllEmployeeSpeedConfig);

    /// <summary>The speed of all staff except the player's own figure.</summary>
    public LevelProfitImpl WorkerSpeed { get; } = Open(channels, config.EmployeeSpeedConfig);

    public LevelProfitImpl WorkerSpeedMain { get; } = Open(channels, config.EmployeeMainSpeedConfig);

    /// <summary>The chance that all staff hurry for a moment.</summary>
    public LevelProfitImpl BurstSpeedAllWorkersChance { get; } = Open(channels, config.WorkerSpeedBurstChanceConfig);

    /// <summary>The chance that an order is written down in no time.</summary>
    public LevelProfitImpl ServeInstantAllChance { get; } = Open(channels, config.ServeInstantAllChanceConfig);

    /// <summary>What is added to the chance of every cook to make an item in no time.</summary>
    public LevelProfitImpl CookInstantAllChance { get; } = Open(channels, config.CookInstantAllConfig);

    /// <summary>What multiplies the reward of the boost on the main screen.</summary>
    public LevelProfitImpl AdBoosterRewardMult { get; } = Open(channels, config.AdBoosterRewardMultConfig);

    /// <summary>How many times as long rewards last that are given for a time.</summary>
    public LevelProfitImpl DurationRewardsMult { get; } = Open(channels, config.DurationRewardsMultConfig);

    public LevelProfitImpl TipsChance { get; } = Open(channels, config.TipsChanceConfig);

    public LevelProfitImpl TipsValue { get; } = Open(channels, config.TipsValueConfig);

    public LevelProfitImpl TipsDoubleChance { get; } = Open(channels, config.TipsDoubleChanceConfig);

    /// <summary>What multiplies the earnings while the game is closed.</summary>
    public LevelProfitImpl OfflineIncome { get; } = Open(channels, config.OfflineIncomeConfig);

    /// <summary>What multiplies the longest absence that is paid for.</summary>
    public LevelProfitImpl OfflineDurationMult { get; } = Open(channels, config.OfflineDurationMultConfig);

    public LevelProfitImpl InvestorIncome { get; } = Open(channels, config.InvestorIncomeConfig);

    public LevelProfitImpl InvestorExtraGemsChance { get; } = Open(channels, config.InvestorExtraGemsChanceConfig);

    public LevelProfitImpl InvestorGemsAndCashChance { get; } = Open(channels, config.InvestorGemsAndCashChanceConfig);

    public LevelProfitImpl InvestorDoubleRewardChance { get; } = Open(channels, config.InvestorDoubleRewardChanceConfig);

    /// <summary>What multiplies all income, by what the player wears and owns.</summary>
    public LevelProfitImpl IncomeProfit { get; } = Open(channels, config.IncomeConfig);

    /// <summary>What multiplies all income while boosts run.</summary>
    public LevelProfitImpl IncomeBooster { get; } = Open(channels, config.BoostValueConfig);

    /// <summary>The chance that a guest pays an item twice.</summary>
    public LevelProfitImpl DoubleIncomeChance { get; } = Open(channels, config.DoubleIncomeChanceConfig);

    /// <summary>The chance that a new level begins with money.</summary>
    public LevelProfitImpl LevelStartCoins { get; } = Open(channels, config.LevelStartCoinsConfig);

    /// <summary>The chance that a station's grade brings more gems.</summary>
    public LevelProfitImpl StationGemsChance { get; } = Open(channels, config.StationGemsChanceConfig);

    /// <summary>The chance that a quest brings more.</summary>
    public LevelProfitImpl QuestRewardChance { get; } = Open(channels, config.QuestRewardChanceConfig);

    /// <summary>The chance that everything which is being cooked is done at once.</summary>
    public LevelProfitImpl AllStationsInstantChance { get; } = Open(channels, config.AllStationsInstantChanceConfig);

    /// <summary>What multiplies the earnings of all stations.</summary>
    public LevelProfitImpl AllStationsIncomeMult { get; } = Open(channels, config.AllStationsIncomeMultConfig);

    /// <summary>The share by which stations are cheaper.</summary>
    public LevelProfitImpl AllStationsUpgradeSaleMult { get; } = Open(channels, config.AllStationsUpgradeSaleMultConfig);

    /// <summary>The share by which upgrades are cheaper.</summary>
    public LevelProfitImpl AllUpgradesSaleMult { get; } = Open(channels, config.AllUpgradesSaleMultConfig);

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
        foreach (var profit in AllProfits) profit.Initialize();
    }

    public void FillGlobalParameters(Dictionary<string, object> source)
    {
        source[AnalyticsKeys.IncomeProfitKey] = IncomeProfit.Value.ToString(AnalyticsFormat, CultureInfo.InvariantCulture);
        source[AnalyticsKeys.FullIncomeProfitKey] = IncomeMultiplier.Value.ToString(AnalyticsFormat, CultureInfo.InvariantCulture);
    }

    public bool GetLevelProfitImpl(ItemProfitConfig? config, [NotNullWhen(true)] out LevelProfitImpl? profit) =>
        (profit = AllProfits.FirstOrDefault(p => p.Config == config)) is not null;

    protected override void DestroyImpl()
    {
        IncomeBoosterController.Dispose();
        foreach (var profit in AllProfits) profit.Dispose();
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
        foreach (var profit in SkinProfits) profit.Apply(slot);
    }

    private void ApplyKits()
    {
        var kits = _skins.KitsController.KitProfits;
        foreach (var profit in SkinProfits)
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

    private static Func<LevelProfitImpl, bool> IsOf(ItemProfitType type) => profit => profit.Config.ProfitType.HasFlag(type);

    private static LevelProfitImpl Open(List<LevelProfitImpl> channels, ItemProfitConfig config)
    {
        var channel = new LevelProfitImpl(config);
        channels.Add(channel);
        return channel;
    }
}
