using Farmstead.Money;
using Farmstead.Services;

namespace Farmstead.Rewards;

/// <summary>A reward that is money.</summary>
public interface ICurrencyReward
{
    string RewardType { get; }

    string ValueText { get; }

    string Name { get; }

    ICurrencyHandler CurrencyHandler { get; }

    RewardUiInfo UiInfo(string? tag);

    void Collect(ResourceChangeInfo changeInfo);

    void CollectValue(double value, ResourceChangeInfo changeInfo);
}

/// <summary>A reward that is an amount of one currency.</summary>
public abstract class CurrencyRewardSO<THandler> : CustomizableRewardSO<THandler, double>, ICurrencyReward
    where THandler : ICurrencyHandler, IHandler
{
    public virtual ICurrencyHandler CurrencyHandler => Handler;

    /// <summary>
    /// Whether the reward asks for a save: never, since each currency does so by itself where it is worth one.
    /// </summary>
    protected override bool IsWorthSaving => false;

    protected override double DataForAdd(double value) => value;
}

/// <summary>A reward that is an amount of a currency of which the game has only one, such as gems.</summary>
public abstract class OwnCurrencyReward<THandler>(string rewardType) : CurrencyRewardSO<THandler>
    where THandler : CurrencyHandler<THandler>, new()
{
    public override string RewardType => rewardType;

    public override THandler Handler => Singleton<THandler>.Instance;
}

/// <summary>
/// A reward that stands for the currency in use: it looks, reads and collects like that currency's own reward.
/// </summary>
public abstract class ComplexCurrencyReward<THandler> : CurrencyRewardSO<THandler>
    where THandler : ComplexCurrencyHandler<THandler>, new()
{
    /// <summary>
    /// Whether the reward can be collected: always while there is no level, since only a level tells which currency it is.
    /// </summary>
    public override bool CanCollect => Handler.CurrentHandler.Value is null || Reward.CanCollect;

    public override float RewardWeight => Reward.RewardWeight;

    public override double DefaultValue => Reward.DefaultValue;

    /// <summary>
    /// This reward has no id of its own: whoever looks for an id shall find the reward of the currency in use.
    /// </summary>
    public override string Id => Handler.CurrentHandler.Value is null ? "" : Reward.Id;

    public override string ValueText => Reward.ValueText;

    public override string FileName => Reward.FileName;

    public override string Name => Reward.Name;

    public override RewardSoEntity RewardEntity => Reward.RewardEntity;

    public override UiInfoSetups RewardInfoSetups => Reward.RewardInfoSetups;

    protected RewardSO Reward => Handler.CurrencyData.DefaultReward
        ?? throw new InvalidOperationException($"{Handler.CurrencyData.Name} has no defaultReward.");

    /// <summary>
    /// This reward has no settings of its own in the content files, so there are no mistakes to find in them.
    /// </summary>
    public override IEnumerable<string> FindMistakes() => [];

    public override string TextForValue(double value) => Reward.TextForValue(value);

    public override RewardUiInfo UiInfo(string? tag) => Reward.UiInfo(tag);

    public override void Collect(ResourceChangeInfo changeInfo) => Reward.Collect(changeInfo);

    public override void CollectValue(double value, ResourceChangeInfo changeInfo) => Reward.CollectValue(value, changeInfo);

    public override void UnCollect(ResourceChangeInfo changeInfo) => Reward.UnCollect(changeInfo);

    public override void UnCollectValue(double value, ResourceChangeInfo changeInfo) => Reward.UnCollectValue(value, changeInfo);
}

public sealed class CoinsCurrencyReward() : OwnCurrencyReward<CoinsCurrencyHandler>(RewardTypes.CurrencyMain);

public sealed class MarathonCurrencyReward() : OwnCurrencyReward<MarathonCurrencyHandler>(RewardTypes.CurrencyMain);

public sealed class KeysCurrencyReward() : OwnCurrencyReward<KeysCurrencyHandler>(RewardTypes.Key);

public sealed class RegularFishingCurrency() : OwnCurrencyReward<RegularFishingCurrencyHandler>(RewardTypes.RegularEvent);

public sealed class PremiumCurrencyRewardSO() : OwnCurrencyReward<PremiumMoneyHandler>(RewardTypes.Premium);

/// <summary>A reward in the currency that the current level earns.</summary>
public sealed class LevelCurrencyReward : ComplexCurrencyReward<LevelCurrencyHandler>
{
    public override string RewardType => RewardTypes.CurrencyMain;

    public override LevelCurrencyHandler Handler => LevelCurrencyHandler.Instance;
}

public sealed class AdSkipReward() : OwnCurrencyReward<AdSkipHandler>(RewardTypes.AdSkip);

public sealed class DailyMissionsCurrencyReward()
    : OwnCurrencyReward<DailyMissionsCurrencyHandler>(RewardTypes.DailyMissionsCurrency);
