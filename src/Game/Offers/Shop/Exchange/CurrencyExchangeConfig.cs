using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Offers;

/// <summary>How many coins the shop gives in exchange for their price.</summary>
public sealed class CurrencyExchangeConfig : ConfigAsset, ISelfChecking
{
    /// <summary>How much income the shop sells: the first entry whose conditions hold counts, else the last.</summary>
    [Authored(Needed = true)] private List<MultiplierInfo> _multiplierInfos = [];

    /// <summary>The kind of money that the player gets for the exchange.</summary>
    [Authored] public RewardSO RewardInfo { get; private set; } = null!;

    /// <summary>The price of one exchange of money for coins.</summary>
    [Authored] public CommonSpendInfo SpendInfo { get; private set; } = new();

    public MultiplierInfo ResultMultiplierInfo =>
        _multiplierInfos.Find(static info => CommonConditionsUtils.IsConditionsSuccess(info.Condition)) ?? _multiplierInfos[^1];

    public IEnumerable<string> FindMistakes()
    {
        if (_multiplierInfos.Count == 0)
            yield return "An exchange needs \"multiplierInfos\": nobody could say how much the player gets.";
        foreach (var mistake in SpendMultiStateInfo.FindMissingPrice(new SpendMultiStateInfo(SpendInfo))) yield return mistake;
        for (var i = 1; i < _multiplierInfos.Count; i++)
            if (_multiplierInfos[i].Multiplier < _multiplierInfos[i - 1].Multiplier)
                yield return "An exchange brings less than the one before it, for the same price.";
    }
}

/// <summary>An entry of the shop that says how much of the level's income is sold at once.</summary>
[Authored]
public sealed class MultiplierInfo
{
    /// <summary>How many seconds of income the player gets for one exchange in the shop.</summary>
    [Authored(Needed = true)] public float Multiplier { get; set; } = 1;

    public string AnalyticsKey { get; set; } = "";

    public List<CommonConditionBase> Condition { get; set; } = [];
}
