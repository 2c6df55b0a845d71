using Farmstead.Cafe;
using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>
/// What the whole economy shares: fixed factors, such as that of a perfect dish, and numbers that bonuses change, such as the
/// speed of staff.
/// </summary>
public sealed class ProfitsContainer : ConfigAsset, ISelfChecking
{
    /// <summary>How many times the usual price a perfect dish brings.</summary>
    [Authored(Needed = true)] public double PerfectDishMultiplier { get; private set; } = 6;

    /// <summary>How many times as fast stations work during the boost of their speed.</summary>
    [Authored(Needed = true)] public float ProduceSpeedMultiplier { get; private set; } = 2;

    /// <summary>Seconds that instant cooking takes.</summary>
    [Authored(Needed = true)] public float InstantCookDuration { get; private set; } = 0.35f;

    /// <summary>Seconds that instant serving takes.</summary>
    [Authored(Needed = true)] public float InstantServeDuration { get; private set; } = 0.35f;

    /// <summary>Seconds to write down an order.</summary>
    [Authored(Needed = true)] public float DefaultServeDuration { get; private set; } = 1;

    /// <summary>How much is added to the speed of the staff while the player's boost runs.</summary>
    [Authored] public float BoostEmployeeSpeed { get; private set; } = 1;

    /// <summary>The factor of a goal's reward that the player was lucky with.</summary>
    [Authored(Needed = true)] public double QuestRewardMultiplier { get; private set; } = 3;

    /// <summary>The factor of the gems for a station's star that the player was lucky with.</summary>
    [Authored(Needed = true)] public double StationGetRewardMultiplier { get; private set; } = 3;

    /// <summary>The factor of what a guest pays for an item that the player was lucky with.</summary>
    [Authored(Needed = true)] public double OrderCompleteMultiplier { get; private set; } = 2;

    /// <summary>The factor of a tip that the player was lucky with.</summary>
    [Authored(Needed = true)] public double TipsProfitMultiplier { get; private set; } = 2;

    [Authored] public BoosterManagerConfig BoostManagerConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig? CustomerSpeedConfig { get; private set; }

    [Authored] public ItemProfitConfig? EmployeeCookConfig { get; private set; }

    [Authored] public ItemProfitConfig? EmployeeCookMainConfig { get; private set; }

    [Authored] public ItemProfitConfig? EmployeeSpeedConfig { get; private set; }

    [Authored] public ItemProfitConfig? AllEmployeeSpeedConfig { get; private set; }

    [Authored] public ItemProfitConfig? EmployeeMainSpeedConfig { get; private set; }

    [Authored] public ItemProfitConfig? PerfectDishConfig { get; private set; }

    [Authored] public ItemProfitConfig? PerfectDishMainConfig { get; private set; }

    [Authored] public ItemProfitConfig? EmployeeInstantConfig { get; private set; }

    [Authored] public ItemProfitConfig? EmployeeInstantMainConfig { get; private set; }

    [Authored] public ItemProfitConfig? WorkerSpeedBurstChanceConfig { get; private set; }

    [Authored] public ItemProfitConfig? ServeInstantAllChanceConfig { get; private set; }

    [Authored] public ItemProfitConfig? CookInstantAllConfig { get; private set; }

    [Authored] public ItemProfitConfig? AdBoosterRewardMultConfig { get; private set; }

    [Authored] public ItemProfitConfig? DurationRewardsMultConfig { get; private set; }

    [Authored] public ItemProfitConfig? TipsChanceConfig { get; private set; }

    [Authored] public ItemProfitConfig? TipsValueConfig { get; private set; }

    [Authored] public ItemProfitConfig? TipsDoubleChanceConfig { get; private set; }

    [Authored] public ItemProfitConfig? OfflineIncomeConfig { get; private set; }

    [Authored] public ItemProfitConfig? OfflineDurationMultConfig { get; private set; }

    [Authored] public ItemProfitConfig? InvestorIncomeConfig { get; private set; }

