using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>How far a chest is opened.</summary>
public enum RewardPopupChestState
{
    None = 0,
    OpeningChest = 1,
    ShowRewards = 2,
    Collecting = 3,
    Collected = 4,
}

/// <summary>
/// A chest that the player opens in a popup: it comes, springs open, shows what lay in it, and lets that fly to its counters. It
/// only shows: whoever hears <see cref="OnStartOpening"/> gives the rewards.
/// </summary>
public sealed class RewardChestUiController : Component, IFollower
{
    private const string OpenTrigger = "Open";
    private const string DisappearTrigger = "Disappear";
    private const string Purpose = "chest";

    /// <summary>Game seconds from the press until the first reward comes out.</summary>
    [Authored] private float _openChestDuration = 1;

    /// <summary>Whether the rewards fly to their counters at the end.</summary>
    [Authored] private bool _withCollectAnimation = true;

    /// <summary>Whether the popup stays until they have landed.</summary>
    [Authored] private bool _shouldAwaitCollect;

    /// <summary>Knows "Open" and "Disappear"; the first comes again for each reward that is shown by itself.</summary>
    [Authored] public Animator Animator { get; private set; } = null!;

    [Authored] private DynamicShowHideUiElementsSequence _chestAppearAnimation = new();

    [Authored] private DynamicShowHideUiElementsSequence _chestOpenAnimation = new();

    /// <summary>Plays when the chest makes way for what lay in it.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showFinishAnimation = new();

    /// <summary>On while a press shows the rewards faster.</summary>
    [Authored] private SwitchableUiElementBase? _skipRewardSwitcher;

    /// <summary>On while the chest is closed.</summary>
    [Authored] private SwitchableUiElementBase? _openSwitcher;

    /// <summary>On while the player may close the popup.</summary>
    [Authored] private SwitchableUiElementBase? _canCloseSwitcher;

    [Authored] private Button? _skipRewardButton;

    /// <summary>Opens the chest; left out, it opens by itself.</summary>
    [Authored] private Button? _openButton;

    [Authored] private Button? _closeButton;

    /// <summary>Shows and hides the widgets of the chest together with it.</summary>
    [Authored] private ScreenComponentCaller _componentCaller = new();

    /// <summary>What happens when all rewards are shown.</summary>
    [Authored] private RewardChestUiImpl _impl = new DefaultRewardChestUiImpl();

    /// <summary>How the rewards are shown.</summary>
    [Authored] private ChestRewardsImpl _rewardsImpl = null!;

    /// <summary>Variants add theirs in the other lists.</summary>
    [Authored] private List<RewardChestUiExt> _exts = [];

    [Authored] private List<RewardChestUiExt> _extsOverride1 = [];
    [Authored] private List<RewardChestUiExt> _extsOverride2 = [];

    private readonly ExtController<RewardChestUiExt> _currentExts;
    private bool _canOpenManually;
    private Routine? _openDelay;

    /// <summary>Tells one showing from the next: the chest comes back from its pool.</summary>
    private int _showing;

    public RewardChestUiController() => _currentExts = ExtController.Of<RewardChestUiExt, RewardChestUiController>(this);

    /// <summary>Raised when the chest is opened: now the rewards are the player's.</summary>
    public event Action? OnStartOpening;

    /// <summary>Raised when all rewards have been shown and taken.</summary>
    public event Action? OnFinishCollect;

    /// <summary>Raised when the player wants to leave.</summary>
    public event Action? OnCloseEvent;

    public IReadOnlyList<CommonRewardEntity> Rewards { get; private set; } = [];

    /// <summary>The chests that are opened together, the best one first; none for packs and the like.</summary>
    public IReadOnlyList<LocalChestReward> Chests { get; private set; } = [];

    public ResourceChangeInfo ChangeInfo { get; private set; }

    public ICanvasVisual VisualRoot { get; private set; } = null!;

    public RewardPopupChestState State { get; private set; }

    /// <summary>Whether all rewards come out at once.</summary>
    public bool IsQuick { get; private set; }

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => _currentExts.TryGetExt(out ext);

