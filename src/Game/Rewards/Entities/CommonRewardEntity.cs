using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>
/// A kind of reward and how much of it. What content files write is data: whoever gives it to the player makes a copy first,
/// which then has extensions and listeners of its own.
/// </summary>
public sealed class CommonRewardEntity
{
    private const double Accuracy = 0.001;

    [Authored] private double _value = 1;

    [Authored] public RewardSO Reward { get; private set; } = null!;

    public CommonRewardEntity() { }

    public CommonRewardEntity(RewardSO reward, double value)
    {
        Reward = reward;
        Value = value;
        Exts = new ExtController<RewardEntityExt>(ext => ext.Create(this));
        Exts.Create();
    }

    public CommonRewardEntity(CommonRewardEntity rewardEntity) : this(rewardEntity.Reward, rewardEntity.Value) { }

    public event Action? OnValueChanged;

    /// <summary>Raised before the reward is collected, also when an extension then forbids that.</summary>
    public event Action<ResourceChangeInfo>? OnStartCollect;

    /// <summary>
    /// Raised before the reward flies, also when an extension then forbids that: a listener may act in its place.
    /// </summary>
    public event Action<RewardAnimationInfo, CurrencyAnimationSpawnInfo>? OnStartTryPlayAnimation;

    /// <summary>How much of the reward there is. A change that nobody could see does not count.</summary>
    public double Value
    {
        get => _value;
        set
        {
            if (MathUtils.IsEquals(_value, value, Accuracy)) return;
            _value = value;
            OnValueChanged?.Invoke();
        }
    }

    public string ValueText => Reward.TextForValue(Value);

    public string AnalyticsName => Reward.AnalyticsName;

    /// <summary>Extensions that add something to this reward; none on a reward that a content file wrote.</summary>
    public ExtController<RewardEntityExt>? Exts { get; }

    public bool CanCollect => Allows(static ext => ext.CanCollect);

    public bool CanPlayAnimation => Allows(static ext => ext.CanPlayAnimation);

    private IRefreshableHandler? RefreshableHandler => Reward.BaseHandler as IRefreshableHandler;

    public RewardUiInfo UiInfo(string? tag) => Reward.UiInfo(tag);

    /// <summary>Finds gifts of which nothing, or hardly anything, is given.</summary>
    public static IEnumerable<string> FindMistakes(IEnumerable<CommonRewardEntity> gifts) =>
        gifts.Select(static gift => gift.Reward?.FindMistake(gift.Value)).OfType<string>();

    /// <summary>Gives the reward to the player. It can be given again.</summary>
    public void Collect(ResourceChangeInfo changeInfo)
    {
        OnStartCollect?.Invoke(changeInfo);
        if (CanCollect) Reward.CollectValue(Value, changeInfo);
    }

    /// <summary>
    /// Gives the reward to the player, who sees it only when the counter of such rewards is refreshed the next time.
    /// </summary>
    public void CollectSilent(ResourceChangeInfo changeInfo)
    {
        var handler = RefreshableHandler;
        handler?.SwitchHandlerRefresh(false, true);
        Collect(changeInfo);
        handler?.SwitchHandlerRefresh(true, false);
    }

    /// <summary>Gives the player so many times as much of the reward, whatever its extensions say.</summary>
    public void CollectWithMultiplier(double multiplier, ResourceChangeInfo changeInfo) =>
        Reward.CollectValue(Value * multiplier, changeInfo);

    public void UnCollect(ResourceChangeInfo changeInfo) => Reward.UnCollectValue(Value, changeInfo);

    public void RefreshHandler() => RefreshableHandler?.RefreshHandler();

    /// <summary>
    /// Lets the reward fly to its counter, which goes on showing the old balance until the first piece lands. Without a counter
    /// it is as if everything had landed at once.
    /// </summary>
    public void TryPlayAnimation(RewardAnimationInfo animationInfo, CurrencyAnimationSpawnInfo spawnInfo)
    {
        OnStartTryPlayAnimation?.Invoke(animationInfo, spawnInfo);
        if (!CanPlayAnimation) return;
        spawnInfo.RewardEntity = this;
        var handler = RefreshableHandler;
        handler?.DisableHandlerRefresh();
        if (animationInfo.CollectType == RewardCollectType.Immediate) Collect(animationInfo.ChangeInfo);
        if (animationInfo.CollectType == RewardCollectType.Callback)
            spawnInfo.FirstCollideCallback += () => Collect(animationInfo.ChangeInfo);
        if (handler is not null) spawnInfo.FirstCollideCallback += handler.EnableHandlerRefresh;
        if (!ScreensManager.Instance.CurrenciesController.PlayAnimation(spawnInfo)) spawnInfo.InvokeFullCallback();
    }

    public bool IsEquals(CommonRewardEntity rewardEntity) =>
        Reward == rewardEntity.Reward && MathUtils.IsEquals(Value, rewardEntity.Value, Accuracy);

    public override string ToString() => $"{ValueText} {Reward.FileName}";

    private bool Allows(Func<RewardEntityExt, bool> question)
    {
        if (Exts is null)
        {
            Log.Warning("=========Reward entity incorrect using===========");
            return true;
        }
        foreach (var ext in Exts.Exts)
            if (!question(ext)) return false;
        return true;
    }
}
