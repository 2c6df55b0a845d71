namespace Farmstead.Ui;

/// <summary>A button or other control of a screen that appears once the controls that it waits for are there.</summary>
public class ScreenControlElementBase : Component
{
    /// <summary>Hides the control until its turn; left out, the group of widgets on the own object.</summary>
    [Authored(Own = true)] private CanvasGroup? _canvasGroup;

    /// <summary>The controls that have to come in before this one.</summary>
    [Authored] private List<ScreenControlElementBase> _waitElements = [];

    internal IReadOnlyList<ScreenControlElementBase> WaitElements => _waitElements;

    private int _waitTargetCount;

    /// <summary>Raised when the control has appeared. Listeners are told once and forgotten.</summary>
    public event Action<ScreenControlElementBase>? OnShown;

    /// <summary>Whether the control appears at all; if not, no other waits for it.</summary>
    public bool IsActive { get; set; } = true;

    /// <summary>Whether the control has come into sight.</summary>
    public bool IsShowed { get; set; }

    public bool CanShow => Object.ActiveInHierarchy && IsActive;

    /// <summary>Whether the controls that wait for this one may come in now.</summary>
    protected virtual bool CanShown => CanShow;

    /// <summary>Whether the control waits for no other, since all before it were there already or do not come.</summary>
    protected bool IsSkipWaitElements { get; private set; }

    /// <summary>Lets the control appear as soon as those are there that come before it.</summary>
    public virtual void TryShow()
    {
        StopWaiting();
        ForceSwitchAvailability(false);
        foreach (var element in _waitElements)
        {
            if (element.IsShowed || !element.CanShow) continue;
            _waitTargetCount++;
            element.OnShown += OnWaitElementShown;
        }
        IsSkipWaitElements = _waitTargetCount == 0 && _waitElements.Count > 0;
        TryFinishStartShow();
    }

    public virtual void Show()
    {
        if (!CanShow) return;
        ForceSwitchAvailability(true);
        TryInvokeShowEvent();
    }

    public virtual void Hide()
    {
        IsShowed = false;
        ForceSwitchAvailability(false);
        StopWaiting();
    }

    /// <summary>Shows the control and lets it be pressed, or neither.</summary>
    public void ForceSwitchAvailability(bool isAvailable)
    {
        _canvasGroup ??= Get<CanvasGroup>() ?? Object.Add<CanvasGroup>();
        _canvasGroup.Interactable = isAvailable;
        _canvasGroup.Alpha = isAvailable ? 1 : 0;
    }

    protected void TryInvokeShowEvent()
    {
        if (!CanShown) return;
        IsShowed = true;
        var listeners = OnShown;
        OnShown = null;
        listeners?.Invoke(this);
    }

    private void OnWaitElementShown(ScreenControlElementBase element)
    {
        _waitTargetCount--;
        TryFinishStartShow();
    }

    private void TryFinishStartShow()
    {
        if (_waitTargetCount == 0) Show();
    }

    private void StopWaiting()
    {
        foreach (var element in _waitElements) element.OnShown -= OnWaitElementShown;
        _waitTargetCount = 0;
    }
}

/// <summary>Lets the buttons and other controls of a screen appear and disappear together with it.</summary>
public sealed class ScreenControlElements : Component, IScreenComponent, ISelfChecking
{
    [Authored] private List<ScreenControlElementBase> _elements = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public IEnumerable<string> FindMistakes() =>
        from element in _elements
        from first in element.WaitElements
        where !_elements.Contains(first) || first.WaitElements.Contains(element)
        select $"{element.Object.Name} would never appear: it waits for {first.Object.Name}, which {(_elements.Contains(first) ? "waits for it" : "is not among the \"elements\"")}.";

    public void Show() => _elements.ForEach(static element => element.TryShow());

    public void Hide()
    {
        // The controls go together with their screen, which would otherwise be empty before it has disappeared.
        if (VisualRoot is CanvasVisualBase screen) screen.OnHide += HideAll;
        else HideAll();
    }

    private void HideAll() => _elements.ForEach(static element => element.Hide());
}
