using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.States;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// A mission in the list. A press on it helps the player where that is possible; the reward of a mission that is done can be
/// collected.
/// </summary>
public sealed class MissionsUiElement : Component, IFollower
{
    /// <summary>What the statistics call the button that takes the reward.</summary>
    public const string CollectPurpose = "mission_button";

    [Authored] private Image _iconImage = null!;
    [Authored] private TextUniversal _nameText = null!;
    [Authored] private TextUniversal _progressText = null!;

    /// <summary>The text of a mission's progress: {0} of {1} are done.</summary>
    [Authored] private string _progressTextFormat = "{0} / {1}";

    /// <summary>The bar that fills with the mission's progress.</summary>
    [Authored] private Image _progressImage = null!;

    /// <summary>Fills with the stages that are collected.</summary>
    [Authored] private Image? _stagesImage;

    [Authored] private Image _rewardImage = null!;
    [Authored] private TextUniversal _rewardText = null!;

    /// <summary>How the row looks in each state.</summary>
    [Authored] private SwitcherValueContainer<TaskState> _stateInfos = new();

    [Authored] public Button CollectButton { get; private set; } = null!;
    [Authored] private Button _infoButton = null!;

    /// <summary>Plays when the reward is taken.</summary>
    [Authored] private GameImpactInfo _feast = new();

    /// <summary>Seconds for which the row stays as it is after that: a second press is meant for the reward.</summary>
    private const float Calm = 0.7f;

    /// <summary>Seconds in which other rows take no press: one of them may have moved to where the collected one was.</summary>
    private const float CalmOfOthers = 1.6f;

    private ICanvasVisual _visualRoot = null!;
    private ResourceChangeInfo _change;
    private Tween? _calm;

    /// <summary>Raised when the reward is being taken.</summary>
    public event Action<MissionsUiElement>? OnCollect;

    /// <summary>The shown mission; none while the row is empty.</summary>
    public StagedTask? Entity { get; private set; }

    /// <param name="change">Where and why the player takes the mission's reward, for the statistics.</param>
    public void Initialize(StagedTask mission, ICanvasVisual visualRoot, ResourceChangeInfo change)
    {
        (Entity, _visualRoot, _change) = (mission, visualRoot, change);
        _iconImage.Sprite = mission.Icon;
        mission.OnCollectedEvent += Refresh;
        this.AtEnd(() => mission.OnCollectedEvent -= Refresh);
        this.Hear(mission.State, RefreshState);
        this.Hear(mission.RealProgress, WriteProgress);
        this.Follow(mission.AnimatedProgress, progress => _progressImage.Amount = progress / mission.Target);
        Refresh();
        this.Hear(CollectButton, Collect);
        this.Hear(_infoButton, ShowInfo);
        mission.CanChangeAnimatedProgress.Value = true;
    }

    public void Dispose()
    {
        if (Entity is not { } mission) return;
        _calm?.Kill();
        _calm = null;
        OnCollect = null;
        this.StopFollowing();
        mission.CanChangeAnimatedProgress.Value = false;
        Entity = null;
    }

    /// <summary>Takes the reward if the mission is done.</summary>
    public void Collect()
    {
        if (Entity!.TaskState != TaskState.ReadyToCollect) return;
        Rest(Calm);
        OnCollect?.Invoke(this);
        // The reward's flight starts before the reward is given: the counter waits for what flies to it.
        Entity.RewardEntity.TryPlayAnimation(
            RewardAnimationInfo.None, new CurrencyAnimationSpawnInfo(_rewardImage.Transform.Position, null));
        Entity.TryCollect(_change);
        _feast.Impact();
    }

    /// <summary>Takes no press for a moment, since a reward was taken beside it.</summary>
    public void RestBeside() => Rest(CalmOfOthers);

    private void Rest(float seconds)
    {
        _infoButton.Enabled = false;
        _calm?.Kill();
        _calm = Tween.Sequence().AppendWait(seconds).AppendCall(() =>
        {
            _calm = null;
            RefreshState();
        }).InRealTime();
    }

    private void Refresh()
    {
        var mission = Entity!;
        _nameText.SetText(mission.Name, mission.Target, mission.TaskConfig.Impl.Name);
        _rewardImage.Sprite = mission.RewardEntity.UiInfo(RewardUiElementTag.DailyMissionsMainReward).Sprite;
        _rewardText.SetText(mission.RewardEntity.ValueText, true);
        if (_stagesImage is not null) _stagesImage.Amount = mission.CollectedShare;
        RefreshState();
        WriteProgress();
    }

    /// <summary>A mission that is done for today makes way for those that are not.</summary>
    private void RefreshState()
    {
        _stateInfos.ApplyState(Entity!.TaskState);
        if (_calm is not null) return;
        _infoButton.Enabled = Entity.TaskState == TaskState.Progress && Entity.TaskConfig.CanInteract;
        if (Entity.TaskState == TaskState.Completed && IsInTheWay()) Object.SiblingIndex = int.MaxValue;
    }

    private bool IsInTheWay() => Object.Parent!.Children.Skip(Object.SiblingIndex + 1)
        .Any(static other => other.Get<MissionsUiElement>()?.Entity is { TaskState: not TaskState.Completed });

    private void WriteProgress() => _progressText.SetText(_progressTextFormat, Entity!.CurrentProgress, Entity.Target);

    /// <summary>Shows the player where to do it; the window makes way for that.</summary>
    private void ShowInfo()
    {
        var task = Entity!.TaskConfig;
        (_visualRoot as PopupBase)?.ClosePopup();
        task.Interact();
    }
}
