using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;

namespace Farmstead.Cafe;

/// <summary>The store of one food, with the pot in which it is cooked.</summary>
public interface IFeedableCurrencyHandler : ICurrencyHandler
{
    /// <summary>The player has taken a portion out of the pot.</summary>
    event Action? OnCollected;

    /// <summary>Whether a portion of the food is ready.</summary>
    ChangeableValue<bool> HasNotificator { get; }

    FeedableAnimalConfig Config { get; }

    FeedableCurrencySaveDataBase FeedableSaveData { get; }

    /// <summary>The food that cooks now: a tutorial may put a pot of its own there.</summary>
    ChangeableValueObject<FeedableCookInfo> CurrentCookInfo { get; }

    /// <summary>
    /// What every report to the statistics about these animals and their food says, in a list that is used again.
    /// </summary>
    Dictionary<string, object> FeedAnalyticsKeys { get; }

    /// <summary>Lets the ready portion fly to the player's food, and puts on the next one.</summary>
    void PlayCookCollect(CurrencyAnimationSpawnInfo spawnInfo, ResourceChangeInfo changeInfo);

    /// <summary>Collects the portion of animal food for a player who does not see it fly.</summary>
    void CollectCook(ResourceChangeInfo changeInfo);

    void SetCookReady();

    void SetCookReadyWithOffset(TimeSpan timeOffset);

    /// <summary>Puts another pot of food in place of the usual one; when none is given, the usual one comes back.</summary>
    void SetOverrideCookInfo(FeedableCookInfo? cookInfo);
}

/// <summary>
/// A store that keeps one food and cooks it: a portion is ready after its time, and the next one begins when the player has
/// taken it.
/// </summary>
public abstract class FeedableCurrencyHandlerBase<T, TSave>(string dataConfigKey)
    : SavedCurrencyHandler<T, TSave>(dataConfigKey), IFeedableCurrencyHandler
    where T : FeedableCurrencyHandlerBase<T, TSave>, new()
    where TSave : FeedableCurrencySaveDataBase
{
    private FeedableCookInfo _defaultCookInfo = null!;

    public event Action? OnCollected;

    public ChangeableValue<bool> HasNotificator { get; } = new(false);

    public FeedableAnimalConfig Config { get; private set; } = null!;

    public FeedableCurrencySaveDataBase FeedableSaveData { get; private set; } = null!;

    public ChangeableValueObject<FeedableCookInfo> CurrentCookInfo { get; } = new();

    public Dictionary<string, object> FeedAnalyticsKeys { get; } = [];

    public override void Initialize()
    {
        base.Initialize();
        FeedableSaveData = (FeedableCurrencySaveDataBase)SaveDataImpl;
        Config = CurrencyData.TryGetExt<FeedableCurrencyDataExt>(out var ext)
            ? ext.Config
            : throw new InvalidOperationException($"{CurrencyData.Name} needs a FeedableCurrencyDataExt that says who eats it.");
        _defaultCookInfo = new FeedableCookInfo(this);
        CurrentCookInfo.OnOldValueRemovedEvent += Leave;
        this.Hear(CurrentCookInfo, Enter);
        CurrentCookInfo.Value = _defaultCookInfo;
    }

    public void PlayCookCollect(CurrencyAnimationSpawnInfo spawnInfo, ResourceChangeInfo changeInfo)
    {
        new CommonRewardEntity(Config.CookReward)
            .TryPlayAnimation(new RewardAnimationInfo(RewardCollectType.Immediate, changeInfo), spawnInfo);
        CookNext();
    }

    public void CollectCook(ResourceChangeInfo changeInfo)
    {
        new CommonRewardEntity(Config.CookReward).Collect(changeInfo);
        CookNext();
    }

    public void SetCookReady() => FeedableSaveData.FinishCookDate.Value = DateTime.MinValue;

    public void SetCookReadyWithOffset(TimeSpan timeOffset) =>
        FeedableSaveData.FinishCookDate.Value = CommonDateManager.Instance.Now + timeOffset;

    public void SetOverrideCookInfo(FeedableCookInfo? cookInfo) => CurrentCookInfo.Value = cookInfo ?? _defaultCookInfo;

    protected override void DestroyImpl() => CurrentCookInfo.Value?.Dispose();

    private void CookNext()
    {
        SetCookReadyWithOffset(Config.CookDuration.Time);
        OnCollected?.Invoke();
    }

    private void Leave(FeedableCookInfo? cookInfo)
    {
        if (cookInfo is null) return;
        cookInfo.CanCollect.OnValueChangedEvent -= HasNotificator.SetValue;
        cookInfo.Dispose();
    }

    private void Enter(FeedableCookInfo? cookInfo)
    {
        if (cookInfo is null) return;
        cookInfo.Initialize();
        cookInfo.CanCollect.OnValueChangedEvent += HasNotificator.SetValue;
        HasNotificator.Value = cookInfo.CanCollect.Value;
    }
}