    [Authored] public ItemProfitConfig? InvestorExtraGemsChanceConfig { get; private set; }

    [Authored] public ItemProfitConfig? InvestorGemsAndCashChanceConfig { get; private set; }

    [Authored] public ItemProfitConfig? InvestorDoubleRewardChanceConfig { get; private set; }

    /// <summary>What the investor offers.</summary>
    [Authored] public InvestorConfig InvestorConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig? IncomeConfig { get; private set; }

    [Authored] public ItemProfitConfig? BoostValueConfig { get; private set; }

    [Authored] public ItemProfitConfig? DoubleIncomeChanceConfig { get; private set; }

    [Authored] public ItemProfitConfig? LevelStartCoinsConfig { get; private set; }

    [Authored] public ItemProfitConfig? StationGemsChanceConfig { get; private set; }

    [Authored] public ItemProfitConfig? QuestRewardChanceConfig { get; private set; }

    [Authored] public ItemProfitConfig? AllStationsInstantChanceConfig { get; private set; }

    [Authored] public ItemProfitConfig? AllStationsIncomeMultConfig { get; private set; }

    [Authored] public ItemProfitConfig? AllStationsUpgradeSaleMultConfig { get; private set; }

    [Authored] public ItemProfitConfig? AllUpgradesSaleMultConfig { get; private set; }

    /// <summary>How much more the investor brings on a young level.</summary>
    [Authored(Needed = true)] public MinMaxDouble StartMultValue { get; private set; } = new(1, 1);

    /// <summary>The sum of station levels from which on the investor is no more generous than usual.</summary>
    [Authored(Needed = true)] public int StartMultMaxStationsLevel { get; private set; }

    /// <summary>All numbers that bonuses can change.</summary>
    public IEnumerable<ItemProfitConfig> Numbers => Factors.Concat([
        PerfectDishConfig, PerfectDishMainConfig, EmployeeInstantConfig, EmployeeInstantMainConfig, WorkerSpeedBurstChanceConfig,
        ServeInstantAllChanceConfig, CookInstantAllConfig, TipsChanceConfig, TipsDoubleChanceConfig, InvestorExtraGemsChanceConfig,
        InvestorGemsAndCashChanceConfig, InvestorDoubleRewardChanceConfig, BoostValueConfig, DoubleIncomeChanceConfig,
        LevelStartCoinsConfig, StationGemsChanceConfig, QuestRewardChanceConfig, AllStationsInstantChanceConfig,
        AllStationsUpgradeSaleMultConfig, AllUpgradesSaleMultConfig]).OfType<ItemProfitConfig>();

    /// <summary>The numbers that something is multiplied with, or divided by.</summary>
    private IEnumerable<ItemProfitConfig?> Factors => [
        CustomerSpeedConfig, EmployeeCookConfig, EmployeeCookMainConfig, EmployeeSpeedConfig, AllEmployeeSpeedConfig,
        EmployeeMainSpeedConfig, AdBoosterRewardMultConfig, DurationRewardsMultConfig, TipsValueConfig, OfflineIncomeConfig,
        OfflineDurationMultConfig, InvestorIncomeConfig, IncomeConfig, AllStationsIncomeMultConfig];

    public IEnumerable<string> FindMistakes()
    {
        foreach (var factor in Factors)
            if (factor is { DefaultValue: <= 0 })
                yield return $"{factor.AssetPath} multiplies or divides: it needs a \"defaultValue\" above 0, such as 1.";
        foreach (var (number, count) in Numbers.CountBy(static number => number))
            if (count > 1) yield return $"{number.AssetPath} stands for {count} numbers: bonuses would only change the first.";
    }
}

/// <summary>How tips change as the level grows.</summary>
public sealed class TipsConfig : ConfigAsset
{
    /// <summary>What a tip is divided by, for each number of built stations.</summary>
    [Authored] public Curve CoefficientCurve { get; private set; } = new(new CurveKey(0, 1));
}
