using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Shows what the player gets at the end of a station's grade.</summary>
[Authored]
public sealed class StationRewardsUiController : IFollower
{
    /// <summary>The object below which the rewards of the station's grade are put.</summary>
    [Authored] private SceneObject _gradeRewardsRoot = null!;

    /// <summary>How each reward of the station's grade looks; left out, as the reward itself wants it.</summary>
    [Authored] private RewardView? _gradeReward;

    [Authored] private CustomResizableRect? _gradeRewardsSizeFitter;

    /// <summary>On where a grade ends without a reward.</summary>
    [Authored] private SwitchableUiElementBase? _noRewardSwitcher;

    private readonly List<RewardView> _gradeRewards = [];

    /// <summary>The places where the rewards of the station's grade are seen, in their order.</summary>
    public IReadOnlyList<Vector3> Positions => [.. _gradeRewards.Select(static view => view.Transform.Position)];

    /// <summary>Shows the rewards of a station's grade, also when others add to them, until it stops following.</summary>
    public void Show(StationGrade grade, ICanvasVisual window)
    {
        this.StopFollowing();
        grade.OnRewardsChanged += Rebuild;
        this.AtEnd(() => grade.OnRewardsChanged -= Rebuild);
        Rebuild();

        void Rebuild()
        {
            Clear();
            foreach (var reward in grade.Rewards.Rewards)
            {
                var info = reward.UiInfo(RewardUiElementTag.Station);
                if (info?.UIElement is not { } usual) continue;
                var view = PoolUtils.GetFromPool(_gradeReward ?? usual, _gradeRewardsRoot);
                view.Initialize(reward, window, info);
                _gradeRewards.Add(view);
            }
            _noRewardSwitcher?.SwitchActivity(!grade.IsMax && _gradeRewards.Count == 0);
            _gradeRewardsSizeFitter?.ForceRefresh();
        }
    }

    public void Clear() => PoolUtils.ReturnAll(_gradeRewards, static view => view.Dispose());
}
