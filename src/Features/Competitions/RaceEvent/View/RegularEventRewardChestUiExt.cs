using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Says on a prize's chest for which place of which race event it is.</summary>
public sealed class RegularEventRewardChestUiExt : RewardChestUiExt
{
    [Authored] private TextUniversal _rewardText = null!;

    /// <summary>The text of the reward for a place in an event: {0} is the place, {1} the event.</summary>
    [Authored(Text = true)] private string _rewardTextFormat = "race_chest";

    protected override void InitializeImpl()
    {
        if (RegularCompetitionManager.Instance.Entity.Value is { Competition.Value.Player.CurrentPlace.Value: { } place } entity)
            _rewardText.SetText(_rewardTextFormat, place.ViewInfo.Name, entity.Config.EventName);
    }
}
