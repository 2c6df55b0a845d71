using System.Globalization;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// One thing that the boost's button shows or does for a way to add time to the boost, such as an advert. It does nothing when
/// that way has no such thing.
/// </summary>
public abstract class InGameViewStateExt : OwnedPart<InGameBoosterViewState>
{
    public InGameBoosterViewState State => Owner;
}

/// <summary>Pays for the boost, and adds its time.</summary>
public sealed class PurchaseStateExt : InGameViewStateExt
{
    /// <summary>Pays for a boost; it also shows the price.</summary>
    [Authored] private MultiStateUiController _purchaseButton = null!;

    protected override void InitializeImpl() => this.Hear(_purchaseButton, Process);

    private void Process()
    {
        // The button of the next way to add time comes to the same place, and may cost a ticket: for a moment it answers no
        // press.
        State.Button.Object.RestFor();
        State.Entity?.ProcessPurchase(_purchaseButton.ChangeInfo);
    }
}

/// <summary>Opens the special offer that a boost's button shows in place of an advert.</summary>
public sealed class OfferStateExt : InGameViewStateExt
{
    [Authored] private Button _openOfferButton = null!;

    protected override void InitializeImpl()
    {
        if (State.Entity is IOfferEntity offer) this.Hear(_openOfferButton, offer.ShowOffer);
    }
}

/// <summary>Shows that the boost runs, and greets each new beginning.</summary>
public sealed class ActiveSwitchExt : InGameViewStateExt
{
    /// <summary>The part of the boost's view that is switched on while the boost runs.</summary>
    [Authored] private SwitchableUiElementBase? _activitySwitcher;

    /// <summary>Plays when time was added to the boost.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _successAnimation = new();

    /// <summary>Plays when the boost ends.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _deactivateAnimation = new();

    protected override void CreateImpl()
    {
        _successAnimation.Create();
        _deactivateAnimation.Create();
    }

    protected override void InitializeImpl()
    {
        _successAnimation.ForceHide();
        _deactivateAnimation.ForceHide();
        State.Button.InGameBooster.OnPurchased += _successAnimation.ShowSilent;
        this.AtEnd(() => State.Button.InGameBooster.OnPurchased -= _successAnimation.ShowSilent);
        if (_activitySwitcher is not null) this.Follow(State.Button.IsActive, _activitySwitcher.SwitchActivity);
        this.Hear(State.Button.IsActive, OnActiveChanged);
    }

    protected override void DisposeImpl()
    {
        _successAnimation.Close();
        _deactivateAnimation.Close();
    }

    private void OnActiveChanged(bool isActive)
    {
        if (!isActive) _deactivateAnimation.Show();
    }
}

/// <summary>Lets the boost's button move while the player can have the boost in this way.</summary>
public sealed class IdleAnimationInGameStateExt : InGameViewStateExt
{
    [Authored] private DynamicUiElementsSequence _idleAnimation = null!;

    protected override void CreateImpl() => _idleAnimation.Create();

    protected override void InitializeImpl() => _idleAnimation.AnimateShow();

    protected override void DisposeImpl() => _idleAnimation.AnimateHide();
}

/// <summary>Draws attention to the last seconds of the boost.</summary>
public sealed class FinishTimerStateExt : InGameViewStateExt
{
    [Authored] private FinishTimerComponent _finishTimer = null!;

    protected override void InitializeImpl() => _finishTimer.Initialize(State.Button);

    protected override void DisposeImpl() => _finishTimer.Dispose();
}

/// <summary>Says how many adverts are left before the boost has to rest.</summary>
public sealed class LimitedAdInGameStateExt : InGameViewStateExt
{
    [Authored] private TextUniversal _limitedText = null!;

    /// <summary>The text of the adverts for the boost: {0} are left of {1}.</summary>
    [Authored(Text = true)] private string _limitedTextFormat = "{0}/{1}";

    protected override void InitializeImpl()
    {
        if (State.Entity is LimitedAdInGameBoosterEntity limited)
            this.Follow(
                limited.SaveData.LimitedLeft, left => _limitedText.SetText(_limitedTextFormat, left, limited.MaxWatchCount));
    }
}

/// <summary>Says when adverts can make the boost longer again.</summary>
public sealed class RestTimeStateExt : InGameViewStateExt
{
    [Authored] private TextUniversal? _restText;

    /// <summary>How the time until the next adverts for the boost is written.</summary>
    [Authored] private TimeVisualizeInfo _timeVisualize = new();

    /// <summary>
    /// Answers a press while there are no adverts for the boost: as long as the boost runs, the button shows the time of that.
    /// </summary>
    [Authored] private ClosedButton? _answer;

    /// <summary>
    /// What the boost's closed button says when it is pressed: {0} is the time until the next adverts for the boost.
    /// </summary>
    [Authored(Text = true)] private string _answerFormat = "{0}";

    protected override void InitializeImpl()
    {
        if (State.Entity is IRestEntity resting) this.Follow(resting.RestTime, Write);
    }

    private void Write(TimeSpan left)
    {
        _restText?.SetTime(left, _timeVisualize);
        _answer?.Words = Texts.Format(_answerFormat, TimeSpanUtils.TimeToString(left, _timeVisualize));
    }
}

/// <summary>Lights a dot while this way to add time to the boost asks for attention.</summary>
public sealed class NotificationStateExt : InGameViewStateExt
{
    [Authored] private IndicatorComponent _indicator = null!;

    protected override void InitializeImpl()
    {
        if (State.Entity is not INotificationEntity notifying) return;
        _indicator.Initialize();
        this.Follow(notifying.IsNotification, isNotification => _indicator.IsNotification.Value = isNotification);
    }

    protected override void DisposeImpl() => _indicator.Dispose();
}

/// <summary>Shows how much time of the boost is left of all that can be gathered.</summary>
public sealed class ProgressStateExt : InGameViewStateExt
{
    [Authored] private ProgressUiElementBase _progress = null!;

    protected override void InitializeImpl()
    {
        if (State.Entity is IProgressEntity progressing) this.Follow(progressing.EntityProgress, _progress.ApplyProgress);
    }
}

/// <summary>Says how many minutes of the boost one press adds.</summary>
public sealed class TimePurchaseViewStateExt : InGameViewStateExt
{
    [Authored] private TextUniversal _timeText = null!;

    /// <summary>The text of time that is for sale: {0} are the minutes.</summary>
    [Authored(Text = true)] private string _timeTextFormat = "{0}";

    /// <summary>How many decimals the minutes have.</summary>
    [Authored] private string _minutesFormat = "0.#";

    protected override void InitializeImpl()
    {
        if (State.Entity is IAddTimeEntity adding) this.Follow(adding.RealDuration, Write);
    }

    private void Write(TimeSpan duration) =>
        _timeText.SetText(_timeTextFormat, duration.TotalMinutes.ToString(_minutesFormat, CultureInfo.InvariantCulture));
}
