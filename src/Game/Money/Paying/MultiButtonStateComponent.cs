using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>
/// One of the looks that a <see cref="MultiStateUiController"/> button can have, with what a press then does. It follows values
/// while it is shown.
/// </summary>
public abstract class MultiButtonStateComponent : Component, IFollower
{
    /// <summary>On while the button has this look.</summary>
    [Authored] private SwitchableUiElementBase? _switchable;

    /// <summary>The button that is pressed; left out, the one on this very object.</summary>
    [Authored(Own = true)] private Button? _button;

    public MultiStateUiController Main { get; private set; } = null!;

    public bool IsActive { get; private set; }

    /// <summary>What the statistics call this way to pay.</summary>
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
        // Last, since the look may find that another one fits better.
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

    /// <summary>Called when another look follows.</summary>
    public void Disappear() => _switchable?.SwitchActivity(false);

    protected abstract void ButtonClickedImpl();

    protected virtual void CreateImpl() { }

    /// <summary>Called when the button takes on this look.</summary>
    protected virtual void ActivateImpl() { }

    protected virtual void DeactivateImpl() { }

    /// <summary>Called when the button appears, whichever look is the current one.</summary>
    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}

/// <summary>A look of the button with which a press costs nothing.</summary>
public abstract class ManualMultiButtonStateComponent : MultiButtonStateComponent;

public sealed class FreeMultiButtonStateComponent : ManualMultiButtonStateComponent
{
    public override string AnalyticsPrefix => AnalyticsKeys.PurchaseType.Free;

    protected override void ButtonClickedImpl()
    {
        Main.StartProcess();
        Main.InvokeFullCallback(true, AnalyticsPrefix);
    }
}

/// <summary>A look of the button for something that the player cannot have yet.</summary>
public sealed class LockedMultiButtonStateComponent : ManualMultiButtonStateComponent
{
    public const string Purpose = "lock";

    public override string AnalyticsPrefix => Purpose;

    protected override void ButtonClickedImpl() { }
}
