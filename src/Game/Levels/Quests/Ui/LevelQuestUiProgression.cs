using System.Globalization;
using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// The panel of the current goal: what is to be done, how far it is, what it brings. A press helps, or gives the reward.
/// </summary>
public sealed class LevelQuestUiProgression : Component, IFollower
{
    /// <summary>Plays as the panel comes and goes.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showHide = new();

    /// <summary>Plays when the goal is reached.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _completeAnimation = new();

    [Authored] private Image _questImage = null!;
    [Authored] private TextUniversal _questNameText = null!;

    /// <summary>The bar that fills with the goal's progress.</summary>
    [Authored] private Image _progressImage = null!;

    [Authored] private TextUniversal _progressText = null!;

    /// <summary>The text of a goal's progress: {0} of {1} are done.</summary>
    [Authored] private string _progressTextFormat = "{0} / {1}";

    /// <summary>The look in which the reward is shown.</summary>
    [Authored] private string _rewardUiTag = RewardUiElementTag.QuestReward;

    /// <summary>Pictures that are there only when there is a reward.</summary>
    [Authored] private List<Image> _rewardImages = [];

    [Authored] private TextUniversal? _rewardText;

    /// <summary>The view of the reward, for whatever it does besides showing picture and amount.</summary>
    [Authored] private RewardView? _rewardComponent;

    /// <summary>The button that helps with the goal, or takes its reward.</summary>
    [Authored] public Button ActionButton { get; private set; } = null!;

    /// <summary>What is on in each state of the goal.</summary>
    [Authored] private SwitcherValueContainer<LevelQuestState> _stateInfos = new();

    /// <summary>On when the reward is multiplied.</summary>
    [Authored] private SwitchableUiElementBase? _xRewardSwitcher;

    /// <summary>
    /// The number that rises when a multiplied reward is taken: all that it brings, since the panel shows the simple reward and
    /// the factor.
    /// </summary>
    [Authored] private AnimatedNumberInfoUiElement? _extraRewardAnimation;

    [Authored] private TextUniversal? _extraRewardText;

    /// <summary>The text of a goal's reward that is multiplied: {0} is the factor.</summary>
    [Authored(Text = true)] private string _extraRewardTextFormat = "x{0}";

    /// <summary>Further widgets of the panel that shows the level's goal.</summary>
    [Authored] private ScreenComponentCaller _componentCaller = new();

    /// <summary>
    /// Seconds in which a press does nothing: on a new goal it was still meant for the last one's reward, and after a press that
    /// helped, the second one of a double press would help with what is done already.
    /// </summary>
    private const float Calm = 0.7f;

    /// <summary>The time in which one goal is shown and followed, until its reward is taken.</summary>
    private readonly FollowPhase _questTime = new();

    private int _writtenProgress;
    private Tween? _calm;

    /// <summary>The goal that the panel shows; none while it shows nothing.</summary>
    public LevelQuestEntity? Quest { get; private set; }

    public void Initialize(LevelQuestEntity quest, LevelQuestUiController controller, bool isAnimated)
    {
        (Quest, _writtenProgress) = (quest, -1);
        _componentCaller.ShowFor(this, Object, controller.VisualRoot);
        // The animation for the last goal that was reached may still play, if its reward was taken early.
        _completeAnimation.ForceHide();
        _questTime.Hear(quest.AnimatedState, AnimateState);
        ApplyState(quest.AnimatedState.Value);
        this.Follow(quest.AnimatedProgress, ApplyProgress);
        ShowReward(quest.Rewards.FirstReward, controller.VisualRoot);
        this.Follow(quest.RewardAmount, ApplyRewardAmount);
        _questImage.Sprite = quest.Config.ProgressionSprite;
        this.Follow(quest.Box, _ => WriteName());
        if (quest.Config.Impl.FindMissingStation(quest.Controller.Main) is { } plot) this.Hear(plot.CurrentLevel, _ => WriteName());
        this.Follow(quest.IsXReward, ApplyExtraReward);
        this.Hear(ActionButton, OnActionClicked);
        if (isAnimated) _showHide.Show();
        else _showHide.ForceShow();
        _calm = null;
        if (isAnimated) KeepCalm();
    }

