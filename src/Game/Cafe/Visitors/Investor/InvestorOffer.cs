using Farmstead.Economy;
using Farmstead.Rewards;

namespace Farmstead.Cafe;

/// <summary>What the investor offers. He makes up his mind when he comes: nobody gets more by letting him wait.</summary>
/// <param name="least">
/// The least amount that he offers, which is of use even to somebody whose stalls earn next to nothing yet.
/// </param>
public sealed class InvestorOffer(InvestorConfig config, double least)
{
    public const string RewardKeyMain = "main";
    public const string RewardKeyProfit = "profit";
    public const string RewardKeySequence = "sequence";

    private double _extraGems;

    /// <summary>How much the main reward of the investor is worth.</summary>
    public double Income { get; private set; }

    /// <summary>How many times as much that is thanks to what the player had when he came.</summary>
    public double Bonus { get; private set; }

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
    /// <param name="leastNow">The least amount that is of use to the player at this moment.</param>
    public void Prepare(int takenCount, double leastNow = 0)
    {
        Clear();
        if (Profits.InvestorGemsAndCashChance.ChanceCheck)
            SuccessRewards[RewardKeyProfit] = new CommonRewardEntity(config.ProfitReward);
        IsLastSequence = takenCount + 1 >= config.AdSequenceLength;
        if (IsLastSequence) SuccessRewards[RewardKeySequence] = LocalUtils.CreateLocalReward(config.AdSequenceReward);
        if (Profits.InvestorExtraGemsChance.ChanceCheck)
        {
            _extraGems = config.ExtraGemsParam.RandomValue;
            Multiply(_extraGems, static reward => reward.Reward is PremiumCurrencyRewardSO);
        }
        if (Profits.InvestorDoubleRewardChance.ChanceCheck)
        {
            HasXProfit = true;
            Multiply(config.XProfitMult, static _ => true);
        }
        Bonus = Profits.InvestorIncome.Value;
        var usual = Profits.InvestorBasicValue.Value * Profits.StartupMult * Bonus;
        Income = Math.Max(usual, Math.Max(least, leastNow)) * (HasXProfit ? config.XProfitMult : 1);
        SuccessRewards[RewardKeyMain] = new CommonRewardEntity(config.Reward, Income);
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
}
