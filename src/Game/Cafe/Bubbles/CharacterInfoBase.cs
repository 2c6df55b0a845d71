using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>
/// Something that appears above a guest or worker: an order, a mood, a bar. Its template is used again and again.
/// </summary>
public abstract class CharacterInfoBase : Component, ICanvasVisual, IPlacement, IFollower
{
    /// <summary>Keeps taps from the level while the bubble is there.</summary>
    [Authored(Own = true)] private CanvasGroup? _canvasGroup;

    /// <summary>Names the bubble's place in the statistics.</summary>
    [Authored] private string _analyticsPlacement = "";

    /// <summary>Whether the bubble is a template, of which each figure gets a copy. Off, it belongs to its figure.</summary>
    [Authored] public bool IsPoolable { get; private set; } = true;

    /// <summary>Plays when the bubble comes and goes.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showAnimation = new();

    /// <summary>Shows and hides the widgets inside the bubble together with it.</summary>
    [Authored] private ScreenComponentCaller _componentCaller = new();

    private readonly Action<float> _setIdle;
    private float _idle;

    /// <summary>Measures how long the bubble is kept. Made once, since the staff's work is measured by it all the time.</summary>
    private Tween? _idleTween;
    private Action? _idleCallback;

    protected CharacterInfoBase() => _setIdle = value => SetIdleProgress(_idle = value);

    public virtual CanvasVisualAnalyticsData CanvasAnalyticsData => new(_analyticsPlacement, AnalyticsKeys.Ui.ClickOpenReason);

    public virtual Component CanvasBehaviour => this;

    public virtual ScreenComponentCaller? ComponentCaller => _componentCaller;

    public virtual CanvasVisualShowInfo? ShowData { get; protected set; }

    public virtual string Placement
    {
        get => _analyticsPlacement;
        set { }
    }

    /// <summary>Whether the bubble is shown for a limited time just now.</summary>
    public bool IsIdleActive => _idleTween is { IsAlive: true };

    public virtual void Initialize()
    {
        _showAnimation.Show();
        _componentCaller.Show(this);
        SwitchInput(true);
    }

    public void Hide(Action? callback, bool isForce)
    {
        SwitchInput(false);
        HideImpl();
        if (_componentCaller.IsInitialized) _componentCaller.Hide();
        // The bubble is hidden last: the callback may put this very bubble to use again.
        _showAnimation.Hide(callback, isForce);
    }

    /// <summary>Takes the bubble away now; what it still had to call is forgotten.</summary>
    public void Dispose()
    {
        this.StopFollowing();
        _idleTween?.Kill();
        _idleCallback = null;
        _showAnimation.Close();
        SwitchActivity(false);
        DisposeImpl();
        if (IsPoolable) PoolUtils.ReturnObject(this);
    }

    /// <summary>
    /// Keeps the bubble for a time, and calls back at the end. Subclasses can show how much of the time is over.
    /// </summary>
    public void IdleOnTime(float duration, Action callback)
    {
        _idleCallback = callback;
        _setIdle(0);
        _idleTween ??= Tween.To(() => _idle, _setIdle, 1, duration).WithEase(Ease.Linear).OnComplete(FinishIdle);
        _idleTween.Restart(duration);
    }

    /// <summary>Ends the time for which the bubble is kept; without one nothing happens.</summary>
    public void ForceFinishIdle()
    {
        if (!IsIdleActive) return;
        _idleTween!.Kill();
        _setIdle(1);
        FinishIdle();
    }

    public void SwitchActivity(bool isActive) => Object.Active = isActive;

    public void SwitchInput(bool isActive)
    {
        if (_canvasGroup is not null) _canvasGroup.BlocksPointer = isActive;
    }

    protected override void OnCreated()
    {
        _componentCaller.Root ??= Object;
        _showAnimation.Create();
    }

    protected virtual void HideImpl() { }

    protected virtual void DisposeImpl() { }

    /// <param name="value">How much of the bubble's time is over, from 0 to 1.</param>
    protected virtual void SetIdleProgress(float value) { }

    private void FinishIdle()
    {
        // The callback is forgotten first: it may let the bubble stay for another time.
        var callback = _idleCallback;
        _idleCallback = null;
        callback?.Invoke();
    }
}
