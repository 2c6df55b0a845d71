using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Competitions;

// What is caught differs from one race event to the other: these show it wherever a window or the farm speaks of it.

/// <summary>Shows on an image what is caught in the present race event, whenever the image comes to be seen.</summary>
public sealed class SetIconPopupComponent : Component, IFollower
{
    [Authored(Own = true)] private Image _icon = null!;

    protected override void OnEnabled() => this.Follow(RegularCompetitionManager.Instance.Entity, entity =>
    {
        if (entity is not null) _icon.Sprite = entity.CatchInfo.Sprite;
    });

    protected override void OnDisabled() => this.StopFollowing();
}

/// <summary>Makes a view the counter of what is caught in the present race event, which flies there.</summary>
public sealed class ResourceUiViewExt : Component, IScreenComponent
{
    [Authored(Own = true)] private RewardView _rewardView = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        this.AtEnd(_rewardView.Dispose);
        this.Follow(RegularCompetitionManager.Instance.Entity, entity =>
        {
            if (entity is null) return;
            _rewardView.Dispose();
            _rewardView.Initialize(new CommonRewardEntity(entity.Config.StationReward.Reward, 0), VisualRoot, entity.CatchInfo);
        });
    }
}

/// <summary>Names what is caught in the race event.</summary>
public sealed class LoadRewardNameViewExt : RegularViewExt
{
    [Authored] private TextUniversal _infoText = null!;

    /// <summary>The text about the race's catch, with {0} for its name.</summary>
    [Authored(Text = true)] private string _infoTextFormat = "";

    public override void Show(RegularView view, RegularEntity entity) => _infoText.SetText(_infoTextFormat, entity.CatchInfo.Name);
}
