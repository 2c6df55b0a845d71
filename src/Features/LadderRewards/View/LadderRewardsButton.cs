using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.LadderRewards;

/// <summary>Opens the ladder, and tells how long it can still be climbed. While all ladders rest it is not there.</summary>
public sealed class LadderRewardsButton : IndicatorUiButton
{
    [Authored] private Image _icon = null!;
    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    /// <summary>What is shown while there is a ladder.</summary>
    [Authored] private SwitchableUiElementBase _activeSwitcher = null!;

    private readonly FollowPhase _ladderTime = new();

    public override void Show()
    {
        base.Show();
        var manager = LadderRewardsManager.Instance;
        this.Follow(manager.IsNotification, SetIndicatorValue);
        this.Follow(manager.Entity, ShowLadder);
        this.AtEnd(_ladderTime.StopFollowing);
    }

    protected override void Click() => LadderRewardsManager.Instance.ShopPopup();

    private void ShowLadder(LadderRewardsEntity? ladder)
    {
        _ladderTime.StopFollowing();
        _activeSwitcher.SwitchActivity(ladder is not null);
        if (ladder is null) return;
        _icon.Sprite = ladder.Config.ButtonIcon;
        _ladderTime.Follow(ladder.Timer, left => _timerText.SetTime(left, _timerInfo));
        _ladderTime.Follow(ladder.State, state => _activeSwitcher.SwitchActivity(state != EntityState.Locked));
    }
}
