using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.Economy;

/// <summary>What a station costs and earns at the moment, with everything that multiplies it.</summary>
public sealed class StationWorth : IFollower
{
    private StationGrowth _growth = null!;
    private SpendSettingsBase _payer = null!;
    private int _level;
    private bool _hasNewMoney;

    /// <summary>How many times as much one piece brings as the levels alone say, by grades and upgrades.</summary>
    public ChangeableValue<float> IncomeMultiplier { get; } = new(1);

    /// <summary>What one piece brings by the station alone.</summary>
    public ChangeableValue<double> Reward { get; } = new();

    /// <summary>What a guest pays for one piece.</summary>
    public ChangeableValue<double> ResultReward { get; } = new();

    /// <summary>What a guest pays for one piece after the player's next press, which may begin a new grade.</summary>
    public ChangeableValue<double> NextResultReward { get; } = new();

    /// <summary>The level to which the next press leads.</summary>
    public int NextLevel { get; private set; }

    /// <summary>What the next press costs.</summary>
    public ChangeableValue<double> Price { get; } = new();

    /// <summary>What the next press costs without any discount.</summary>
    public ChangeableValue<double> SourcePrice { get; } = new();

    /// <summary>Whether a boost makes all stations earn more.</summary>
    public ChangeableValue<bool> HasIncomeBonusActive { get; } = new();

    /// <summary>What multiplies the income of all stations.</summary>
    public LevelProfitImpl ProfitIncomeMultiplier { get; private set; } = null!;

    /// <summary>The discount on the levels of all stations.</summary>
    public LevelProfitImpl ProfitPriceSale { get; private set; } = null!;

    public void Initialize(StationGrowth growth, SpendSettingsBase payer)
    {
        _payer = payer;
        var profits = ProfitService.Instance;
        (_growth, ProfitIncomeMultiplier, ProfitPriceSale) =
            (growth, profits.AllStationsIncomeMult, profits.AllStationsUpgradeSaleMult);
        this.Hear(IncomeMultiplier, Refresh);
        this.Hear(profits.IncomeMultiplier, Refresh);
        this.Hear(ProfitIncomeMultiplier.OnVoidRefreshed, Refresh);
        this.Hear(ProfitPriceSale.OnVoidRefreshed, Refresh);
        this.Hear(payer.Implementation, () => _hasNewMoney = true);
    }

    /// <summary>What it costs to raise the station from one level to another, with the discount.</summary>
    public double FindPrice(int level, int next)
    {
        var price = _growth.StepPriceFor(level, next);
        return price - price * ProfitPriceSale.Value01;
    }

    public double RewardFor(int level) => _growth.RewardFor(level) * IncomeMultiplier.Value;

    /// <summary>What a guest pays for one piece when the station has risen to a level, with the grades on the way.</summary>
    public double ResultRewardFor(int level) => _growth.GradesOnTheWay(_growth.GradeFor(_level), _growth.GradeFor(level))
        .Aggregate(RewardFor(level), static (income, grade) => income * grade.Profit)
        * ProfitService.Instance.IncomeMultiplier.Value * ProfitIncomeMultiplier.Value;

    /// <summary>
    /// Lets the next press buy as many levels as the player's money allows. Call it between frames: whoever has just paid gets
    /// what was promised.
    /// </summary>
    public void RefreshStep()
    {
        if (!_hasNewMoney) return;
        _hasNewMoney = false;
        if (FindNextLevel() != NextLevel) Refresh();
    }

    /// <param name="reached">The grades of the station that are new.</param>
    public void GoTo(int level, IEnumerable<StationGrade> reached, WholeChange change)
    {
        _level = level;
        change.Set(IncomeMultiplier, reached.Aggregate(IncomeMultiplier.Value, static (income, grade) => income * grade.Profit));
        Refresh(change);
    }

    private int FindNextLevel() => _growth.NextLevel(_level, _payer.Implementation, ProfitPriceSale.Value01);

    private void Refresh()
    {
        var change = new WholeChange();
        Refresh(change);
        change.Finish();
    }

    private void Refresh(WholeChange change)
    {
        var bonuses = ProfitService.Instance.IncomeMultiplier.Value * ProfitIncomeMultiplier.Value;
        NextLevel = FindNextLevel();
        change.Set(Reward, RewardFor(_level));
        change.Set(ResultReward, Reward.Value * bonuses);
        change.Set(NextResultReward, ResultRewardFor(NextLevel));
        change.Set(HasIncomeBonusActive, ProfitIncomeMultiplier.AdditionalValue > 0);
        change.Set(SourcePrice, _growth.StepPriceFor(_level, NextLevel));
        change.Set(Price, FindPrice(_level, NextLevel));
    }
}
