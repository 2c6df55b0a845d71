namespace Farmstead.Ui;

/// <summary>Lets buttons appear a moment after their window, so that nobody presses them before having seen them.</summary>
public sealed class DelayedShowUiElement : Component, IScreenComponent
{
    /// <summary>Whether a window's late buttons appear by themselves when it is shown; if not, other code says when.</summary>
    [Authored] private bool _isAutomaticControl = true;

    /// <summary>Seconds until the buttons begin to appear.</summary>
    [Authored] public float DelayToShowButton { get; private set; }

    /// <summary>Seconds in which buttons that come late fade in.</summary>
    [Authored] public float DurationToShowButton { get; private set; }

    /// <summary>The group that appears; left out, the one on this same object.</summary>
    [Authored(Own = true)] private CanvasGroup _canvasGroup = null!;

    private Sequence? _running;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (_isAutomaticControl) ShowElement();
    }

    public void Hide() => _running?.Kill();

    public void ShowElement() => ShowElement(DelayToShowButton, DurationToShowButton);

    public void ShowElement(float delay, float duration) => Switch(true, delay, duration);

    public void HideElement(float delay, float duration) => Switch(false, delay, duration);

    private void Switch(bool isVisible, float delay, float duration)
    {
        _running?.Kill();
        _canvasGroup.Interactable = !isVisible;
        _canvasGroup.Alpha = isVisible ? 0 : 1;
        _running = Tween.Sequence().AppendWait(delay).AppendCall(() => _canvasGroup.Interactable = isVisible)
            .Append(_canvasGroup.FadeTo(isVisible ? 1 : 0, duration));
        _running.InRealTime();
    }
}
