using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

public sealed class OfflineRewardScreenShowInfo : PopupShowInfo
{
    public required OfflineRewardEntity Entity { get; init; }

    public required CommonRewardEntity RewardEntity { get; init; }

    /// <summary>The minutes away that are paid for.</summary>
    public required float MinutesOffline { get; init; }

    /// <summary>How long the player was away in truth.</summary>
    public TimeSpan Absence { get; init; }

    public OfflineRewardPopup? Popup { get; set; }
}

/// <summary>How the reward gets to the player.</summary>
public enum OfflineRewardCollectType
{
    /// <summary>The reward is there at once.</summary>
    Default = 0,

    /// <summary>The reward flies to its counter.</summary>
    FlyCurrency = 1,
}

/// <summary>Which press takes the plain reward, without a factor on it.</summary>
public enum CollectButtonType
{
    /// <summary>Only the collect button does. Whoever closes the popup in another way leaves the reward.</summary>
    Default = 0,

    /// <summary>Whatever closes the popup does.</summary>
    Close = 1,
}

/// <summary>A popup that greets a player who comes back with what was earned meanwhile. An advert makes more of it.</summary>
public sealed class OfflineRewardPopup : PopupBase
{
    public const string CloseCollectPurpose = "close";
    public const string DefaultCollectPurpose = "default";

    private const int Noon = 12;
    private const string FlightKey = "offline_reward";

    [Authored] private Button? _collectButton;

    /// <summary>Takes the multiplied reward.</summary>
    [Authored] private MultiStateUiController? _collectByAdButton;

    /// <summary>Does the same for a ticket while the other button asks for an advert, and the other way round.</summary>
    [Authored] private MultiStateUiController? _collectOtherwiseButton;

    [Authored] private TextUniversal _rewardText = null!;

    /// <summary>The text of the pay for the time away: {0} is the amount.</summary>
    [Authored(Text = true)] private string _rewardTextFormat = "{0}";

    [Authored] private TextUniversal? _rewardMultiplierText;
    [Authored] private TextUniversal? _otherMultiplierText;

    /// <summary>
    /// The text of the button for more of the night's pay: {0} is the factor, {1} a piece of the level's currency.
    /// </summary>
    [Authored(Text = true)] private string _rewardMultiplierTextFormat = "{0}";

    /// <summary>Stands on the multiplying button while a ticket takes the advert's place, and on the one beside it.</summary>
    [Authored(Text = true)] private string _ticketMultiplierTextFormat = "{0}";

    [Authored] private OfflineRewardCollectType _collectType;
    [Authored] private CollectButtonType _collectButtonType;

    /// <summary>Where the reward begins to fly.</summary>
    [Authored(Own = true)] private Transform _collectSpawnPoint = null!;

    /// <summary>
    /// The switch for the rising sun: on in the morning, but not in a level with evening, night or a sun of its own.
    /// </summary>
    [Authored] private SwitchableUiElementBase? _sunSwitcher;

    /// <summary>
    /// The free gifts that wait for the player: one press takes them together with the reward. Without room for them, they
    /// follow in a popup of their own.
    /// </summary>
    [Authored] private MorningGiftList? _gifts;

    [Authored] private List<OfflineRewardPopupExtBase> _exts = [];

    /// <summary>
    /// Windows that the player had left open. They make way for the greeting, so that one sees the farm, and come back
    /// afterwards.
    /// </summary>
    private readonly List<CanvasVisualBase> _covered = [];

    /// <summary>The people who greet the player here: their figures in the level are hidden meanwhile.</summary>
    private readonly List<CanvasGroup> _staff = [];

    /// <summary>What the popup shows; none any more once the reward is taken.</summary>
    private OfflineRewardScreenShowInfo? _info;

    /// <summary>The free gifts that are on show now.</summary>
    private MorningGiftList? _shownGifts;

    /// <summary>Listeners are forgotten at every hide.</summary>
    public event Action? OnCollected;

    public override void Create()
    {
        base.Create();
        foreach (var ext in _exts) ext.Create();
    }

    /// <summary>Gives the player so many times the reward and closes the popup. A second call gives nothing.</summary>
    public void Collect(double multiplier, ResourceChangeInfo changeInfo)
    {
        if (_info?.RewardEntity is not { } reward) return;
        _info = null;
        reward.Value *= multiplier;
        if (_collectType == OfflineRewardCollectType.Default) reward.Collect(changeInfo);
        else Fly(reward, changeInfo);
        _shownGifts?.TryGive(Placement);
        Listeners.Tell(OnCollected, this);
        ClosePopup();
    }

