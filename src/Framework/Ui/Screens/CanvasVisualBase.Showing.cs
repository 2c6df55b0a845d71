using Farmstead.Core;

namespace Farmstead.Ui;

// Its way from hidden to shown and back. A hook or listener that fails is logged and does not leave the player before a window
// that neither opens nor closes.
public abstract partial class CanvasVisualBase
{
    private bool _isCreated;

    /// <summary>A hide has begun and not come to its end.</summary>
    private bool _isHiding;

    /// <summary>Shows it, unless it is shown already. One that is just disappearing has done so before it appears anew.</summary>
    public void Show(CanvasVisualShowInfo request)
    {
        CompleteHide();
        SwitchVisibility(true);
        if (!_isCreated)
        {
            _isCreated = true;
            _componentCaller.CheckState(ScreenComponentCaller.State.Created, this);
        }
        if (IsActive) return;

        ShowData = request;
        // The widgets measure themselves as they will stand in the end.
        if (IsShowAnimated) _showHideAnimation.ShowAnimation!.ForceSetTargetValue(AnimationTargetValueType.Target);
        Guard(PreShowImpl);
        IsActive = true;
        CanvasExts.Initialize();
        _componentCaller.Show(this);
        SwitchScreenActivity(true, request.ShouldShowWithAnimation);
        CanvasAnalyticsData = new CanvasVisualAnalyticsData(VisualAnalyticsId, request.OpenReason);
        if (_canSendAnalytics) CanvasVisualUtils.SendOpen(this);
        Guard(ShowImpl);
        Raise(ref OnShown);
        Raise(OnShownGlobal);
    }

    public void Hide() => HideScreen(ScreenBaseHideInfo.Default);

    /// <summary>
    /// Hides it. Asked again while it disappears, it goes on doing so, or is gone at once if that is asked for.
    /// </summary>
    public void HideScreen(ScreenBaseHideInfo request)
    {
        if (!IsActive && !request.IsCreationHide) return;
        if (_isHiding)
        {
            if (!request.ShouldHideWithAnimation) CompleteHide();
            return;
        }
        HideData = request;
        _isHiding = true;
        if (!request.IsCreationHide) LeaveWidgets();
        Raise(ref OnStartHide);
        Raise(OnStartHideGlobal);
        if (!request.IsCreationHide)
        {
            if (_canSendAnalytics) CanvasVisualUtils.SendClose(this);
            Guard(HideImpl);
        }
        // A listener may have shown it again.
        if (_isHiding) SwitchScreenActivity(false, request.ShouldHideWithAnimation && !_shouldAlwaysHideWithoutAnimation);
    }

    /// <summary>Ends a hide that is still animated: it is gone when this returns.</summary>
    public void CompleteHide()
    {
        if (_isHiding) FinishHide();
    }

    /// <summary>Switches its looks at once, without telling its widgets and listeners.</summary>
    public void SwitchActivityCompletely(bool isActive)
    {
        SwitchInput(isActive);
        if (isActive) _showHideAnimation.ForceShow();
        else _showHideAnimation.Close();
        SwitchVisibility(isActive);
    }

    /// <summary>Before the widgets are shown.</summary>
    protected virtual void PreShowImpl() { }

    /// <summary>When everything stands; the animation has just begun.</summary>
    protected virtual void ShowImpl() { }

    /// <summary>When the animation of a show has come to its end; never without one.</summary>
    protected virtual void InvokeShowCallback() { }

    /// <summary>Before the widgets are hidden.</summary>
    protected virtual void HideStartImpl() { }

    /// <summary>When the widgets are hidden and the animation is about to begin.</summary>
    protected virtual void HideImpl() { }

    /// <summary>When it has disappeared.</summary>
    protected virtual void HideFinishImpl() { }

    private void LeaveWidgets()
    {
        this.StopFollowing();
        Guard(HideStartImpl);
        _componentCaller.Hide();
        CanvasExts.Dispose();
        foreach (var listener in _pointerListeners) listener.ForcePointerUp();
    }

    private void SwitchScreenActivity(bool isActive, bool withAnimation)
    {
        if (isActive || _shouldTurnOffRaycasterBeforeAnimating) SwitchInput(isActive);
        var isAnimated = withAnimation && _showHideAnimation.IsValid;
        if (isActive)
        {
            if (isAnimated) _showHideAnimation.Show(InvokeShowCallback);
            else _showHideAnimation.ForceShow();
        }
        else if (isAnimated) _showHideAnimation.Hide(FinishHide);
        else FinishHide();
    }

    private void FinishHide()
    {
        SwitchInput(false);
        _showHideAnimation.Close();
        Guard(HideFinishImpl);
        ShowData = null;
        _isHiding = false;
        IsActive = false;
        SwitchVisibility(false);
        Raise(ref OnHide);
        Raise(OnHideGlobal);
    }

    /// <summary>Tells the listeners and forgets them first: they may ask for the next time.</summary>
    private void Raise(ref Action? once)
    {
        var listeners = once;
        once = null;
        Raise(listeners);
    }

    private protected void Raise(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners)) Guard(listener);
    }

    private protected void Guard(Action call)
    {
        try
        {
            call();
        }
        catch (Exception exception)
        {
            Log.Error(exception, $"{Object.Path} ({GetType().Name})");
        }
    }
}
