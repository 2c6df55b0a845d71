using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Rewards;

/// <summary>
/// Keeps a reward in the level's currency worth something: what is written for it is how many times an income it brings.
/// A list has one such reward at most; further ones stay as they are.
/// </summary>
public abstract class LevelRewardListExtBase : CommonRewardsListExt
{
    /// <summary>The largest share of the way to the next level that a gift may bring: that way is earned.</summary>
    private const double MaxShareOfRoad = 0.5;

    /// <summary>
    /// Where the farm earns the price of the way to the next level within so many minutes, a gift may bring more than a share
    /// of it.
    /// </summary>
    private const double ShortRoadMinutes = 3;

    /// <summary>The most minutes of the farm's income that a gift may bring: windows give less than guests pay.</summary>
    private const double MaxMinutes = 5;

    private CommonRewardListEntity? _currencyReward;
    private double _minValue;
    private bool _isHeld;

    protected abstract ChangeableValue<double> Income { get; }

    protected virtual double CurrentValue => Income.Value;

    /// <summary>Sets the least income for the rewards that go by the income: a smaller one counts as this.</summary>
    public void SetupMinReward(double minValue)
    {
        _minValue = minValue;
        RefreshMainReward();
    }

    public void RefreshMainReward()
    {
        if (_currencyReward is not { } reward) return;
        var factor = Math.Max(CurrentValue, _minValue);
        if (Level.Current?.GoNextLocationPrice.Value is > 0 and var road)
        {
            var minute = ProfitService.Instance.EarnedIncome.Value;
            var most = minute * ShortRoadMinutes < road ? road * MaxShareOfRoad : double.MaxValue;
            if (minute > 0) most = Math.Min(most, minute * MaxMinutes);
            factor = Math.Min(factor, most / reward.SourceReward.Value);
        }
        reward.SetFactor(Math.Round(factor));
    }

    /// <summary>Keeps the reward's amount as it is until whoever reads it has gone: what is read is what is given.</summary>
    public void HoldFor(IFollower reader)
    {
        _isHeld = true;
        reader.AtEnd(() =>
        {
            _isHeld = false;
            if (IsInitialize) RefreshMainReward();
        });
    }

    public override void AddReward(CommonRewardListEntity entity)
    {
        if (entity.SourceReward.Reward is not LevelCurrencyReward) return;
        // Emptying a whole list of rewards has no event: the remembered reward may be gone.
        if (_currencyReward is null || !List.Entities.Contains(_currencyReward)) _currencyReward = entity;
        if (IsInitialize) RefreshMainReward();
    }

    public override void RemoveReward(CommonRewardListEntity entity)
    {
        if (entity == _currencyReward) _currencyReward = null;
    }

    protected override void InitializeImpl()
    {
        this.Follow(Income, () =>
        {
            if (!_isHeld) RefreshMainReward();
        });
    }
}

/// <summary>The amount grows with the level's income.</summary>
public sealed class LevelRewardListExt : LevelRewardListExtBase
{
    protected override ChangeableValue<double> Income => ProfitService.Instance.GiftIncome;
}

/// <summary>The amount follows what all cooks of the level bring in together.</summary>
public sealed class ComplexLevelRewardListExt : LevelRewardListExtBase
{
    protected override ChangeableValue<double> Income => ProfitService.Instance.ComplexIncome;
}

/// <summary>The amount goes by the investor's least offer.</summary>
public sealed class InvestorBasicRewardListExt : LevelRewardListExtBase
{
    protected override ChangeableValue<double> Income => ProfitService.Instance.InvestorBasicValue;

    protected override double CurrentValue => base.CurrentValue * ProfitService.Instance.StartupMult;
}
