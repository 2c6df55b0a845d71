using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Economy;

// The channels. What they divide or multiply starts from 1, chances and discounts from 0.
public sealed partial class ProfitService
{
    private readonly List<LevelProfitImpl> _allProfits = [];
    private readonly List<LevelProfitImpl> _skinProfits = [];
    private readonly List<LevelProfitImpl> _inventoryPopupProfits = [];

    public IReadOnlyList<LevelProfitImpl> AllProfits => _allProfits;

    /// <summary>Those that the player's clothes write.</summary>
    public IReadOnlyList<LevelProfitImpl> SkinProfits => _skinProfits;

    public IReadOnlyList<LevelProfitImpl> InventoryPopupProfits => _inventoryPopupProfits;

    /// <summary>Of guests.</summary>
    public LevelProfitImpl CustomerSpeed { get; private set; } = null!;

    /// <summary>Divides the time that cooks need.</summary>
    public LevelProfitImpl ProduceSpeed { get; private set; } = null!;

    /// <summary>The same for the player's own figure, as are all others with this ending.</summary>
    public LevelProfitImpl ProduceSpeed_Main { get; private set; } = null!;

    public LevelProfitImpl WorkerInstantChance_Main { get; private set; } = null!;

    /// <summary>Something is made in no time.</summary>
    public LevelProfitImpl WorkerInstantChance { get; private set; } = null!;

    /// <summary>Something brings much more than usual.</summary>
    public LevelProfitImpl MakePerfectItem { get; private set; } = null!;

    public LevelProfitImpl MakePerfectItem_Main { get; private set; } = null!;

    /// <summary>Of all who work here.</summary>
    public LevelProfitImpl WorkerAllSpeed { get; private set; } = null!;

    /// <summary>Of all who work here, except the player's own figure.</summary>
    public LevelProfitImpl WorkerSpeed { get; private set; } = null!;

    public LevelProfitImpl WorkerSpeedMain { get; private set; } = null!;

    /// <summary>Somebody hurries for a moment.</summary>
    public LevelProfitImpl BurstSpeedAllWorkersChance { get; private set; } = null!;

    /// <summary>An order is written down in no time.</summary>
    public LevelProfitImpl ServeInstantAllChance { get; private set; } = null!;

    /// <summary>Added to the luck of all cooks.</summary>
    public LevelProfitImpl CookInstantAllChance { get; private set; } = null!;

    /// <summary>Multiplies what the boost on the main screen brings.</summary>
    public LevelProfitImpl AdBoosterRewardMult { get; private set; } = null!;

    /// <summary>Makes everything longer that is given for a time.</summary>
    public LevelProfitImpl DurationRewardsMult { get; private set; } = null!;

    public LevelProfitImpl TipsChance { get; private set; } = null!;

    public LevelProfitImpl TipsValue { get; private set; } = null!;

    public LevelProfitImpl TipsDoubleChance { get; private set; } = null!;

    /// <summary>Multiplies what is earned while the game is closed.</summary>
    public LevelProfitImpl OfflineIncome { get; private set; } = null!;

    /// <summary>Multiplies the longest absence that counts.</summary>
    public LevelProfitImpl OfflineDurationMult { get; private set; } = null!;

    public LevelProfitImpl InvestorIncome { get; private set; } = null!;

    public LevelProfitImpl InvestorExtraGemsChance { get; private set; } = null!;

    public LevelProfitImpl InvestorGemsAndCashChance { get; private set; } = null!;

    public LevelProfitImpl InvestorDoubleRewardChance { get; private set; } = null!;

    /// <summary>Multiplies all income, by what the player wears and owns.</summary>
    public LevelProfitImpl IncomeProfit { get; private set; } = null!;

    /// <summary>Multiplies all income while boosts run.</summary>
    public LevelProfitImpl IncomeBooster { get; private set; } = null!;

    /// <summary>A guest pays an item twice.</summary>
    public LevelProfitImpl DoubleIncomeChance { get; private set; } = null!;

    /// <summary>A new level begins with money.</summary>
    public LevelProfitImpl LevelStartCoins { get; private set; } = null!;

    /// <summary>A station's grade brings more gems.</summary>
    public LevelProfitImpl StationGemsChance { get; private set; } = null!;

    /// <summary>A quest brings more.</summary>
    public LevelProfitImpl QuestRewardChance { get; private set; } = null!;

    /// <summary>Everything that is being made is done at once.</summary>
    public LevelProfitImpl AllStationsInstantChance { get; private set; } = null!;

    /// <summary>Multiplies what stations earn.</summary>
    public LevelProfitImpl AllStationsIncomeMult { get; private set; } = null!;

    /// <summary>The share that stations are cheaper.</summary>
    public LevelProfitImpl AllStationsUpgradeSaleMult { get; private set; } = null!;

    /// <summary>The share that upgrades are cheaper.</summary>
    public LevelProfitImpl AllUpgradesSaleMult { get; private set; } = null!;

    public bool GetLevelProfitImpl(ItemProfitConfig? config, [NotNullWhen(true)] out LevelProfitImpl? profit) =>
        (profit = _allProfits.Find(p => p.Config == config)) is not null;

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

    /// <param name="neutral">Lets a channel that nobody has written a config for change nothing.</param>
    private LevelProfitImpl CreateChannel(ItemProfitConfig? config, float neutral)
    {
        var profit = new LevelProfitImpl(config ?? new ItemProfitConfig { DefaultValue = neutral });
        _allProfits.Add(profit);
        if (profit.Config.ProfitType.HasFlag(ItemProfitType.Skin)) _skinProfits.Add(profit);
        if (profit.Config.ProfitType.HasFlag(ItemProfitType.SkinPopup)) _inventoryPopupProfits.Add(profit);
        return profit;
    }
}
