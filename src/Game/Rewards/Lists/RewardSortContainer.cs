using Farmstead.Configs;
using Farmstead.Skins;

namespace Farmstead.Rewards;

/// <summary>The order in which kinds of rewards are shown.</summary>
public sealed class RewardSortContainer : ConfigAsset
{
    [Authored] private List<RewardSO> _rewardsOrdering = [];

    /// <summary>Clothes that are missing in the ordered list of rewards take the place of this reward in the order.</summary>
    [Authored] private RewardSO? _notFoundSkinReward;

    public static RewardSortContainer? OrDefault(RewardSortContainer? container) =>
        container ?? GameConfigsProvider.Instance.GetConfig<RewardSortContainer>();

    /// <summary>Sorts rewards; equal ones keep their order.</summary>
    public void Sort(List<CommonRewardEntity> rewards) => Sort(rewards, static r => r.Reward);

    /// <param name="withSiblingsChange">The views of the rewards change places on the screen as well.</param>
    public void Sort(List<RewardView> rewardsUis, bool withSiblingsChange)
    {
        Sort(rewardsUis, static view => view.Reward);
        if (!withSiblingsChange) return;
        for (var i = 0; i < rewardsUis.Count; i++) rewardsUis[i].Root.Object.SiblingIndex = i;
    }

    private void Sort<T>(List<T> shown, Func<T, RewardSO> reward)
    {
        var sorted = shown.OrderBy(s => Place(reward(s)))
            .ThenByDescending(s => reward(s) is ISkinReward skin ? skin.RewardWeight : 0)
            .ToArray();
        shown.Clear();
        shown.AddRange(sorted);
    }

    /// <summary>
    /// The place of a reward in the order in which rewards are shown. Kinds that nobody has put into that order come last.
    /// </summary>
    private int Place(RewardSO reward)
    {
        var place = _rewardsOrdering.IndexOf(reward);
        if (place < 0 && reward is ISkinReward skin)
        {
            place = _rewardsOrdering.FindIndex(r => r is ISkinReward other && other.SkinHandler == skin.SkinHandler);
            if (place < 0 && _notFoundSkinReward is not null) place = _rewardsOrdering.IndexOf(_notFoundSkinReward);
        }
        return place < 0 ? int.MaxValue : place;
    }
}
