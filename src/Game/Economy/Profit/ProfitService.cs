using System.Globalization;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Services;
using Farmstead.Skins;

namespace Farmstead.Economy;

/// <summary>
/// Where the economy meets: whatever raises a speed, a chance or an income writes it into a channel here, and whoever works,
/// pays or earns reads it.
/// </summary>
public sealed partial class ProfitService : Singleton<ProfitService>, IAnalyticsGlobalExt, IHandler
{
    public const string AnalyticsFormat = "F2";
    public const string AllWorkersKey = "all";
    public const string CookAllInstantKey = "cook_instant";

    private LocalSkinsHandler _skins = null!;

    public ProfitsContainer Config { get; private set; } = null!;

    public TipsConfig TipsConfig { get; private set; } = null!;

    public IncomeBoosterController IncomeBoosterController { get; private set; } = null!;

    /// <summary>What the level earns; its stations keep it up to date.</summary>
    public ChangeableValue<double> CurrentIncome { get; } = new();

    /// <summary>The same by a rule that rewards growth more evenly.</summary>
    public ChangeableValue<double> ComplexIncome { get; } = new();

    /// <summary>The levels of all stations together.</summary>
    public ChangeableValue<int> CurrentStationsLevel { get; } = new();

    /// <summary>How many times as much as they say stations earn.</summary>
    public ChangeableValue<double> IncomeMultiplier { get; } = new();

    /// <summary>What the investor's offers are measured by.</summary>
    public ChangeableValue<double> InvestorBasicValue { get; } = new();

    public override void Initialize()
    {
        base.Initialize();
        Config = GameConfigsProvider.Instance.GetConfig<ProfitsContainer>() ?? new ProfitsContainer();
        TipsConfig = GameConfigsProvider.Instance.GetConfig<TipsConfig>() ?? new TipsConfig();
        CreateChannels();

        IncomeBoosterController = new IncomeBoosterController(IncomeBooster, Config.BoostManagerConfig, this);
        IncomeBoosterController.IsActiveAd.OnValueChangedEvent += RefreshBoostSpeed;
        RefreshBoostSpeed(IncomeBoosterController.IsActiveAd.Value);
        FollowSkins();

        IncomeProfit.OnVoidRefreshed += RefreshIncomeMultiplier;
        IncomeBooster.OnVoidRefreshed += RefreshIncomeMultiplier;
        RefreshIncomeMultiplier();
        CookInstantAllChance.OnVoidRefreshed += RefreshCookInstantAll;
        RefreshCookInstantAll();
        ComplexIncome.OnValueChangedEvent += _ => RefreshInvestorValue();
        RefreshInvestorValue();

        AnalyticsManager.Instance.RegisterGlobalExt(this);
        foreach (var profit in _allProfits) profit.Initialize();
    }

    public void FillGlobalParameters(Dictionary<string, object> source)
    {
        source["income_profit"] = IncomeProfit.Value.ToString(AnalyticsFormat, CultureInfo.InvariantCulture);
        source["full_income_profit"] = IncomeMultiplier.Value.ToString(AnalyticsFormat, CultureInfo.InvariantCulture);
    }

    protected override void DestroyImpl()
    {
        base.DestroyImpl();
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

    private void RefreshIncomeMultiplier() => IncomeMultiplier.Value = Math.Max(1, IncomeBooster.Value) * IncomeProfit.Value;

    private void RefreshCookInstantAll()
    {
        WorkerInstantChance.WriteValue(AllWorkersKey, CookAllInstantKey, CookInstantAllChance.Value);
        WorkerInstantChance_Main.WriteValue(AllWorkersKey, CookAllInstantKey, CookInstantAllChance.Value);
    }

    private void RefreshInvestorValue() => InvestorBasicValue.Value = ComplexIncome.Value * Config.InvestorConfig.ComplexCoefficient;
}
