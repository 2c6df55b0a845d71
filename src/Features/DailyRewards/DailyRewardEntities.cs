using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Saving;

namespace Farmstead.DailyRewards;

/// <summary>A gift to be collected once in each round of the calendar: a day or a chest.</summary>
public abstract class DailyRewardEntityBase
{
    protected DailyRewardEntityBase(RewardSaveInfo saved, IReadOnlyList<CommonRewardsListInfo> alternatives)
    {
        SaveInfo = saved;
        Rewards = LocalUtils.CreateLocalRewardsWith(
            alternatives[Math.Clamp(saved.RewardIndex, 0, alternatives.Count - 1)].Rewards);
        Rewards.Initialize();
        State.Value = saved.State;
    }

    /// <summary>Raised when the player has got the reward of a day or chest of the calendar.</summary>
    public event Action? OnCompleted;

    /// <summary>The rewards of the day or chest, as they would be given now.</summary>
    public CommonRewardsList Rewards { get; }

    public RewardSaveInfo SaveInfo { get; }

    public ChangeableValue<DailyRewardState> State { get; } = new();

    public void SetState(DailyRewardState state)
    {
        SaveInfo.State = state;
        State.Value = state;
    }

    public void Complete()
    {
        SetState(DailyRewardState.Completed);
        OnCompleted?.Invoke();
        StovanicSave.Instance.SaveSoon();
    }

    /// <summary>Ends this gift of the calendar when a new round has taken its place.</summary>
    public void Dispose() => Rewards.Dispose();
}

/// <summary>A day of the calendar.</summary>
public sealed class DailyRewardEntity(int index, DailyRewardInfo info, RewardSaveInfo saved)
    : DailyRewardEntityBase(saved, info.RewardsList)
{
    /// <summary>The day's place in the calendar, from 0.</summary>
    public int Index => index;

    public DailyRewardUiElement UiElement => info.UiElement.GetLoadedAssetAs<DailyRewardUiElement>()!;
}

/// <summary>A chest on the bar below the calendar.</summary>
public sealed class DailyRewardBarEntity(BarRewardInfo info, RewardSaveInfo saved)
    : DailyRewardEntityBase(saved, info.RewardsList)
{
    /// <summary>Raised when the player wants to open the calendar's chest.</summary>
    public event Action<DailyRewardBarEntity>? OnOpen;

    public int Target => info.Target;

    public BarRewardInfo Info => info;

    public void Open() => OnOpen?.Invoke(this);
}
