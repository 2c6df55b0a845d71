using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>What a station costs and earns at the moment, with everything that multiplies it.</summary>
internal sealed class StationWorth : IFollower
{
    private StationGrowth _growth = null!;
    private int _level;

    /// <summary>How many times as much as its levels alone say one piece brings, by grades and upgrades.</summary>
    public ChangeableValue<float> IncomeMultiplier { get; } = new(1);

    /// <summary>What one piece brings by the station alone.</summary>
    public ChangeableValue<double> Reward { get; } = new();

    /// <summary>What a guest pays for one piece.</summary>
    public ChangeableValue<double> ResultReward { get; } = new();

    /// <summary>The same after the next press, which may begin a new grade.</summary>
    public ChangeableValue<double> NextResultReward { get; } = new();

    /// <summary>What the next press costs.</summary>
    public ChangeableValue<double> Price { get; } = new();

    /// <summary>The same without any discount.</summary>
    public ChangeableValue<double> SourcePrice { get; } = new();

    /// <summary>Something makes all stations earn more.</summary>
    public ChangeableValue<bool> HasIncomeBonusActive { get; } = new();

    /// <summary>What multiplies the income of all stations.</summary>
    public LevelProfitImpl ProfitIncomeMultiplier { get; private set; } = null!;

    /// <summary>The discount on the levels of all stations.</summary>
    public LevelProfitImpl ProfitPriceSale { get; private set; } = null!;

    public void Initialize(StationGrowth growth)
    {
        var profits = ProfitService.Instance;
        (_growth, ProfitIncomeMultiplier, ProfitPriceSale) =
            (growth, profits.AllStationsIncomeMult, profits.AllStationsUpgradeSaleMult);
        this.Hear(IncomeMultiplier, Refresh);
        this.Hear(profits.IncomeMultiplier, Refresh);
        this.Hear(ProfitIncomeMultiplier.OnVoidRefreshed, Refresh);
        this.Hear(ProfitPriceSale.OnVoidRefreshed, Refresh);
    }

    public double RewardFor(int level) => _growth.RewardFor(level) * IncomeMultiplier.Value;

    /// <param name="reached">The grades that are new.</param>
    public void GoTo(int level, IEnumerable<StationGrade> reached, WholeChange change)
    {
        _level = level;
        change.Set(IncomeMultiplier, reached.Aggregate(IncomeMultiplier.Value, static (income, grade) => income * grade.Profit));
        Refresh(change);
    }

    private void Refresh()
    {
        var change = new WholeChange();
        Refresh(change);
        change.Finish();
    }

    private void Refresh(WholeChange change)
    {
        var bonuses = ProfitService.Instance.IncomeMultiplier.Value * ProfitIncomeMultiplier.Value;
        var nextLevel = _growth.NextLevel(_level);
        var next = _growth.GradeFor(nextLevel);
        change.Set(Reward, RewardFor(_level));
        change.Set(ResultReward, Reward.Value * bonuses);
        change.Set(NextResultReward, RewardFor(nextLevel) * (next == _growth.GradeFor(_level) ? 1 : next.Profit) * bonuses);
        change.Set(HasIncomeBonusActive, ProfitIncomeMultiplier.AdditionalValue > 0);
        change.Set(SourcePrice, _growth.StepPriceFor(_level));
        change.Set(Price, SourcePrice.Value - SourcePrice.Value * ProfitPriceSale.Value01);
    }
}
