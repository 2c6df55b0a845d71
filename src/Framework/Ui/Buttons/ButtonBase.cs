using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>A button that does something: features derive from it and say what. It answers while its screen is shown.</summary>
public class ButtonBase : Component, IScreenComponent
{
    /// <summary>The name of a click in the statistics; left out, it is not counted.</summary>
    [Authored] private string _analyticsAction = "";

    /// <summary>The button that is pressed; left out, the one on this same object.</summary>
    [Authored] private Button? _button;

    /// <summary>Raised by a click on the button, before the click does anything else.</summary>
    public event Action? OnPreClickEvent;

    /// <summary>Raised after a click on a button, when everything that the click does is done.</summary>
    public event Action? OnClickedEvent;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public virtual float Order => 0;

    protected Button Button =>
        _button ??= Get<Button>() ?? throw new InvalidOperationException($"{Object.Path} ({GetType().Name}) needs a button.");

    public virtual void Create() { }

    public virtual void Show() => this.Hear(Button, SimulateThisClick);

    public virtual void Hide() => this.StopFollowing();

    /// <summary>Clicks the button as if the player had pressed it, for everybody who listens.</summary>
    public void SimulateButtonClick() => Button.Click();

    /// <summary>Does what a click on the button does, shown or not.</summary>
    public void SimulateThisClick()
    {
        Listeners.Tell(OnPreClickEvent, this);
        if (_analyticsAction.Length > 0) CanvasVisualUtils.SendAction(VisualRoot, _analyticsAction);
        Click();
        OnClickedEvent?.Invoke();
    }

    /// <summary>Does what this kind of button is for when it is pressed.</summary>
    protected virtual void Click() { }
}