    protected override void ShowImpl()
    {
        if (ShowData is not OfflineRewardScreenShowInfo info) return;
        _info = info;
        UncoverFarm();
        HideStaff();
        _sunSwitcher?.SwitchActivity(CommonDateManager.Instance.LocalNow.Hour < Noon
            && Level.Current is not { Setup.HasLateSky: true });
        foreach (var ext in _exts) ext.SetInfo(info);
        info.Popup = this;
        _rewardText.SetText(_rewardTextFormat, info.RewardEntity.ValueText);
        WriteMultiplier();
        _collectByAdButton?.OnStateChangedEvent += WriteMultiplier;
        this.AtEnd(() => _collectByAdButton?.OnStateChangedEvent -= WriteMultiplier);
        if (_collectButtonType == CollectButtonType.Default) this.Hear(_collectButton, CollectDefault);
        foreach (var button in (MultiStateUiController?[])[_collectByAdButton, _collectOtherwiseButton])
            this.Hear(button, () => Collect(info.Entity.Config.RewardPopupMultiplier, button!.ChangeInfo));
        foreach (var ext in _exts) ext.Show();
        ShowGifts();
    }

    protected override void OnFormChanged()
    {
        if (_info is not null) ShowGifts();
    }

    protected override void CloseButtonClicked()
    {
        if (_collectButtonType == CollectButtonType.Close) Collect(1, ResourceChangeInfo.Free(Placement, CloseCollectPurpose));
    }

    protected override void HideImpl()
    {
        if (ShowData is not OfflineRewardScreenShowInfo) return;
        _info = null;
        foreach (var window in _covered) window.ScreenCanvas.Enabled = window.IsActive;
        _covered.Clear();
        foreach (var person in _staff) person.Alpha = 1;
        _staff.Clear();
        SwitchStalls(areSeen: true);
        foreach (var ext in _exts)
        {
            ext.StopFollowing();
            ext.Hide();
        }
        OnCollected = null;
        _shownGifts?.Leave();
    }

    protected override void HideFinishImpl() => _shownGifts?.Clear();

    private void ShowGifts()
    {
        _shownGifts?.Clear();
        _shownGifts = _gifts;
        SwitchStalls(areSeen: true);
        if (_shownGifts is null) return;
        // What has become free meanwhile would only be noticed some moments later.
        CommonDateManager.Instance.RefreshDate();
        var gifts = WaitingGifts.FindOnFarm();
        _shownGifts.Show(gifts, this);
        SwitchStalls(areSeen: gifts is null);
    }

    /// <summary>Behind a window that is high enough for gifts, only roofs and signs of the stalls would look out.</summary>
    private static void SwitchStalls(bool areSeen)
    {
        foreach (var station in Level.Current?.StationsController.Stations ?? [])
            station.Get<CanvasGroup>()?.Alpha = areSeen ? 1 : 0;
    }

    /// <summary>Whatever waits for the popup comes when all coins have landed: it would lie under them.</summary>
    private void Fly(CommonRewardEntity reward, ResourceChangeInfo changeInfo)
    {
        var shows = LocalGameManager.Instance.GameSequential.IsShowOn;
        shows.SetValue(FlightKey, reward.CanPlayAnimation);
        reward.TryPlayAnimation(
            new RewardAnimationInfo(RewardCollectType.Immediate, changeInfo),
            CurrencyAnimationSpawnInfo.Default with
            {
                SpawnPosition = _collectSpawnPoint.Position,
                AnimationCallback = () => shows.SetValue(FlightKey, false),
            });
    }

    private void WriteMultiplier()
    {
        if (_info is not { } info) return;
        var format = _collectByAdButton?.CurrentState is AdSkipMultiButtonStateComponent
            ? _ticketMultiplierTextFormat : _rewardMultiplierTextFormat;
        var times = (int)Math.Round(info.Entity.Config.RewardPopupMultiplier);
        _rewardMultiplierText?.SetText(format, times, LevelCurrencyIcon.TextTag);
        _otherMultiplierText?.SetText(_ticketMultiplierTextFormat, times, LevelCurrencyIcon.TextTag);
    }

    private void UncoverFarm()
    {
        _covered.AddRange(
            ScreensManager.AllVisualsIEnumeratorFromTop().Where(window => window != this && window is not LevelScreen));
        foreach (var window in _covered) window.ScreenCanvas.Enabled = false;
    }

    private void HideStaff()
    {
        if (Level.Current is not { } level) return;
        foreach (var person in level.Employees.SelectMany(static staff => staff.ImplsEnumerable<EmployeeImpl>()))
            if (person.Character.Get<CanvasGroup>() is { } look) _staff.Add(look);
        foreach (var person in _staff) person.Alpha = 0;
    }

    private void CollectDefault() => Collect(1, ResourceChangeInfo.Free(Placement, DefaultCollectPurpose));
}
