/*
 * Ties extra behaviour to a button's state controller: Create must come first, as it hands over
 * the controller that the later hooks use. Between Initialize and Dispose, the replacer answers
 * state changes by swapping listed faces for its own.
 */
namespace Farmstead.Ui;

/// <summary>Adds behaviour to a button with several faces.</summary>
public abstract class MultiStateUiExt
{
    public MultiStateUiController Controller { get; private set; } = null!;

    public void Create(MultiStateUiController controller)
    {
        Controller = controller;
        CreateImpl();
    }

    public void Initialize() => InitializeImpl();

    public void Dispose() => DisposeImpl();

    protected virtual void CreateImpl() { }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}

/// <summary>Shows one face in place of others, while there is a reason to.</summary>
public abstract class StateReplacerUiExt : MultiStateUiExt
{
    [Authored] private List<MultiButtonStateComponent> _sourceStates = [];
    [Authored] private MultiButtonStateComponent _replaceState = null!;

    /// <summary>
    /// Read only at initialisation and at state changes, so a new value alone swaps nothing.
    /// </summary>
    protected abstract bool IsReplacerActive { get; }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        Controller.OnStateChangedEvent += TryReplace;
        // Subscribing reports no past change, so the face already shown is checked here.
        TryReplace();
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        Controller.OnStateChangedEvent -= TryReplace;
    }

    private void TryReplace()
    {
        // The replacing face never replaces itself, even when listed as a source.
        if (Controller.CurrentState is { } state && state != _replaceState && _sourceStates.Contains(state) && IsReplacerActive)
            Controller.SetSpecificState(_replaceState);
    }
}
