namespace Farmstead.Ui;

/// <summary>
/// How something appears and disappears. Without an animation of its own for the hide, the one of the show plays back. Without
/// any, everything happens at once.
/// </summary>
[Authored]
public sealed class DynamicShowHideUiElementsSequence
{
    [Authored] public DynamicUiElementsSequence? ShowAnimation { get; private set; }

    /// <summary>Whether the disappearing is animated; off, it leaves everything as it is and is over at once.</summary>
    [Authored] private bool _shouldAnimateHide = true;

    [Authored] public DynamicUiElementsSequence? HideAnimation { get; private set; }

    /// <summary>Whether there is an animation to play.</summary>
    public bool IsValid { get; private set; }

    public bool IsAnimating => IsValid && (ShowAnimation!.IsAnimating || HideAnimation is { IsAnimating: true });

    /// <summary>Prepares the animations by which something comes and goes on the screen, and leaves it hidden.</summary>
    public void Create()
    {
        IsValid = ShowAnimation is not null;
        if (!IsValid) return;
        HideAnimation?.Create();
        ShowAnimation!.ForceSetTargetValue(AnimationTargetValueType.Start);
    }

    /// <summary>
    /// Plays the animation by which something appears on the screen. An animation that played before ends there and tells
    /// nobody.
    /// </summary>
    public Sequence? Show(Action? callback = null, bool isForce = false)
    {
        Close();
        if (IsValid)
        {
            HideAnimation?.ForceSetTargetValue(AnimationTargetValueType.Start);
            return ShowAnimation!.AnimateShow(callback, isForce);
        }
        callback?.Invoke();
        return null;
    }

    /// <summary>Plays the animation by which something appears so many seconds later than usual.</summary>
    public void ShowAfter(float delay)
    {
        if (ShowAnimation is not { } show) return;
        var usual = show.StartShowDelay;
        show.StartShowDelay += delay;
        Show();
        show.StartShowDelay = usual;
    }

    public Sequence? Hide(Action? callback = null, bool isForce = false)
    {
        if (_shouldAnimateHide && IsValid) return PlayHide(callback, isForce);
        Close();
        callback?.Invoke();
        return null;
    }

    public void ShowSilent() => Show();

    public void HideSilent() => Hide();

    public void ForceShow()
    {
        if (IsValid) Show(isForce: true);
    }

    public void ForceHide()
    {
        if (IsValid) PlayHide(null, isForce: true);
    }

    /// <summary>Ends the interface animation that plays, and calls nobody back.</summary>
    public void Close()
    {
        if (!IsValid) return;
        ShowAnimation!.Close();
        HideAnimation?.Close();
    }

    /// <summary>
    /// Calls back when the animation that shows an element has ended, in place of any earlier callback; at once when none runs.
    /// </summary>
    public void OnShowFinished(Action callback) => OnFinished(ShowAnimation, callback);

    /// <summary>
    /// Calls back when the running animation that hides something has ended, in place of who asked before; at once when none
    /// runs.
    /// </summary>
    public void OnHideFinished(Action callback) => OnFinished(HideAnimation ?? ShowAnimation, callback);

    private Sequence? PlayHide(Action? callback, bool isForce)
    {
        Close();
        if (HideAnimation is null) return ShowAnimation!.AnimateHide(callback, isForce);
        ShowAnimation!.ForceSetTargetValue(AnimationTargetValueType.Target);
        return HideAnimation.AnimateShow(callback, isForce);
    }

    private void OnFinished(DynamicUiElementsSequence? animation, Action callback)
    {
        if (IsValid && animation?.CurrentSequence is { } running) running.ClearOnComplete().OnComplete(callback);
        else callback();
    }
}
