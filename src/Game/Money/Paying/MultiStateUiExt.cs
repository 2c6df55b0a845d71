using Farmstead.Core;

namespace Farmstead.Money;

/// <summary>Adds behaviour to a pay button with several looks.</summary>
public abstract class MultiStateUiExt : OwnedPart<MultiStateUiController>
{
    public MultiStateUiController Controller => Owner;
}

/// <summary>
/// While there is a reason to, puts a button into one state, such as asking for a ticket, in place of others.
/// </summary>
public abstract class StateReplacerUiExt : MultiStateUiExt
{
    [Authored] private List<MultiButtonStateComponent> _sourceStates = [];
    [Authored] private MultiButtonStateComponent _replaceState = null!;

    protected abstract bool IsReplacerActive { get; }

    protected override void InitializeImpl()
    {
        Controller.OnStateChangedEvent += TryReplace;
        this.AtEnd(() => Controller.OnStateChangedEvent -= TryReplace);
        TryReplace();
    }

    private void TryReplace()
    {
        if (Controller.CurrentState is { } state && state != _replaceState && _sourceStates.Contains(state) && IsReplacerActive)
            Controller.SetSpecificState(_replaceState);
    }
}
