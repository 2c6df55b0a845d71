using System.Reflection;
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
    [Authored(Least = 1)] public float ProduceSpeedMultiplier { get; private set; } = 2;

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

    // The numbers that bonuses change. One that no file names is neutral: 1 where it multiplies or divides, else 0.

    [Authored] public ItemProfitConfig CustomerSpeedConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig EmployeeCookConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig EmployeeCookMainConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig EmployeeSpeedConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig AllEmployeeSpeedConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig EmployeeMainSpeedConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig PerfectDishConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig PerfectDishMainConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig EmployeeInstantConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig EmployeeInstantMainConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig WorkerSpeedBurstChanceConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig ServeInstantAllChanceConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig CookInstantAllConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig AdBoosterRewardMultConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig DurationRewardsMultConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig TipsChanceConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig TipsValueConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig TipsDoubleChanceConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig OfflineIncomeConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig OfflineDurationMultConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig InvestorIncomeConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig InvestorExtraGemsChanceConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig InvestorGemsAndCashChanceConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig InvestorDoubleRewardChanceConfig { get; private set; } = new() { DefaultValue = 0 };

    /// <summary>What the investor offers.</summary>
    [Authored] public InvestorConfig InvestorConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig IncomeConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig BoostValueConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig DoubleIncomeChanceConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig LevelStartCoinsConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig StationGemsChanceConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig QuestRewardChanceConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig AllStationsInstantChanceConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig AllStationsIncomeMultConfig { get; private set; } = new();

    [Authored] public ItemProfitConfig AllStationsUpgradeSaleMultConfig { get; private set; } = new() { DefaultValue = 0 };

    [Authored] public ItemProfitConfig AllUpgradesSaleMultConfig { get; private set; } = new() { DefaultValue = 0 };

    /// <summary>How much more the investor brings on a young level.</summary>
    [Authored(Needed = true)] public MinMaxDouble StartMultValue { get; private set; } = new(1, 1);

    /// <summary>The sum of station levels from which on the investor is no more generous than usual.</summary>
    [Authored(Needed = true)] public int StartMultMaxStationsLevel { get; private set; }

    /// <summary>All numbers that bonuses can change.</summary>
    public IEnumerable<ItemProfitConfig> Numbers => Fields.Select(Read);

    private static IEnumerable<PropertyInfo> Fields =>
        typeof(ProfitsContainer).GetProperties().Where(static property => property.PropertyType == typeof(ItemProfitConfig));

    public IEnumerable<string> FindMistakes()
    {
        var neutral = new ProfitsContainer();
        foreach (var field in Fields)
            if (neutral.Read(field).DefaultValue > 0 && Read(field) is { DefaultValue: <= 0 } factor)
                yield return $"{factor.AssetPath} multiplies or divides: it needs a \"defaultValue\" above 0, such as 1.";
        foreach (var (number, count) in Numbers.CountBy(static number => number))
            if (count > 1) yield return $"{number.AssetPath} stands for {count} numbers: bonuses would only change the first.";
    }

    private ItemProfitConfig Read(PropertyInfo field) => (ItemProfitConfig)field.GetValue(this)!;
}

/// <summary>How tips change as the level grows.</summary>
public sealed class TipsConfig : ConfigAsset
{
    /// <summary>What a tip is divided by, for each number of built stations.</summary>
    [Authored] public Curve CoefficientCurve { get; private set; } = new(new CurveKey(0, 1));
}
