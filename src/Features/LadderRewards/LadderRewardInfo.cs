using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;
using Keys = Farmstead.Outside.AnalyticsKeys.Ladder;

namespace Farmstead.LadderRewards;

public enum RewardInfoState
{
    None = 0,
    Locked = 1,
    Available = 2,
    Collected = 3,
}

/// <summary>One step of a ladder.</summary>
public sealed class LadderRewardInfo
{
    private readonly string _analyticsName;

    public LadderRewardInfo(EntityConfig config, int index)
    {
        (Index, _analyticsName, UnlockInfo) =
            (index, config.AnalyticsName, config.Infos[index].UnlockInfo ?? new FreeMultiStateInfo());
        Rewards = LocalUtils.CreateLocalRewardsWith(config.Infos[index].RewardsList);
        Rewards.Exts.GetExt<LevelRewardListExtBase>()?.SetupMinReward(config.DefaultIncome);
        Rewards.Initialize();
    }

    public event Action<LadderRewardInfo>? OnCollected;

    /// <summary>The number of the step, from 0 at the bottom.</summary>
    public int Index { get; }

    /// <summary>The rewards of the step, as they would be given now.</summary>
    public CommonRewardsList Rewards { get; }

    /// <summary>How the player pays for the step.</summary>
    public MultiButtonStateInfo UnlockInfo { get; }

    public ChangeableValue<RewardInfoState> State { get; } = new();

    /// <summary>Called when the player has paid.</summary>
    public void Collect(ResourceChangeInfo changeInfo)
    {
        if (State.Value != RewardInfoState.Available) return;
        Rewards.CollectAll(changeInfo);
        AnalyticsManager.SendWhenActiveEvent(
            Keys.CollectEventName,
            new Dictionary<string, object> { [Keys.CollectNameParam] = _analyticsName, [Keys.CollectStepParam] = Index + 1 });
        OnCollected?.Invoke(this);
    }
}
