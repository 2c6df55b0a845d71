using Farmstead.Core;

namespace Farmstead.Economy;

// What the station costs and what it earns. Amounts are whole numbers before multipliers come in.
public sealed partial class StationContainer
{
    /// <summary>What it costs to go on from a level, without any discount.</summary>
    public double GetPriceForLevel(int level) => _levelStationConfig.PriceOverrides.TryGetInfoByLevel(level, out var price)
        ? price
        : Math.Ceiling(PriceInfo.InitialCost * Math.Pow(_levelStationConfig.IncreaseStationPriceCoefficient, level));

    /// <summary>What one piece brings on a level by the formula alone.</summary>
    public double GetStartRewardForLevel(int level) =>
        Math.Ceiling(InitialIncome * Math.Pow(_levelStationConfig.IncreaseIncomeCoefficient, level));

    /// <summary>What one piece brings on a level, with the grades and upgrades that there are now.</summary>
    public double GetRewardForLevel(int level) =>
        (_levelStationConfig.IncomeOverrides.TryGetInfoByLevel(level, out var income) ? income : GetStartRewardForLevel(level))
        * IncomeMultiplier.Value;

    /// <summary>What one piece will bring on the next level, which may begin a new grade.</summary>
    public double FindNextResultReward()
    {
        var next = CurrentLevel.Value + 1;
        var grade = GradeForLevel(next);
        return AddBonuses(GetRewardForLevel(next) * (grade == CurrentGrade.Value ? 1 : grade.Profit));
    }

    /// <summary>The player builds the station for nothing.</summary>
    public void SetFreeBuild()
    {
        PriceInfo = PriceInfo with { BuildCost = 0 };
        RefreshIndicator();
    }

    /// <summary>Makes the station so many times as fast for a while, or takes that back.</summary>
    public void SwitchProduceSpeedProfitActivity(bool isActive, float value) =>
        Duration.Value = isActive ? Duration.Value / value : Duration.Value * value;

    /// <summary>The station's own numbers win over the level's tables.</summary>
    private void TakeBalance()
    {
        PriceInfo = _levelStationConfig.OverridePriceInfo;
        InitialIncome = _levelStationConfig.OverrideInitialIncome;
        if (Level.Exts.GetExt<LevelBalanceExt>()?.Config is not { } tables) return;
        var row = _overrideBalanceIndex == -1 ? StationIndex : _overrideBalanceIndex;
        if (PriceInfo.InitialCost <= 0 && tables.TryGetExt<StationPriceBalanceConfigExt>(out var prices))
        {
            var (build, initial) = prices.Prices.GetElementSafeByIndex(row, takeNearest: true);
            PriceInfo = new StationPriceInfo(build * Level.Setup.StationsBuildPriceCf, initial * Level.Setup.StationsPriceCf);
        }
        if (InitialIncome <= 0 && tables.TryGetExt<StationIncomeBalanceConfigExt>(out var incomes))
            InitialIncome = incomes.Incomes.GetElementSafeByIndex(row, takeNearest: true);
    }

    private void RefreshReward() => Reward.Value = GetRewardForLevel(CurrentLevel.Value);

    private void RefreshPrice()
    {
        SourcePrice.Value = GetPriceForLevel(CurrentLevel.Value);
        Price.Value = SourcePrice.Value - SourcePrice.Value * ProfitPriceSale.Value01;
    }

    private void RefreshResultReward() => ResultReward.Value = AddBonuses(Reward.Value);

    private double AddBonuses(double reward) =>
        reward * ProfitService.Instance.IncomeMultiplier.Value * ProfitIncomeMultiplier.Value;

    private void RefreshIncomeBonus() => HasIncomeBonusActive.Value = ProfitIncomeMultiplier.AdditionalValue > 0;

    private void RefreshProduceBonus(bool isActive) => HasProduceBonusActive.Value = isActive;

    /// <summary>Tells on the station whether its next step can be paid, and what it is.</summary>
    private void RefreshIndicator()
    {
        _sign.Write(CurrentLevel.Value, BuildPrice, IsMax.Value);
        _indicatorComponent?.IsNotification.Value =
            !IsMax.Value && _spendSettings.CanSpendValue(State == StationState.Foundation ? BuildPrice : Price.Value);
    }
}
