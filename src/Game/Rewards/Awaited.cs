using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Rewards;

// Others already hold these. Whoever writes one of them takes it out of this file.

public abstract class RewardSO : ConfigAsset
{
    public RewardUiInfo? UiInfo(string tag) => null;

    public string TextForValue(double value) => StringUtils.BigNumberToString(value, 3, true);

    public abstract void CollectValue(double value, ResourceChangeInfo changeInfo);
}

public sealed class LevelCurrencyReward : RewardSO
{
    public override void CollectValue(double value, ResourceChangeInfo changeInfo) => CoinsCurrencyHandler.Instance.Balance += value;
}

public sealed class RewardUiInfo
{
    public Sprite? Sprite { get; set; }
}

public sealed class CommonRewardEntity
{
    [Authored] private RewardSO? _reward;
    [Authored] private double _value;

    public CommonRewardEntity() { }

    public CommonRewardEntity(RewardSO? reward, double value) => (_reward, _value) = (reward, value);

    public CommonRewardEntity(CommonRewardEntity rewardEntity) : this(rewardEntity._reward, rewardEntity._value) { }

    public RewardSO? Reward => _reward;

    public double Value
    {
        get => _value;
        set => _value = value;
    }

    public string ValueText => _reward?.TextForValue(_value) ?? "";

    public RewardUiInfo? UiInfo(string tag) => _reward?.UiInfo(tag);

    public void Collect(ResourceChangeInfo changeInfo) => _reward?.CollectValue(_value, changeInfo);
}

public sealed class ChestsHandler : Singleton<ChestsHandler>;

public sealed class LocalSkinsHandler : Singleton<LocalSkinsHandler>;
