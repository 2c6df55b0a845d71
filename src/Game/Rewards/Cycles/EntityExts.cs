using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.Rewards;

// Extensions that a cycle of rewards can have.

/// <summary>Gives the same rewards in each round of a cycle of rewards.</summary>
public sealed class SpecificRewardSectionInfoExt : InfoExt, ICreatableInfoExt
{
    [Authored] public CommonRewardsListInfo Rewards { get; private set; } = new();

    /// <summary>The recipe that makes the final list of the rewards in the cycle.</summary>
    [Authored] public IRewardsListCreator RewardsCreator { get; private set; } = new RewardsListCreator();

    public EntityExt CreateEntityExt => new SpecificRewardSectionEntity(this);
}

public sealed class SpecificRewardSectionEntity(SpecificRewardSectionInfoExt info) : EntityExt
{
    public CommonRewardsList Rewards { get; } = info.RewardsCreator.CreateRewardsList;

    public override void CollectReward(ResourceChangeInfo changeInfo) => Rewards.CollectAll(changeInfo);

    protected override void CreateImpl() => Rewards.AddRewards(info.Rewards.Rewards);

    protected override void InitializeImpl() => Rewards.Initialize();

    protected override void DisposeImpl() => Rewards.Dispose();
}

/// <summary>Counts how many rewards in the round of a cycle are paid for in one way, and how many of those are taken.</summary>
public abstract class CounterEntityExt<TInfo> : EntityExt where TInfo : MultiButtonStateInfo
{
    private readonly List<CycleRewardBaseState> _states = [];

    public ChangeableValue<int> CurrentProgress { get; } = new();

    public int MaxCount => _states.Count;

    protected override void CreateImpl()
    {
        foreach (var state in Entity.StatesController.AllStates.OfType<CycleRewardBaseState>())
            if (state.CycleRewardStateData.StateInfo is TInfo) _states.Add(state);
    }

    protected override void InitializeImpl()
    {
        foreach (var state in _states) this.Hear(state.SaveData.IsCompleted, Refresh);
        Refresh();
    }

    private void Refresh() => CurrentProgress.Value = _states.Count(static state => state.SaveData.IsCompleted.Value);
}

/// <summary>Counts the cycle's rewards that cost an advert.</summary>
public sealed class AdCounterInfoExt : InfoExt, ICreatableInfoExt
{
    public EntityExt CreateEntityExt => new AdCounterEntityExt();
}

public sealed class AdCounterEntityExt : CounterEntityExt<AdMultiStateInfo>;

/// <summary>Counts the cycle's rewards that have a price.</summary>
public sealed class SpendCounterInfoExt : InfoExt, ICreatableInfoExt
{
    public EntityExt CreateEntityExt => new SpendCounterEntityExt();
}

public sealed class SpendCounterEntityExt : CounterEntityExt<SpendMultiStateInfo>;
