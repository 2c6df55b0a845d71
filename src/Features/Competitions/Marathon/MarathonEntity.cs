using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Competitions;

/// <summary>
/// A marathon: first it is announced, then it can be visited, and at the end the rewards that were won there are handed over.
/// </summary>
public sealed class MarathonEntity(MarathonEntityConfig config, MarathonEntitySaveData saved, float fillDuration)
{
    private readonly CommonDateManager _dateManager = CommonDateManager.Instance;

    public MarathonEntityConfig Config => config;

    public MarathonEntitySaveData SaveData => saved;

    public ChangeableValue<MarathonEntityState> State => saved.State;

    /// <summary>The time until the marathon begins or ends; nothing afterwards.</summary>
    public ChangeableValue<TimeSpan> Timer { get; } = new();

    /// <summary>How far the marathon's level is built, as a part of 1.</summary>
    public float Progress => saved.LevelSaveData.FullProgression.Value;

    public TasksController TasksController { get; } = new(config, saved, fillDuration);

    /// <summary>
    /// Brings the marathon up to date with the clock. Every time counts from now: whoever was away misses nothing of a marathon
    /// that has not begun.
    /// </summary>
    public void Refresh()
    {
        saved.FinishTime = _dateManager.LimitWait(saved.FinishTime, saved.Duration);
        var isOver = saved.FinishTime <= _dateManager.Now;
        if (State.Value == MarathonEntityState.None) Begin(MarathonEntityState.Locked, config.LockedDuration.Time);
        else if (State.Value == MarathonEntityState.Locked && isOver)
            Begin(MarathonEntityState.Active, config.ActiveDuration.Time);
        else if (State.Value is MarathonEntityState.ReadyToCollect or MarathonEntityState.Finished
            || (State.Value == MarathonEntityState.Active && isOver))
            State.Value = TasksController.HasUncollectedMission
                ? MarathonEntityState.ReadyToCollect : MarathonEntityState.Finished;
        Timer.Value = State.Value is MarathonEntityState.Locked or MarathonEntityState.Active
            ? saved.FinishTime - _dateManager.Now : TimeSpan.Zero;
    }

    /// <summary>Lets the marathon enter a state that lasts for a given time.</summary>
    public void Begin(MarathonEntityState state, TimeSpan duration)
    {
        (saved.FinishTime, saved.Duration) = (_dateManager.Now + duration, duration);
        State.Value = state;
    }
}
