using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Offers;

/// <summary>How many coins the shop gives for its price.</summary>
public sealed class CurrencyExchangeConfig : ConfigAsset, ISelfChecking
{
    /// <summary>The first one whose conditions hold counts, else the last.</summary>
    [Authored] private List<MultiplierInfo> _multiplierInfos = [];

    /// <summary>What the player gets.</summary>
    [Authored] public RewardSO RewardInfo { get; private set; } = null!;

    /// <summary>What one exchange costs.</summary>
    [Authored] public CommonSpendInfo SpendInfo { get; private set; } = new();

    public MultiplierInfo ResultMultiplierInfo =>
        _multiplierInfos.Find(static info => CommonConditionsUtils.IsConditionsSuccess(info.Condition)) ?? _multiplierInfos[^1];

    public IEnumerable<string> FindMistakes()
    {
        if (_multiplierInfos.Count == 0)
            yield return "An exchange needs \"multiplierInfos\": nobody could say how much the player gets.";
    }
}

/// <summary>So many times what the level earns.</summary>
[Authored]
public sealed class MultiplierInfo
{
    /// <summary>Seconds of income.</summary>
    public float Multiplier { get; set; } = 1;

    public string AnalyticsKey { get; set; } = "";

    public List<CommonConditionBase> Condition { get; set; } = [];
}
