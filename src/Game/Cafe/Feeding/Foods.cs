/*
 * Declares the food currencies of rooster, goose and goat, each as four small types: save data,
 * handler, reward and spend settings. The handler ties its save data to a currency name, and the
 * reward and spend settings reach the currency through the handler as their type argument. Shared
 * behaviour sits in the generic bases, so the types for one animal differ from those for another
 * only in names and type arguments.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;

namespace Farmstead.Cafe;

// The food of animals: each kind with its store, its record, its reward and its price.

public abstract class FeedableCurrencySaveDataBase : CurrencyHandlerSaveData
{
    /// <summary>When the animals' food in the cooking pot is ready; the first portion always is.</summary>
    [StovanicSave] public ChangeableValue<DateTime> FinishCookDate { get; private set; } = new();
}

/// <summary>
/// Collecting needs the base check, the cook conditions and the reward conditions together; the
/// first that fails ends the check, and later ones are not evaluated.
/// </summary>
public abstract class FeedableCurrencyRewardBase<THandler>() : OwnCurrencyReward<THandler>(RewardTypes.Feedable)
    where THandler : CurrencyHandler<THandler>, IFeedableCurrencyHandler, new()
{
    /// <summary>Whether the food can be collected: not while its animal is not hungry yet.</summary>
    public override bool CanCollect => base.CanCollect
        && CommonConditionsUtils.IsConditionsSuccess(Handler.Config.CookConditions)
        && CommonConditionsUtils.IsConditionsSuccess(Handler.Config.RewardConditions);
}

[SaveName("RoosterFeedableCurrencySaveData")]
public sealed class RoosterFeedableCurrencySaveData : FeedableCurrencySaveDataBase;

/// <summary>
/// The text starts with "Feedable", unlike the class name, so it cannot be derived from the type
/// and must be kept in step by hand.
/// </summary>
public sealed class RoosterFeedableCurrencyHandler()
    : FeedableCurrencyHandlerBase<RoosterFeedableCurrencyHandler, RoosterFeedableCurrencySaveData>("FeedableRoosterCurrency");

public sealed class RoosterFeedableCurrencyReward : FeedableCurrencyRewardBase<RoosterFeedableCurrencyHandler>;

public sealed class SpendRoosterFeedableCurrency : CurrencySpendSettings<RoosterFeedableCurrencyHandler>;

/// <summary>
/// The save name is a literal, so renaming the class does not change it.
/// </summary>
[SaveName("GooseFeedableCurrencySaveData")]
public sealed class GooseFeedableCurrencySaveData : FeedableCurrencySaveDataBase;

public sealed class GooseFeedableCurrencyHandler()
    : FeedableCurrencyHandlerBase<GooseFeedableCurrencyHandler, GooseFeedableCurrencySaveData>("FeedableGooseCurrency");

public sealed class GooseFeedableCurrencyReward : FeedableCurrencyRewardBase<GooseFeedableCurrencyHandler>;

public sealed class SpendGooseFeedableCurrency : CurrencySpendSettings<GooseFeedableCurrencyHandler>;

[SaveName("GoatFeedableCurrencySaveData")]
public sealed class GoatFeedableCurrencySaveData : FeedableCurrencySaveDataBase;

public sealed class GoatFeedableCurrencyHandler()
    : FeedableCurrencyHandlerBase<GoatFeedableCurrencyHandler, GoatFeedableCurrencySaveData>("FeedableGoatCurrency");

public sealed class GoatFeedableCurrencyReward : FeedableCurrencyRewardBase<GoatFeedableCurrencyHandler>;

/// <summary>
/// The type argument alone selects the goat's food here; a wrong handler would still compile.
/// </summary>
public sealed class SpendGoatFeedableCurrency : CurrencySpendSettings<GoatFeedableCurrencyHandler>;
