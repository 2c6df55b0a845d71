using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Hears the pointer listeners of a widget while its object is active.</summary>
public abstract class OLDUiPointerComponentBase : Component, IFollower
{
    /// <summary>What hears the pointer; left out, those on this same object.</summary>
    [Authored] private ButtonListener[] _buttonListeners = [];

    protected IReadOnlyList<ButtonListener> ButtonListeners => _buttonListeners;

    protected override void OnEnabled()
    {
        if (_buttonListeners.Length == 0 && Get<ButtonListener>() is { } own) _buttonListeners = [own];
        foreach (var listener in _buttonListeners) this.Hear(listener, OnPointerDown, OnPointerUp, OnPointerClick);
    }

    protected override void OnDisabled() => this.StopFollowing();

    protected virtual void OnPointerUp() { }

    protected virtual void OnPointerDown(PointerRecord pointer) { }

    protected virtual void OnPointerClick() { }
}

/// <summary>Reacts to presses and touches on a part of the interface while the screen with it is shown.</summary>
public abstract class UiPointerComponentBase : Component, IScreenComponent
{
    /// <summary>What hears the pointer; left out, those on this same object.</summary>
    [Authored] private ButtonListener[] _buttonListeners = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public virtual void Create()
    {
        if (_buttonListeners.Length == 0 && Get<ButtonListener>() is { } own) _buttonListeners = [own];
    }

    public virtual void Show()
    {
        foreach (var listener in _buttonListeners) this.Hear(listener, OnPointerDown, OnPointerUp, OnPointerClick);
    }

    public virtual void Hide() => this.StopFollowing();

    protected virtual void OnPointerUp() { }

    protected virtual void OnPointerDown(PointerRecord pointer) { }

    protected virtual void OnPointerClick() { }
}

/// <summary>Lets an object hear what the pointer does to a widget, until the object ends.</summary>
public static class PointerFollowing
{
    extension(IFollower follower)
    {
        /// <summary>Calls handlers whenever a widget is pressed, let go and clicked.</summary>
        public void Hear(ButtonListener listener, Action<PointerRecord> down, Action up, Action click)
        {
            listener.EventPointerDown += down;
            listener.EventPointerUp += up;
            listener.EventPointerClick += click;
            follower.AtEnd(() =>
            {
                listener.EventPointerDown -= down;
                listener.EventPointerUp -= up;
                listener.EventPointerClick -= click;
            });
        }
    }
}
