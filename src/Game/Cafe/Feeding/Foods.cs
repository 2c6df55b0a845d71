using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Rewards;
using Farmstead.Saving;

namespace Farmstead.Cafe;

// What animals eat: each food with its store, its record, its reward and its price.

public abstract class FeedableCurrencySaveDataBase : CurrencyHandlerSaveData
{
    /// <summary>When the portion in the pot is ready; the first one always is.</summary>
    [StovanicSave] public ChangeableValue<DateTime> FinishCookDate { get; private set; } = new();
}

public abstract class FeedableCurrencyRewardBase<THandler> : CurrencyRewardSO<THandler> where THandler : FeedableCurrencyHandlerBase<THandler>, new()
{
    public override string RewardType => RewardTypes.Feedable;

    /// <summary>Nobody gets food for animals that are not hungry yet.</summary>
    public override bool CanCollect => base.CanCollect
        && CommonConditionsUtils.IsConditionsSuccess(Handler.Config.CookConditions) && CommonConditionsUtils.IsConditionsSuccess(Handler.Config.RewardConditions);
}

[SaveName("RoosterFeedableCurrencySaveData")]
public sealed class RoosterFeedableCurrencySaveData : FeedableCurrencySaveDataBase;

[SaveName("GooseFeedableCurrencySaveData")]
public sealed class GooseFeedableCurrencySaveData : FeedableCurrencySaveDataBase;

[SaveName("GoatFeedableCurrencySaveData")]
public sealed class GoatFeedableCurrencySaveData : FeedableCurrencySaveDataBase;

public sealed class RoosterFeedableCurrencyHandler : FeedableCurrencyHandlerBase<RoosterFeedableCurrencyHandler>
{
    public override string DataConfigKey => "FeedableRoosterCurrency";

    protected override CurrencyHandlerSaveData SaveDataImpl => StovanicSave.Instance.GetData<RoosterFeedableCurrencySaveData>()!;
}

public sealed class GooseFeedableCurrencyHandler : FeedableCurrencyHandlerBase<GooseFeedableCurrencyHandler>
{
    public override string DataConfigKey => "FeedableGooseCurrency";

    protected override CurrencyHandlerSaveData SaveDataImpl => StovanicSave.Instance.GetData<GooseFeedableCurrencySaveData>()!;
}

public sealed class GoatFeedableCurrencyHandler : FeedableCurrencyHandlerBase<GoatFeedableCurrencyHandler>
{
    public override string DataConfigKey => "FeedableGoatCurrency";

    protected override CurrencyHandlerSaveData SaveDataImpl => StovanicSave.Instance.GetData<GoatFeedableCurrencySaveData>()!;
}

public sealed class RoosterFeedableCurrencyReward : FeedableCurrencyRewardBase<RoosterFeedableCurrencyHandler>
{
    public override RoosterFeedableCurrencyHandler Handler => RoosterFeedableCurrencyHandler.Instance;
}

public sealed class GooseFeedableCurrencyReward : FeedableCurrencyRewardBase<GooseFeedableCurrencyHandler>
{
    public override GooseFeedableCurrencyHandler Handler => GooseFeedableCurrencyHandler.Instance;
}

public sealed class GoatFeedableCurrencyReward : FeedableCurrencyRewardBase<GoatFeedableCurrencyHandler>
{
    public override GoatFeedableCurrencyHandler Handler => GoatFeedableCurrencyHandler.Instance;
}

public sealed class SpendRoosterFeedableCurrency : SpendSettingsBase
{
    protected override ISpendImplementation DefaultImplementation => RoosterFeedableCurrencyHandler.Instance;
}

public sealed class SpendGooseFeedableCurrency : SpendSettingsBase
{
    protected override ISpendImplementation DefaultImplementation => GooseFeedableCurrencyHandler.Instance;
}

public sealed class SpendGoatFeedableCurrency : SpendSettingsBase
{
    protected override ISpendImplementation DefaultImplementation => GoatFeedableCurrencyHandler.Instance;
}
