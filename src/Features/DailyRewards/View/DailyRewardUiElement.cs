using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.DailyRewards;

/// <summary>One day of the calendar with the gift that it brings. A press takes the gift.</summary>
public sealed class DailyRewardUiElement : Component, IFollower
{
    private const string CollectPlacement = "calendar";

    [Authored] private TextUniversal _indexText = null!;

    /// <summary>The text on a day of the calendar, with {0} for its number.</summary>
    [Authored(Text = true)] private string _indexTextFormat = "{0}";

    [Authored] private Button _completeButton = null!;
    [Authored] private RewardSpawner _spawner = new RewardViewSpawnInfo();

    /// <summary>What is shown in each state of the calendar's day.</summary>
    [Authored] private SwitcherValueContainer<DailyRewardState> _infos = new();

    /// <summary>On while the calendar shows this day as a large leaf: its place in the week is free then.</summary>
    [Authored] private SwitchableUiElementBase? _leafSwitcher;

    /// <summary>Shows and hides the small controls within a day of the calendar, together with the day.</summary>
    [Authored] private ScreenComponentCaller _componentCaller = new();

    /// <summary>A line that stands between two rewards of the calendar's day.</summary>
    [Authored] private Rectangle? _rewardSeparator;

    [Authored] private IndicatorComponent? _indicator;

    private readonly List<Rectangle> _separators = [];

    public DailyRewardEntity Entity { get; private set; } = null!;

    public void Initialize(DailyRewardEntity day, DailyRewardPopup popup)
    {
        Entity = day;
        _componentCaller.ShowFor(this, Object, popup);
        this.Hear(_completeButton, Collect);
        _indexText.SetText(_indexTextFormat, day.Index + 1);
        day.Rewards.HoldFor(this);
        _spawner.Spawn(day.Rewards, popup);
        if (_rewardSeparator is not null) Separate(_rewardSeparator);
        this.Follow(day.State, ApplyState);
    }

    /// <summary>Gives the rewards of the calendar's day to the player. The icons that fly are only for show.</summary>
    public void Collect()
    {
        if (Entity.State.Value != DailyRewardState.ReadyToCollect) return;
        var changeInfo = ResourceChangeInfo.Free(CollectPlacement, $"{CollectPlacement}_{Entity.Index}");
        ChestsHandler.Instance.AllShow.ShowGifts(() => _spawner.TryPlayAnimation(
            new RewardAnimationInfo(RewardCollectType.Immediate, changeInfo), CurrencyAnimationSpawnInfo.Default));
        Entity.Complete();
    }

    public void SwitchLeaf(bool isLeaf) => _leafSwitcher?.SwitchActivity(isLeaf);

    public void Dispose()
    {
        SwitchLeaf(false);
        this.StopFollowing();
        _spawner.DeSpawn();
        PoolUtils.ReturnAll(_separators);
    }

    private void Separate(Rectangle template)
    {
        foreach (var view in _spawner.RewardsUis.SkipLast(1).ToArray())
        {
            var separator = PoolUtils.GetFromPool(template, view.Object.Parent);
            separator.Object.SiblingIndex = view.Object.SiblingIndex + 1;
            _separators.Add(separator);
        }
    }

    private void ApplyState(DailyRewardState state)
    {
        _indicator?.SetNotification(state == DailyRewardState.ReadyToCollect);
        _infos.ApplyState(state);
        _completeButton.Interactable = state == DailyRewardState.ReadyToCollect;
    }
}
