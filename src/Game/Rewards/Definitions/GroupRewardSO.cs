using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.Rewards;

/// <summary>Several rewards in one. The amounts are those of its members.</summary>
public sealed class GroupRewardSO : RewardSO
{
    /// <summary>Whether a group of rewards keeps showing the same one of them as long as that can be collected.</summary>
    [Authored] private bool _shouldRememberReward;

    [Authored] private List<CommonRewardEntity> _rewards = [];

    /// <summary>
    /// The id under which a group of rewards remembers the one that it shows: groups with the same id remember the same one.
    /// </summary>
    [Authored] private string _groupId = "";

    private CommonRewardEntity? _rememberedReward;

    public override string RewardType => "";

    public override IHandler? BaseHandler => null;

    public IReadOnlyList<CommonRewardEntity> Rewards => _rewards;

    /// <summary>The one reward that stands for the whole group of rewards.</summary>
    public CommonRewardEntity? Reward
    {
        get
        {
            if (!_shouldRememberReward) return _rewards.Count == 0 ? null : _rewards[Chance.Range(0, _rewards.Count)];
            if (_rememberedReward?.Reward.CanCollect == true) return _rememberedReward;
            return _rememberedReward = FindReward();
        }
    }

    protected override IEnumerable<RewardSO> FindContents(IReadOnlyList<ConfigAsset> all) =>
        _rewards.Select(static reward => reward.Reward);

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo)
    {
        foreach (var reward in _rewards) new CommonRewardEntity(reward).Collect(changeInfo);
    }

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo)
    {
        foreach (var reward in _rewards) reward.UnCollect(changeInfo);
    }

    private CommonRewardEntity? FindReward()
    {
        var remembered = GroupRewardSOSaveData.RememberedIds;
        var id = remembered[_groupId];
        if (!string.IsNullOrEmpty(id) && _rewards.Find(r => r.Reward.Id == id) is { Reward.CanCollect: true } known) return known;
        var first = _rewards.Find(r => r.Reward.CanCollect);
        remembered[_groupId] = first?.Reward.Id ?? "";
        return first;
    }
}

/// <summary>The rewards that stand for groups of rewards, for as long as the game runs.</summary>
public sealed class GroupRewardSOSaveData
{
    private static readonly PerHost<SafeDictionary<string, string>> Kept = new();

    public static SafeDictionary<string, string> RememberedIds => Kept.Value;
}
