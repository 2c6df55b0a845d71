using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Money;

/// <summary>
/// A currency: its start balance, its reward, and how the statistics call it. The game finds it by a part of its name.
/// </summary>
public sealed class CurrencyDataConfig : ConfigAsset, ICheckedAmongAll
{
    [Authored] private List<CurrencyDataExt> _exts = [];

    /// <summary>How much of the currency a new player has.</summary>
    [Authored] public float DefaultValue { get; private set; }

    /// <summary>The reward that stands for the currency wherever it is shown.</summary>
    [Authored] public RewardSO? DefaultReward { get; private set; }

    /// <summary>The name of the currency for outside services; left out, that of the store's class.</summary>
    [Authored] public string MarketingName { get; private set; } = "";

    /// <summary>How amounts of this currency are written into events.</summary>
    [Authored] public AnalyticsNumberParseType AnalyticsBalanceType { get; private set; } = AnalyticsNumberParseType.ToInt;

    /// <summary>The event that tells of each change in the currency's balance; left out, none does.</summary>
    [Authored] public string ChangeAnalyticsName { get; private set; } = "";

    /// <summary>The name under which all events of the statistics tell the currency's balance; left out, none does.</summary>
    [Authored] public string BalanceAnalyticsName { get; private set; } = "";

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        if (DefaultReward?.BaseHandler is ICurrencyHandler { CurrencyData.Name: var key }
            && !Name.Contains(key, StringComparison.Ordinal))
            yield return $"The game looks for this currency by the name \"{key}\".";
    }

    public ICurrencyReward? CurrencyDefaultReward => DefaultReward as ICurrencyReward;

    public bool TryGetExt<T>([NotNullWhen(true)] out T? result) where T : class => _exts.TryGetTElement(out result);

    internal string MarketingNameOf(ICurrencyHandler currency) =>
        MarketingName.Length > 0 ? MarketingName : currency.GetType().Name.Replace("Handler", "", StringComparison.Ordinal);

    /// <summary>An amount of the currency in the form in which the statistics get it.</summary>
    internal string ForAnalytics(double amount) => MathUtils.ParseForAnalytics(amount, AnalyticsBalanceType);
}

/// <summary>An addition to the config of a currency that only some currencies have.</summary>
public abstract class CurrencyDataExt;
