namespace Farmstead.Ui;

/// <summary>Hears the listeners of something while its object is active.</summary>
public abstract class OLDUiPointerComponentBase : Component
{
    /// <summary>What is heard; left out, the own one.</summary>
    [Authored] private ButtonListener[] _buttonListeners = [];

    protected IReadOnlyList<ButtonListener> ButtonListeners => _buttonListeners;

    protected override void OnEnabled()
    {
        if (_buttonListeners.Length == 0 && Get<ButtonListener>() is { } own) _buttonListeners = [own];
        _buttonListeners.Subscribe(OnPointerDown, OnPointerClick, OnPointerUp);
    }

    protected override void OnDisabled() => _buttonListeners.Unsubscribe(OnPointerDown, OnPointerClick, OnPointerUp);

    protected virtual void OnPointerUp() { }

    protected virtual void OnPointerDown(PointerRecord pointer) { }

    protected virtual void OnPointerClick() { }
}

/// <summary>Hears the listeners of something while its screen is shown.</summary>
public abstract class UiPointerComponentBase : Component, IScreenComponent
{
    /// <summary>What is heard; left out, the own one.</summary>
    [Authored] private ButtonListener[] _buttonListeners = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public virtual void Create()
    {
        if (_buttonListeners.Length == 0 && Get<ButtonListener>() is { } own) _buttonListeners = [own];
    }

    public virtual void Show() => _buttonListeners.Subscribe(OnPointerDown, OnPointerClick, OnPointerUp);

    public virtual void Hide() => _buttonListeners.Unsubscribe(OnPointerDown, OnPointerClick, OnPointerUp);

    protected virtual void OnPointerUp() { }

    protected virtual void OnPointerDown(PointerRecord pointer) { }

    protected virtual void OnPointerClick() { }
}

internal static class ButtonListenerExtensions
{
    public static void Subscribe(this ButtonListener[] listeners, Action<PointerRecord> down, Action click, Action up)
    {
        foreach (var listener in listeners)
        {
            listener.EventPointerDown += down;
            listener.EventPointerClick += click;
            listener.EventPointerUp += up;
        }
    }

    public static void Unsubscribe(this ButtonListener[] listeners, Action<PointerRecord> down, Action click, Action up)
    {
        foreach (var listener in listeners)
        {
            listener.EventPointerDown -= down;
            listener.EventPointerClick -= click;
            listener.EventPointerUp -= up;
        }
    }
}
