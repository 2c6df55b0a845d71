using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>A cycle of rewards that runs, also while nobody looks at it.</summary>
public sealed class CycleRewardEntity : IFollower
{
    private readonly ExtController<EntityExt> _exts;

    public CycleRewardEntity(CycleRewardConfig config, CycleRewardSaveData saveData)
    {
        (Config, SaveData) = (config, saveData);
        _exts = ExtController.Of<EntityExt, CycleRewardEntity>(this);
        foreach (var ext in config.InfoExts.OfType<ICreatableInfoExt>()) _exts.AddExt(ext.CreateEntityExt);
        StatesController.OnStateCreateEvent += state => (state as CycleRewardBaseState)?.Setup(this);
        this.Hear(StatesController.CurrentState, RefreshNotification);
        StatesController.Create(config.StateContainer);
        StatesController.Initialize();
        _exts.Create();
        _exts.Initialize();
        this.EverySecond(Refresh);
    }

    public CycleRewardConfig Config { get; }

    public CycleRewardSaveData SaveData { get; }

    public StatesController StatesController { get; } = new();

    /// <summary>Whether the cycle has a free reward to take; one that costs an advert does not count.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => _exts.TryGetExt(out ext);

    /// <summary>Looks at the clock to see whether the next state of the reward cycle begins.</summary>
    public void Refresh() => StatesController.Update(0);

    public void CollectReward(ResourceChangeInfo changeInfo)
    {
        foreach (var ext in _exts.Exts) ext.CollectReward(changeInfo);
    }

    /// <summary>Finds how the cycle of rewards looks in some place; none when it is not shown there.</summary>
    public CycleRewardView? GetViewPrefab(string tag) =>
        Config.InfoExts.OfType<ViewInfoExt>()
            .FirstOrDefault(info => info.Tag == tag)?.ViewPrefab.GetLoadedAssetAs<CycleRewardView>();

    /// <summary>Shows the cycle of rewards in some place; none when it is not shown there.</summary>
    public CycleRewardView? SpawnView(string tag, SceneObject root, ICanvasVisual visual)
    {
        if (GetViewPrefab(tag) is not { } template) return null;
        var view = PoolUtils.GetFromPool(template, root);
        view.Setup(this);
        view.Show(visual);
        return view;
    }

    /// <summary>Ends the cycle of rewards when the feature that it belongs to no longer needs it.</summary>
    public void Dispose()
    {
        this.StopFollowing();
        StatesController.Dispose();
        _exts.Dispose();
    }

    private void RefreshNotification() => IsNotification.Value =
        StatesController.CurrentState.Value
            is RewardState { CycleRewardStateData.StateInfo: not (SpendMultiStateInfo or AdMultiStateInfo) };
}

/// <summary>A part that adds something of its own to a running cycle of rewards.</summary>
public abstract class EntityExt : OwnedPart<CycleRewardEntity>
{
    public CycleRewardEntity Entity => Owner;

    /// <summary>Called when the player has taken the reward that a reward cycle gives in one of its states.</summary>
    public virtual void CollectReward(ResourceChangeInfo changeInfo) { }
}
