using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.LadderRewards;

/// <summary>A ladder that can be climbed.</summary>
public sealed class LadderRewardsEntity
{
    private readonly List<LadderRewardInfo> _infos = [];
    private readonly CommonDateManager _dateManager = CommonDateManager.Instance;

    public LadderRewardsEntity(EntityConfig config, EntitySaveData saved)
    {
        (Config, SaveData) = (config, saved);
        for (var i = 0; i < config.Infos.Count; i++)
        {
            var step = new LadderRewardInfo(config, i);
            step.OnCollected += OnCollected;
            _infos.Add(step);
        }
        RefreshSteps();
    }

    /// <summary>Raised when the player has taken a step.</summary>
    public event Action? OnRewardCollected;

    /// <summary>Raised when the ladder's time is over, or there is nothing left on it.</summary>
    public event Action<LadderRewardsEntity>? OnFinished;

    public EntityConfig Config { get; }

    public EntitySaveData SaveData { get; }

    /// <summary>What is left of the ladder's time.</summary>
    public ChangeableValue<TimeSpan> Timer { get; } = new();

    public ChangeableValue<EntityState> State => SaveData.State;

    /// <summary>All steps, the lowest first.</summary>
    public IReadOnlyList<LadderRewardInfo> Infos => _infos;

    /// <summary>The step whose reward can be taken next; none when all are taken.</summary>
    public LadderRewardInfo? NextStep => _infos.ElementAtOrDefault(SaveData.AvailableRewardIndex);

    /// <summary>Looks at the clock.</summary>
    public void Refresh()
    {
        var now = _dateManager.Now;
        if (State.Value == EntityState.None)
        {
            SaveData.FinishTime = now + Config.ActiveDuration.Time;
            State.Value = EntityState.Active;
        }
        if (State.Value != EntityState.Active) return;
        SaveData.FinishTime = _dateManager.LimitWait(SaveData.FinishTime, Config.ActiveDuration.Time);
        Timer.Value = SaveData.FinishTime > now ? SaveData.FinishTime - now : TimeSpan.Zero;
        if (Timer.Value == TimeSpan.Zero) Finish();
    }

    public void Dispose()
    {
        foreach (var step in _infos) step.Rewards.Dispose();
    }

    private void Finish()
    {
        Timer.Value = TimeSpan.Zero;
        State.Value = EntityState.Finished;
        SaveData.FinishTime = _dateManager.Now + Config.LockedDuration.Time;
        State.Value = EntityState.Locked;
        OnFinished?.Invoke(this);
    }

    private void OnCollected(LadderRewardInfo step)
    {
        SaveData.AvailableRewardIndex = step.Index + 1;
        RefreshSteps();
        // The ladder's time may have run out while the player was paying.
        if (SaveData.AvailableRewardIndex == _infos.Count && State.Value == EntityState.Active) Finish();
        OnRewardCollected?.Invoke();
    }

    private void RefreshSteps()
    {
        foreach (var step in _infos)
            step.State.Value = step.Index.CompareTo(SaveData.AvailableRewardIndex) switch
            {
                < 0 => RewardInfoState.Collected,
                0 => RewardInfoState.Available,
                _ => RewardInfoState.Locked,
            };
    }
}