    public void Dispose()
    {
        if (Quest is null) return;
        this.StopFollowing();
        _questTime.StopFollowing();
        _showHide.Close();
        _completeAnimation.Close();
        _rewardComponent?.Dispose();
        _calm?.Kill();
        Quest = null;
    }

    /// <summary>Calls back when the goal has disappeared.</summary>
    public void Leave(Action callback) => _showHide.Hide(callback);

    protected override void OnCreated()
    {
        _showHide.Create();
        _completeAnimation.Create();
    }

    private void WriteName()
    {
        if (Quest!.Box.Value is not null) _questNameText.SetText(Quest.Config.BoxName, true);
        // A goal that is reached asks for no station, even if further steps would need one.
        else if (Quest.AnimatedState.Value == LevelQuestState.Progress
            && Quest.Config.Impl.FindMissingStation(Quest.Controller.Main) is { } plot)
            _questNameText.SetText("quest_build_first", plot.StationConfig.Name);
        else _questNameText.SetText(Quest.Config.Name, Quest.NameValue);
    }

    private void ShowReward(CommonRewardEntity? reward, ICanvasVisual visualRoot)
    {
        if (reward is not null) _rewardComponent?.Initialize(new CommonRewardEntity(reward), visualRoot, reward.UiInfo(_rewardUiTag));
        foreach (var image in _rewardImages)
        {
            image.Object.Active = reward is not null;
            if (reward is not null) image.Sprite = reward.UiInfo(_rewardUiTag).Sprite;
        }
    }

    private void AnimateState(LevelQuestState state)
    {
        ApplyState(state);
        WriteName();
        if (state == LevelQuestState.ReadyToCollect) _completeAnimation.Show();
    }

    private void ApplyState(LevelQuestState state) => _stateInfos.ApplyState(state);

    private void ApplyProgress(double progress)
    {
        _progressImage.Amount = Quest!.ProgressRatio;
        var whole = (int)Math.Min(progress, int.MaxValue);
        // The text of the goal's progress changes only with a whole number, but this runs in every frame in which the bar
        // fills.
        if (whole == _writtenProgress) return;
        _writtenProgress = whole;
        var text = string.Format(CultureInfo.InvariantCulture, _progressTextFormat, whole, Quest.TargetValueText);
        _progressText.SetText(text, false);
    }

    private void ApplyRewardAmount(double amount) =>
        _rewardText?.SetText(
            Quest!.Rewards.FirstReward?.Reward.TextForValue(amount) ?? StringUtils.BigNumberToString(amount), false);

    private void ApplyExtraReward(bool isMultiplied)
    {
        _xRewardSwitcher?.SwitchActivity(isMultiplied);
        if (isMultiplied) _extraRewardText?.SetText(_extraRewardTextFormat, Quest!.XRewardValue);
    }

    private void OnActionClicked()
    {
        var quest = Quest!;
        switch (quest.AnimatedState.Value)
        {
            case LevelQuestState.Progress when _calm is null:
                KeepCalm();
                quest.Config.Action.Interact(quest.Controller.Main, quest);
                break;
            case LevelQuestState.ReadyToCollect: Collect(quest); break;
        }
    }

    private void KeepCalm() => _calm = Tween.Wait(Calm, () => _calm = null).InRealTime();

    private void Collect(LevelQuestEntity quest)
    {
        // The panel shows the finished goal until it has gone.
        _questTime.StopFollowing();
        if (quest is { IsXReward.Value: true, Rewards.FirstReward: { } gift }
            && _extraRewardAnimation is not null && _extraRewardText is not null)
            LocalUtils.PlayLocalAnimatedNumber(_extraRewardAnimation, _extraRewardText.Transform.Position)
                .Text.SetText("+" + gift.Reward.TextForValue(quest.FullRewardAmount), false);
        quest.Collect((_rewardImages.Find(static image => image.Object.ActiveInHierarchy)?.Transform ?? Transform).Position);
    }
}
