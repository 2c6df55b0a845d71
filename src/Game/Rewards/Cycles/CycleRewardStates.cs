using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Services;
using Farmstead.States;

namespace Farmstead.Rewards;

// The states that the round of a reward cycle can have. Where the player is in it is not saved: at each start the cycle walks
// through what is completed, up to the first state that is not.

/// <summary>One state in the round of a reward cycle.</summary>
public abstract class CycleRewardStateData : StateData
{
    /// <summary>What the player does in this state; none when there is nothing to press.</summary>
    [Authored] public MultiButtonStateInfo? StateInfo { get; private set; }

    /// <summary>
    /// Whether the cycle walks through this state when it is completed already. All but the first state of a round need it: at
    /// a start the cycle has to get past them.
    /// </summary>
    [Authored] public bool CanEntryInCompleted { get; private set; }
}

/// <summary>The player gets the reward.</summary>
public class RewardStateData : CycleRewardStateData, ISelfChecking
{
    public override State CreateState() => new RewardState(this);

    public IEnumerable<string> FindMistakes() => SpendMultiStateInfo.FindMissingPrice(StateInfo);
}

/// <summary>The player gets the reward, and a wait begins at once.</summary>
public sealed class FreeStateData : RewardStateData
{
    [Authored] public CooldownStateData CooldownState { get; private set; } = null!;

    public override State CreateState() => new FreeState(this);
}

/// <summary>A wait, which begins when the round gets there if not before.</summary>
public sealed class CooldownStateData : CycleRewardStateData
{
    [Authored(Needed = true)] public TimeInfo Cooldown { get; private set; }

    public override State CreateState() => new CooldownState(this);
}

/// <summary>Begins the round anew.</summary>
public sealed class ResetStateData : CycleRewardStateData
{
    /// <summary>The states that must be over before, which all come first; without any the round can begin anew at any time.</summary>
    [Authored] public List<CycleRewardStateData> AwaitStates { get; private set; } = [];

    public override State CreateState() => new ResetState(this);
}

/// <summary>A state that is done once in each round.</summary>
public abstract class CycleRewardBaseState(CycleRewardStateData data) : State(data)
{
    private readonly FollowPhase _current = new();

    public CycleRewardStateData CycleRewardStateData => data;

    /// <summary>The state's extensions, which begin and end with it.</summary>
    public ExtController<CycleRewardStateExt> Exts =>
        field ??= ExtController.Of<CycleRewardStateExt, CycleRewardBaseState>(this);

    public CycleRewardEntity RewardEntity { get; private set; } = null!;

    public DefaultStateSaveData SaveData { get; private set; } = null!;

    public override bool CanEntry => !SaveData.IsCompleted.Value || data.CanEntryInCompleted;

    public virtual void Setup(CycleRewardEntity entity)
    {
        RewardEntity = entity;
        SaveData = entity.SaveData.DefaultSave.ExtractValue(data.StateId);
    }

    /// <summary>
    /// Called when the state has done its part, which counts once in a round however often it is called.
    /// </summary>
    public void CompleteState(ResourceChangeInfo changeInfo)
    {
        if (SaveData.IsCompleted.Value) return;
        CompleteStateImpl(changeInfo);
        SaveData.IsCompleted.Value = true;
    }

    protected override void CreateImpl() => Exts.Create();

    protected override void InitializeImpl()
    {
        Exts.Initialize();
        _current.Follow(SaveData.IsCompleted, isCompleted => CanExit.Value |= isCompleted);
    }

    protected override void DisposeImpl()
    {
        _current.StopFollowing();
        Exts.Dispose();
    }

    protected virtual void CompleteStateImpl(ResourceChangeInfo changeInfo) { }
}

/// <summary>Adds something to a state.</summary>
public abstract class CycleRewardStateExt : OwnedPart<CycleRewardBaseState>
{
    public CycleRewardBaseState State => Owner;
}

public class RewardState(RewardStateData data) : CycleRewardBaseState(data)
{
    protected override void CompleteStateImpl(ResourceChangeInfo changeInfo) => RewardEntity.CollectReward(changeInfo);
}

public sealed class FreeState(FreeStateData data) : RewardState(data)
{
    protected override void CompleteStateImpl(ResourceChangeInfo changeInfo)
    {
        base.CompleteStateImpl(changeInfo);
        Controller.GetStateByDataT<CooldownState>(data.CooldownState)?.TryLaunchCooldown();
    }
}

public sealed class CooldownState(CooldownStateData data) : CycleRewardBaseState(data)
{
    private CooldownStateSaveData _save = null!;

    /// <summary>What is left of the wait.</summary>
    public ChangeableValue<TimeSpan> Timer { get; } = new();

    public override void Setup(CycleRewardEntity entity)
    {
        base.Setup(entity);
        _save = entity.SaveData.CooldownSave.ExtractValue(data.StateId);
        Refresh();
    }

    /// <summary>Begins the wait, unless it has begun already.</summary>
    public void TryLaunchCooldown()
    {
        if (_save.FinishDate == DateTime.MinValue) _save.FinishDate = CommonDateManager.Instance.Now + data.Cooldown.Time;
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        TryLaunchCooldown();
        Refresh();
    }

    protected override void UpdateStateImpl(float deltaTime) => Refresh();

    private void Refresh()
    {
        if (_save.FinishDate == DateTime.MinValue || SaveData.IsCompleted.Value) return;
        _save.FinishDate = CommonDateManager.Instance.LimitWait(_save.FinishDate, data.Cooldown.Time);
        Timer.Value = _save.FinishDate - CommonDateManager.Instance.Now;
        if (Timer.Value <= TimeSpan.Zero) CompleteState(ResourceChangeInfo.EmptyCollect);
    }
}

public sealed class ResetState(ResetStateData data) : CycleRewardBaseState(data)
{
    public override bool CanEntry =>
        data.AwaitStates.TrueForAll(
            awaited => Controller.GetStateByDataT<CycleRewardBaseState>(awaited)!.SaveData.IsCompleted.Value);

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        RewardEntity.SaveData.Reset();
        SaveData.IsCompleted.Value = true;
    }
}