    public void Initialize(IReadOnlyList<CommonRewardEntity> rewards, ChestTovraRewardPopupShowInfo info, TovraRewardPopup popup)
    {
        _showing++;
        (Rewards, VisualRoot, State, IsQuick) = (rewards, popup, RewardPopupChestState.None, info.IsQuick);
        Chests = info.Chests;
        ChangeInfo = new ResourceChangeInfo(popup.Placement, Purpose, Purpose);
        _canOpenManually = _openButton is not null && !info.IsAutoOpen;
        _componentCaller.Show(popup);
        _skipRewardSwitcher?.SwitchActivity(false);
        _openSwitcher?.SwitchActivity(_canOpenManually);
        this.Hear(_skipRewardButton, SkipPressed);
        if (_canOpenManually) this.Hear(_openButton, Open);
        this.Hear(_closeButton, Close);
        _impl.Initialize(this);
        _canCloseSwitcher?.SwitchActivity(info.CanClose);
        _rewardsImpl.Initialize();
        _currentExts.Initialize();
        _showFinishAnimation.ForceHide();
        _chestOpenAnimation.ForceHide();
        _chestAppearAnimation.Show(FinishAppear);
    }

    /// <summary>Stops all animations and waits, but leaves the chest on the screen.</summary>
    public void Stop()
    {
        this.StopFollowing();
        _showing++;
        _openDelay?.Stop();
    }

    public void Dispose()
    {
        Stop();
        _chestAppearAnimation.Close();
        _chestOpenAnimation.Close();
        _showFinishAnimation.Close();
        _componentCaller.Hide();
        _impl.Dispose();
        _rewardsImpl.Dispose();
        _currentExts.Dispose();
        (Rewards, VisualRoot) = ([], null!);
    }

    /// <summary>After a while the next reward comes out.</summary>
    public void PlayOpen()
    {
        State = RewardPopupChestState.OpeningChest;
        Animator.SetTrigger(OpenTrigger);
        _openDelay = DelayManager.Instance.ExecuteInTime(_openChestDuration, ProcessOpen);
    }

    public void EnableSkipReward() => _skipRewardSwitcher?.SwitchActivity(true);

    public void DisableSkipReward() => _skipRewardSwitcher?.SwitchActivity(false);

    /// <summary>The chest makes way for everything that lay in it.</summary>
    public void PreRewardsShowFinish()
    {
        Animator.SetTrigger(DisappearTrigger);
        _showFinishAnimation.Show();
    }

    /// <summary>Called when all rewards are shown.</summary>
    public void RewardsShowFinish()
    {
        DisableSkipReward();
        _impl.RewardsShowFinish();
        foreach (var ext in _currentExts.Exts) ext.ShowAll();
        _canCloseSwitcher?.SwitchActivity(true);
    }

    /// <summary>Lets the rewards fly to their counters, and ends the showing.</summary>
    public async Task Complete()
    {
        if (State is RewardPopupChestState.Collecting or RewardPopupChestState.Collected) return;
        var showing = _showing;
        await CollectRewards();
        if (showing != _showing) return;
        State = RewardPopupChestState.None;
        OnFinishCollect?.Invoke();
    }

    protected override void OnCreated()
    {
        _componentCaller.Root ??= Object;
        _chestAppearAnimation.Create();
        _chestOpenAnimation.Create();
        _showFinishAnimation.Create();
        foreach (var exts in (ReadOnlySpan<List<RewardChestUiExt>>)[_exts, _extsOverride1, _extsOverride2])
            _currentExts.AddExts(exts);
        _currentExts.Create();
        _rewardsImpl.Create(this);
    }

    private void FinishAppear()
    {
        if (!_canOpenManually) Open();
    }

    private void Open()
    {
        if (State != RewardPopupChestState.None) return;
        _chestAppearAnimation.ForceShow();
        _chestOpenAnimation.Show();
        PlayOpen();
        _openSwitcher?.SwitchActivity(false);
        _canCloseSwitcher?.SwitchActivity(false);
        EnableSkipReward();
        OnStartOpening?.Invoke();
    }

    private void ProcessOpen()
    {
        State = RewardPopupChestState.ShowRewards;
        foreach (var ext in _currentExts.Exts) ext.ProcessOpen();
        _rewardsImpl.ProcessOpen();
    }

    private void SkipPressed()
    {
        DisableSkipReward();
        if (State == RewardPopupChestState.ShowRewards) _rewardsImpl.SkipShow();
        else if (State == RewardPopupChestState.OpeningChest && _openDelay is { IsDone: false } delay)
        {
            delay.Stop();
            ProcessOpen();
        }
    }

    private async Task CollectRewards()
    {
        State = RewardPopupChestState.Collecting;
        if (_withCollectAnimation)
        {
            var views = _rewardsImpl.RewardsUi.ToArray();
            if (_shouldAwaitCollect)
                await Task.WhenAll(views.Select(view => view.CollectAwait(ChangeInfo, shouldCollectReward: false)));
            else foreach (var view in views) view.Collect(ChangeInfo, shouldCollectReward: false);
        }
        State = RewardPopupChestState.Collected;
    }

    private void Close() => OnCloseEvent?.Invoke();
}
