using Farmstead.Economy;

namespace Farmstead.Rewards;

/// <summary>Money as a reward.</summary>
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

/// <summary>An amount of one currency.</summary>
public abstract class CurrencyRewardSO<THandler> : CustomizableRewardSO<THandler, double>, ICurrencyReward
    where THandler : ICurrencyHandler, IHandler
{
    public virtual ICurrencyHandler CurrencyHandler => Handler;

    protected override double DataForAdd(double value) => value;
}

/// <summary>Stands for the currency that is in use: it looks, reads and collects like that one's own reward.</summary>
public abstract class ComplexCurrencyReward<THandler> : CurrencyRewardSO<THandler> where THandler : ComplexCurrencyHandler<THandler>, new()
{
    public override bool CanCollect => Reward.CanCollect;

    public override float RewardWeight => Reward.RewardWeight;

    public override double DefaultValue => Reward.DefaultValue;

    /// <summary>None of its own: whoever looks for an id shall find the real reward.</summary>
    public override string Id => Handler.CurrentHandler.Value is null ? "" : Reward.Id;

    public override string ValueText => Reward.ValueText;

    public override string FileName => Reward.FileName;

    public override string Name => Reward.Name;

    public override RewardSoEntity RewardEntity => Reward.RewardEntity;

    public override UiInfoSetups RewardInfoSetups => Reward.RewardInfoSetups;

    protected RewardSO Reward => Handler.CurrencyData.DefaultReward
        ?? throw new InvalidOperationException($"{Handler.CurrencyData.Name} has no defaultReward.");

    /// <summary>It needs nothing of its own.</summary>
    public override IEnumerable<string> FindMistakes() => [];

    public override string TextForValue(double value) => Reward.TextForValue(value);

    public override RewardUiInfo UiInfo(string? tag) => Reward.UiInfo(tag);

    public override void Collect(ResourceChangeInfo changeInfo) => Reward.Collect(changeInfo);

    public override void CollectValue(double value, ResourceChangeInfo changeInfo) => Reward.CollectValue(value, changeInfo);

    public override void UnCollect(ResourceChangeInfo changeInfo) => Reward.UnCollect(changeInfo);

    public override void UnCollectValue(double value, ResourceChangeInfo changeInfo) => Reward.UnCollectValue(value, changeInfo);
}

public sealed class CoinsCurrencyReward : CurrencyRewardSO<CoinsCurrencyHandler>
{
    public override string RewardType => RewardTypes.CurrencyMain;

    public override CoinsCurrencyHandler Handler => CoinsCurrencyHandler.Instance;
}

public sealed class MarathonCurrencyReward : CurrencyRewardSO<MarathonCurrencyHandler>
{
    public override string RewardType => RewardTypes.CurrencyMain;

    public override MarathonCurrencyHandler Handler => MarathonCurrencyHandler.Instance;
}

public sealed class RegularFishingCurrency : CurrencyRewardSO<RegularFishingCurrencyHandler>
{
    public override string RewardType => RewardTypes.RegularEvent;

    public override RegularFishingCurrencyHandler Handler => RegularFishingCurrencyHandler.Instance;
}

public sealed class KeysCurrencyReward : CurrencyRewardSO<KeysCurrencyHandler>
{
    public override string RewardType => RewardTypes.Key;

    public override KeysCurrencyHandler Handler => KeysCurrencyHandler.Instance;
}

public sealed class PremiumCurrencyRewardSO : CurrencyRewardSO<PremiumMoneyHandler>
{
    public override string RewardType => RewardTypes.Premium;

    public override PremiumMoneyHandler Handler => PremiumMoneyHandler.Instance;
}

/// <summary>Whatever the current level earns.</summary>
public sealed class LevelCurrencyReward : ComplexCurrencyReward<LevelCurrencyHandler>
{
    public override string RewardType => RewardTypes.CurrencyMain;

    public override LevelCurrencyHandler Handler => LevelCurrencyHandler.Instance;
}

public sealed class AdSkipReward : CurrencyRewardSO<AdSkipHandler>
{
    public override string RewardType => RewardTypes.AdSkip;

    public override AdSkipHandler Handler => AdSkipHandler.Instance;
}

public sealed class DailyMissionsCurrencyReward : CurrencyRewardSO<DailyMissionsCurrencyHandler>
{
    public override string RewardType => RewardTypes.DailyMissionsCurrency;

    public override DailyMissionsCurrencyHandler Handler => DailyMissionsCurrencyHandler.Instance;
}
