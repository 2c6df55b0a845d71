using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>One food in the shop: how far it is, how much of it the player has, and who eats it.</summary>
public sealed class FeedableShopUiElement : Component, IFollower
{
    private const string FailTag = "Default";

    [Authored] private Image? _icon;

    /// <summary>Time that is added to the time which the food shop shows for an animal's food.</summary>
    [Authored] private TimeInfo _timerOffsetInfo;

    [Authored] private TextUniversal _timerText = null!;
    [Authored] private Image _timerProgress = null!;

    /// <summary>Shows the food for animals, with its picture.</summary>
    [Authored] private RewardView _reward = null!;

    /// <summary>How the time that is shown beside an animal's food is written, with {0} for the time.</summary>
    [Authored] private string _timeTextFormat = "{0}";

    [Authored] private TimeVisualizeInfo _timeFormat = new();

    /// <summary>Says when the food's animal gets hungry for the first time.</summary>
    [Authored] private TextUniversal? _lockReasonText;

    /// <summary>Ends the cooking at once.</summary>
    [Authored] private MultiStateUiController _skipButton = null!;

    [Authored] public Button CollectButton { get; private set; } = null!;

    /// <summary>The point from which the portion of food flies.</summary>
    [Authored] private Transform _startFlyCurrencyPoint = null!;

    [Authored] private IndicatorComponent? _indicatorComponent;

    /// <summary>What the card of an animal's food shows in each state of the cooking.</summary>
    [Authored] private CustomSwitcherValueContainer<StateInfo, FeedableCookState> _stateInfos = new();

    /// <summary>Shows and hides the widgets on the food's card in the shop together with it.</summary>
    [Authored] private ScreenComponentCaller _componentCaller = new();

    /// <summary>The card of the animal that eats the food.</summary>
    [Authored] private FeedableAnimalCard? _card;

    private FeedableCurrencyShopPopup _popup = null!;

    public FeedableCurrencyInfo CurrencyInfo { get; private set; } = null!;

    public FeedableCookInfo CookInfo { get; private set; } = null!;

    public void Initialize(FeedableCurrencyInfo info, FeedableCurrencyShopPopup popup)
    {
        (CurrencyInfo, CookInfo, _popup) = (info, info.Handler.CurrentCookInfo.Value!, popup);
        _componentCaller.ShowFor(this, Object, popup);
        if (CookInfo.FailCondition is { } reason) _lockReasonText?.SetCondition(reason, FailTag);
        _reward.Initialize(info.BaseRewardEntity, popup, null);
        _skipButton.PurposeExt = info.Handler.AnalyticsName;
        this.Hear(_skipButton, info.Handler.SetCookReady);
        this.Hear(CollectButton, OnCollectButtonClicked);
        this.Follow(CookInfo.CanCollect, canCollect => _indicatorComponent?.SetNotification(canCollect));
        this.Follow(CookInfo.CookState, ShowState);
        this.Follow(CookInfo.TimeLeftCook, ShowTime);
        _card?.Initialize(info.Handler, popup);
    }

    public void TryCollect()
    {
        if (!CookInfo.CanCollect.Value) return;
        // The skip button takes the place of the button that was pressed, and may cost a ticket: for a moment it answers no
        // press.
        _skipButton.Object.RestFor();
        CurrencyInfo.Handler.PlayCookCollect(
            new CurrencyAnimationSpawnInfo(_startFlyCurrencyPoint.Position, null) { SpawnRoot = _popup.SpawnCurrencyRoot },
            new ResourceChangeInfo(_popup.VisualAnalyticsId));
    }

    public void Dispose()
    {
        this.StopFollowing();
        _card?.Dispose();
        _reward.Dispose();
    }

    private void OnCollectButtonClicked()
    {
        TryCollect();
        CanvasVisualUtils.SendAction(_popup, CurrencyInfo.Handler.AnalyticsName);
    }

    private void ShowState(FeedableCookState state)
    {
        if (_stateInfos.ApplyState(state) is { } info) _icon?.Object.Active = info.IconState;
    }

    private void ShowTime(TimeSpan left)
    {
        _timerProgress.Amount = (float)(1 - CookInfo.CookProgress);
        if (left > TimeSpan.Zero) _timerText.SetTime(_timeTextFormat, left + _timerOffsetInfo.Time, _timeFormat);
    }

    public sealed class StateInfo : StateSwitchableInfo
    {
        /// <summary>Whether the food's picture is there.</summary>
        [Authored] public bool IconState { get; private set; } = true;
    }
}
