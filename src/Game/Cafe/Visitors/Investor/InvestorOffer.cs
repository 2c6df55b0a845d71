using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Rewards;

namespace Farmstead.Cafe;

/// <summary>What the investor offers. It grows with the income of the level while he waits, and never shrinks.</summary>
public sealed class InvestorOffer : IFollower
{
    public const string RewardKeyMain = "main";
    public const string RewardKeyProfit = "profit";
    public const string RewardKeySequence = "sequence";

    private readonly InvestorConfig _config;
    private readonly ChangeableValue<bool> _isWaiting;
    private readonly double _least;

    /// <summary>How generous the investor is to a young level. He makes up his mind once for each visit.</summary>
    private double _startupMult = 1;

    private double _extraGems;

    /// <param name="isWaiting">True from the investor's arrival until the player has decided.</param>
    /// <param name="least">
    /// The least amount that he offers, which is of use even to somebody whose stalls earn next to nothing yet.
    /// </param>
    public InvestorOffer(InvestorConfig config, ChangeableValue<bool> isWaiting, double least)
    {
        (_config, _isWaiting, _least) = (config, isWaiting, least);
        this.Hear(Profits.InvestorBasicValue, RefreshComplexIncome);
        this.Follow(Profits.InvestorIncome.OnVoidRefreshed, RefreshComplexIncome);
    }

    /// <summary>How much the main reward of the investor is worth.</summary>
    public ChangeableValue<double> ResultIncome { get; } = new();

    /// <summary>Everything that the player gets from the investor, each reward under its key.</summary>
    public Dictionary<string, CommonRewardEntity> SuccessRewards { get; } = [];

    /// <summary>The rewards of the investor's offer are multiplied.</summary>
    public bool HasXProfit { get; private set; }

    /// <summary>The investor's big reward comes with this offer.</summary>
    public bool IsLastSequence { get; private set; }

    public bool HasProfitAdditional => SuccessRewards.ContainsKey(RewardKeyProfit);

    public bool BringsGems => SuccessRewards.Values.Any(static reward => reward.Reward is PremiumCurrencyRewardSO);

    public bool HasExtraGems => _extraGems > 1;

    private static ProfitService Profits => ProfitService.Instance;

    /// <param name="takenCount">Offers that the player has taken since the last big reward.</param>
    public void Prepare(int takenCount)
    {
        Clear();
        _startupMult = Profits.StartupMult;
        if (Profits.InvestorGemsAndCashChance.ChanceCheck)
            SuccessRewards[RewardKeyProfit] = new CommonRewardEntity(_config.ProfitReward);
        IsLastSequence = takenCount + 1 >= _config.AdSequenceLength;
        if (IsLastSequence) SuccessRewards[RewardKeySequence] = LocalUtils.CreateLocalReward(_config.AdSequenceReward);
        if (Profits.InvestorExtraGemsChance.ChanceCheck)
        {
            _extraGems = _config.ExtraGemsParam.RandomValue;
            Multiply(_extraGems, static reward => reward.Reward is PremiumCurrencyRewardSO);
        }
        if (Profits.InvestorDoubleRewardChance.ChanceCheck)
        {
            HasXProfit = true;
            Multiply(_config.XProfitMult, static _ => true);
        }
        RefreshComplexIncome();
        SuccessRewards[RewardKeyMain] = new CommonRewardEntity(_config.Reward, ResultIncome.Value);
    }

    public void Clear()
    {
        SuccessRewards.Clear();
        (HasXProfit, IsLastSequence, _extraGems) = (false, false, -1);
    }

    private void Multiply(double factor, Predicate<CommonRewardEntity> isMeant)
    {
        foreach (var reward in SuccessRewards.Values)
            if (isMeant(reward)) reward.Value = Math.Round(reward.Value * factor);
    }

    private void RefreshComplexIncome()
    {
        var value = Math.Max(Profits.InvestorBasicValue.Value * _startupMult * Profits.InvestorIncome.Value, _least)
            * (HasXProfit ? _config.XProfitMult : 1);
        if (_isWaiting.Value)
        {
            value = Math.Max(value, ResultIncome.Value);
            if (SuccessRewards.TryGetValue(RewardKeyMain, out var main)) main.Value = value;
        }
        ResultIncome.Value = value;
    }
}
