using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>
/// Shows rewards as the interface does, with the names of their files: the picture that those who add one work by.
/// </summary>
public sealed class RewardSheet : Component
{
    [Authored] private List<RewardSO> _rewards = [];

    /// <summary>
    /// Parts of the interface: a reward that looks different in one of them is shown a second time, as it looks there.
    /// </summary>
    [Authored(Words = typeof(RewardUiElementTag))] private List<string> _places = [];

    [Authored] private EditorRewardUiElement _entry = null!;

    protected override void OnCreated()
    {
        foreach (var reward in _rewards)
        {
            PoolUtils.GetFromPool(_entry, Object).Show(reward, "");
            foreach (var place in _places)
                if (reward.UiInfo(place).Tag == place) PoolUtils.GetFromPool(_entry, Object).Show(reward, place);
        }
    }
}
