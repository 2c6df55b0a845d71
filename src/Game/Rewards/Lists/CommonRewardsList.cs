using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.Rewards;

/// <summary>
/// Rewards that are given together. The list works on copies, so that they can be multiplied and merged while what they were made
/// from stays as it is.
/// </summary>
public sealed class CommonRewardsList
{
    private readonly List<CommonRewardListEntity> _entities = [];
    private readonly List<CommonRewardEntity> _rewards = [];

    public CommonRewardsList()
    {
        Exts = ExtController.Of<CommonRewardsListExt, CommonRewardsList>(this);
        Exts.OnExtAddedEvent += CatchUp;
        Exts.Create();
    }

    public CommonRewardsList(CommonRewardsListInfo info) : this(info.Rewards) { }

    public CommonRewardsList(IReadOnlyList<CommonRewardEntity> rewards) : this() => SetRewards(rewards);

    /// <summary>Makes a list of the rewards that another list was made from, without its multipliers and merges.</summary>
    public CommonRewardsList(CommonRewardsList other) : this()
    {
        foreach (var entity in other.Entities) Add(entity.SourceReward);
    }

    public event Action? OnRewardsListChanged;

    /// <summary>The entries of the list of rewards, in the order in which they came.</summary>
    public IReadOnlyList<CommonRewardListEntity> Entities => _entities;

    /// <summary>The copies of the rewards, in the order in which they are shown.</summary>
    public IReadOnlyList<CommonRewardEntity> Rewards => _rewards;

    public ExtController<CommonRewardsListExt> Exts { get; }

    public int Count => _entities.Count;

    public CommonRewardEntity? FirstReward => _rewards.Count == 0 ? null : _rewards[0];

    public CommonRewardEntity this[int index] => _rewards[index];

    public void Initialize() => Exts.Initialize();

    public void Dispose()
    {
        Exts.Dispose();
        Forget();
    }

    /// <summary>Keeps rewards whose amount goes by the income as they are while somebody reads them.</summary>
    public void HoldFor(IFollower reader) => Exts.GetExt<LevelRewardListExtBase>()?.HoldFor(reader);

    public void AddReward(CommonRewardEntity sourceReward)
    {
        Add(sourceReward);
        OnRewardsListChanged?.Invoke();
    }

    public void AddRewards(IReadOnlyList<CommonRewardEntity> rewards)
    {
        foreach (var reward in rewards) Add(reward);
        OnRewardsListChanged?.Invoke();
    }

    public void SetRewards(IReadOnlyList<CommonRewardEntity> rewards)
    {
        Forget();
        AddRewards(rewards);
    }

    public void SetReward(CommonRewardEntity reward)
    {
        Forget();
        AddReward(reward);
    }

    /// <summary>Adds the reward's amount to the first entry of the same kind; without one, adds an entry.</summary>
    public void MergeReward(CommonRewardEntity targetReward)
    {
        if (_entities.Find(e => e.Reward.Reward == targetReward.Reward) is { } entity) entity.Reward.Value += targetReward.Value;
        else Add(targetReward);
        OnRewardsListChanged?.Invoke();
    }

    /// <summary>Takes the entry that was made from this very reward out of the list of rewards.</summary>
    public void RemoveReward(CommonRewardEntity reward)
    {
        Remove(_entities.Find(e => e.Added == reward));
        OnRewardsListChanged?.Invoke();
    }

    public void RemoveRewards(IReadOnlyList<CommonRewardEntity> rewards)
    {
        foreach (var reward in rewards) Remove(_entities.Find(e => e.Added == reward));
        OnRewardsListChanged?.Invoke();
    }

    public void ClearAllRewards()
    {
        for (var i = _entities.Count - 1; i >= 0; i--) Remove(_entities[i]);
        OnRewardsListChanged?.Invoke();
    }

    /// <summary>Gives the player all rewards, which stay in the list.</summary>
    public void CollectAll(ResourceChangeInfo changeInfo)
    {
        foreach (var entity in _entities) entity.Collect(changeInfo);
    }

    public void UnCollectAll(ResourceChangeInfo changeInfo) => UnCollectPredicate(changeInfo, static _ => true);

    public void UnCollectPredicate(ResourceChangeInfo changeInfo, Predicate<CommonRewardEntity> predicate)
    {
        foreach (var reward in _rewards)
            if (predicate(reward)) reward.UnCollect(changeInfo);
    }

    public void TryPlayAnimation(RewardAnimationInfo animationInfo, CurrencyAnimationSpawnInfo spawnInfo)
    {
        foreach (var entity in _entities) entity.TryPlayAnimation(animationInfo, spawnInfo);
    }

    /// <summary>Sets each reward in the list to so many times the amount that it has without a multiplier.</summary>
    public void SetMultiplier(double multiplier)
    {
        foreach (var entity in _entities) entity.SetMultiplier(multiplier);
    }

    /// <summary>Makes the rewards of the list so many times what they are now.</summary>
    public void AddMultiplier(double multiplier)
    {
        foreach (var reward in _rewards) reward.Value *= multiplier;
    }

    /// <summary>Sorts the rewards of the list: in the given order, or else in the usual order of the game.</summary>
    public void SortByContainer(RewardSortContainer? container) => RewardSortContainer.OrDefault(container)?.Sort(_rewards);

    private void Add(CommonRewardEntity source)
    {
        var entity = new CommonRewardListEntity(source, source.Reward.Choice ?? source);
        _entities.Add(entity);
        _rewards.Add(entity.Reward);
        foreach (var ext in Exts.Exts) ext.AddReward(entity);
    }

    private void Remove(CommonRewardListEntity? entity)
    {
        if (entity is null) return;
        foreach (var ext in Exts.Exts) ext.RemoveReward(entity);
        _entities.Remove(entity);
        _rewards.Remove(entity.Reward);
    }

    private void Forget()
    {
        _entities.Clear();
        _rewards.Clear();
    }

    private void CatchUp(CommonRewardsListExt ext)
    {
        foreach (var entity in _entities) ext.AddReward(entity);
    }
}
