using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.DailyRewards;

/// <summary>A chest on the calendar's bar. A press opens it, or tells what lies in it as long as it is closed.</summary>
public sealed class DailyRewardBarUiElement : Component, IRewardInfoBubble, IFollower
{
    /// <summary>
    /// The rectangle of the chest, which is moved along the calendar's bar; left out, that of the component's own object.
    /// </summary>
    [Authored(Own = true)] public Rectangle Root { get; private set; } = null!;

    /// <summary>Opens the calendar's chest, once its days are collected.</summary>
    [Authored] public Button CompleteButton { get; private set; } = null!;
    [Authored] private SwitchableUiImageElement _rewardImage = null!;

    /// <summary>Says how many collected days open the calendar's chest.</summary>
    [Authored] private TextUniversal _targetText = null!;

    /// <summary>What is shown in each state of the chest.</summary>
    [Authored] private SwitcherValueContainer<DailyRewardState> _stateInfos = new();

    [Authored] private InfoUiController _infoUiController = new();

    /// <summary>Tells the buttons and texts of the calendar's chest when they appear and disappear.</summary>
    [Authored] private ScreenComponentCaller _componentCaller = new();

    public DailyRewardBarEntity Entity { get; private set; } = null!;

    public IReadOnlyList<CommonRewardEntity> InfoUiRewards => Entity.Rewards.Rewards;

    public void Initialize(DailyRewardBarEntity chest, ICanvasVisual visual)
    {
        Entity = chest;
        _componentCaller.ShowFor(this, Object, visual);
        _rewardImage.SetupCustomSprites(chest.Info.Sprite, chest.Info.DisabledSprite);
        this.Follow(chest.State, ApplyState);
        _infoUiController.Initialize();
        _targetText.SetText($"{chest.Target}", false);
        this.Hear(CompleteButton, chest.Open);
    }

    public void Dispose()
    {
        this.StopFollowing();
        _infoUiController.Dispose();
    }

    protected override void OnCreated() => _infoUiController.Create(this);

    private void ApplyState(DailyRewardState state)
    {
        _rewardImage.SwitchActivity(state != DailyRewardState.Completed);
        _stateInfos.ApplyState(state);
    }
}
