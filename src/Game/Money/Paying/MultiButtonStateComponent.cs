using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>
/// One of the looks that a <see cref="MultiStateUiController"/> button can have, with what a press then does. It follows values
/// while it is shown.
/// </summary>
public abstract class MultiButtonStateComponent : Component, IFollower
{
    /// <summary>The objects that are on while the button is in this state, such as asking for an advert.</summary>
    [Authored] private SwitchableUiElementBase? _switchable;

    /// <summary>The button that the player presses to pay; left out, the button on this very object.</summary>
    [Authored(Own = true)] private Button? _button;

    public MultiStateUiController Main { get; private set; } = null!;

    public bool IsActive { get; private set; }

    /// <summary>How the statistics call what the button asks for in this state, such as an advert.</summary>
    public abstract string AnalyticsPrefix { get; }

    public void Create(MultiStateUiController controller)
    {
        Main = controller;
        CreateImpl();
        Disappear();
    }

    public void Initialize() => InitializeImpl();

    public void Dispose() => DisposeImpl();

    public void Activate()
    {
        IsActive = true;
        _switchable?.SwitchActivity(true);
        this.Hear(_button, ButtonClickedImpl);
        // The button's present look does its own part last, since it may find that another look fits better.
        ActivateImpl();
    }

    public void Deactivate()
    {
        IsActive = false;
        this.StopFollowing();
        DeactivateImpl();
    }

    /// <summary>Presses the button as if the player had done so.</summary>
    public void Press() => _button?.Click();

    /// <summary>
    /// Takes away one state of a payment button, such as its price, when another one follows, such as an advert to watch.
    /// </summary>
    public void Disappear() => _switchable?.SwitchActivity(false);

    protected abstract void ButtonClickedImpl();

    protected virtual void CreateImpl() { }

    /// <summary>Called when the button takes on this one of its looks.</summary>
    protected virtual void ActivateImpl() { }

    protected virtual void DeactivateImpl() { }

    /// <summary>
    /// Called when a payment button appears, whichever of its states, such as a price or an advert, is the current one.
    /// </summary>
    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}

/// <summary>A state of a payment button in which a press costs nothing.</summary>
public abstract class ManualMultiButtonStateComponent : MultiButtonStateComponent;

public sealed class FreeMultiButtonStateComponent : ManualMultiButtonStateComponent
{
    public override string AnalyticsPrefix => "free";

    protected override void ButtonClickedImpl()
    {
        Main.StartProcess();
        Main.InvokeFullCallback(true, AnalyticsPrefix);
    }
}

/// <summary>The look of a pay button for something that the player cannot have yet.</summary>
public sealed class LockedMultiButtonStateComponent : ManualMultiButtonStateComponent
{
    public const string Purpose = "lock";

    public override string AnalyticsPrefix => Purpose;

    protected override void ButtonClickedImpl() { }
}
