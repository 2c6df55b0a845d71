using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Lets a view of a reward, such as a counter, show the same reward for as long as its screen is open.</summary>
public sealed class AutoInitRewardView : Component, IScreenComponent
{
    /// <summary>The view of the reward; left out, the one on this same object.</summary>
    [Authored(Own = true)] private RewardView _view = null!;

    [Authored] private CommonRewardEntity _reward = null!;

    /// <summary>Which of the reward's looks is shown.</summary>
    [Authored] private string _rewardTag = "";

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => _view.Initialize(new CommonRewardEntity(_reward), VisualRoot, _reward.UiInfo(_rewardTag));

    public void Hide() => _view.Dispose();
}
