using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.LadderRewards;

public sealed class LadderRewardsPopupShowInfo : PopupShowInfo
{
    public required LadderRewardsEntity Entity { get; init; }
}

/// <summary>The window that tells how ladders work.</summary>
public sealed class LadderRewardsInfoPopup : PopupBase;

/// <summary>The window that shows a ladder with all its steps.</summary>
public sealed class LadderRewardsPopup : PopupBase
{
    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    /// <summary>What is shown until the ladder's time is over.</summary>
    [Authored] private SwitchableUiElementBase _timerSwitcher = null!;

    [Authored] private TextUniversal _progressText = null!;

    /// <summary>The text on the way to the ladder's last reward: {0} of {1} steps are taken.</summary>
    [Authored(Text = true)] private string _progressTextFormat = "{0} / {1}";

    [Authored] private Button _infoButton = null!;

    /// <summary>Takes all gifts up to the first that has a price.</summary>
    [Authored] private Button _collectAllButton = null!;

    /// <summary>What is shown while several gifts can be taken at once.</summary>
    [Authored] private SwitchableUiElementBase _collectAllSwitcher = null!;

    /// <summary>The rows of the steps, from below; each ladder that this window shows has as many.</summary>
    [Authored] private List<RewardInfoUiElement> _elements = [];

    /// <summary>Scrolls a ladder with more steps than there is room for.</summary>
    [Authored] private CustomScrollRect? _scroll;

    /// <summary>How many steps the window could scroll to in a second.</summary>
    [Authored] private float _scrollFocusSpeed = 2.5f;

    private LadderRewardsEntity? _entity;
    private Routine? _scrolling;

    internal int StepsCount => _elements.Count;

    /// <summary>The step that can be taken now; none when all are taken.</summary>
    public RewardInfoUiElement? AvailableElement =>
        _elements.Find(static step => step.Info?.State.Value == RewardInfoState.Available);

    /// <summary>Scrolls to the step at which the player can go on.</summary>
    public void FocusOnAvailable()
    {
        if (AvailableElement is not { } step) return;
        _scrolling?.Stop();
        if (_scroll is null) step.Focus();
        else _scrolling = StartRoutine(ScrollViewFocusFunctions.FocusOnItemCoroutine(
            _scroll, step.Rectangle, _scrollFocusSpeed, step.Focus));
    }

    protected override void ShowImpl()
    {
        this.Hear(_infoButton, static () => ScreensManager.Instance.ShowPopup<LadderRewardsInfoPopup>());
        if (ShowData is not LadderRewardsPopupShowInfo info) return;
        var ladder = _entity = info.Entity;
        if (ladder.Infos.Count != _elements.Count)
            Log.Error(
                $"{Object.Name} shows {_elements.Count} steps, but the ladder {ladder.Config.Id} has {ladder.Infos.Count}: number of elements does not match the config");
        foreach (var (element, step) in _elements.Zip(ladder.Infos)) element.Initialize(step, this);
        this.Follow(ladder.Timer, ShowTime);
        this.Hear(_collectAllButton, CollectAll);
        ladder.OnRewardCollected += ShowProgress;
        this.AtEnd(() => ladder.OnRewardCollected -= ShowProgress);
        ShowProgress();
        // One frame later the layout has placed the steps of the ladder of rewards.
        if (_scroll is not null) DelayManager.Instance.ExecuteInOneFrame(JumpToAvailable);
    }

    protected override void HideFinishImpl()
    {
        foreach (var element in _elements) element.Dispose();
        _entity = null;
    }

    private void JumpToAvailable()
    {
        if (AvailableElement is { } step) ScrollViewFocusFunctions.FocusOnItem(_scroll!, step.Rectangle);
    }

    private void ShowTime(TimeSpan left)
    {
        _timerText.SetTime(left, _timerInfo);
        _timerSwitcher.SwitchActivity(left > TimeSpan.Zero);
    }

    private void ShowProgress()
    {
        _progressText.SetText(_progressTextFormat, _entity!.SaveData.AvailableRewardIndex, _entity.Infos.Count);
        _collectAllSwitcher.SwitchActivity(CountFree() > 1);
    }

    private int CountFree() => _entity!.Infos.Skip(_entity.SaveData.AvailableRewardIndex)
        .TakeWhile(static step => step.UnlockInfo is FreeMultiStateInfo).Count();

    private void CollectAll()
    {
        for (var left = CountFree(); left > 0; left--) AvailableElement?.MultiButton.CurrentState?.Press();
    }
}
