using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>A part of the interface that appears and disappears with an animation.</summary>
public sealed class SwitchableUiDynamicElement : SwitchableUiElementBase, IFollower
{
    private static readonly PerHost<ChangeableValue<bool>> Force = new();

    [Authored] private DynamicShowHideUiElementsSequence _sequence = new();

    /// <summary>Whether the element is on until somebody switches it.</summary>
    [Authored] private bool _defaultValue = true;

    /// <summary>Whether the animation does not play again when the element is told what it is already.</summary>
    [Authored] private bool _shouldUseOnlyChange = true;

    /// <summary>Whether the element is on; nothing once it is out of sight.</summary>
    private bool? _isActive;

    /// <summary>While true, all such elements jump to their looks instead of playing.</summary>
    public static ChangeableValue<bool> IsChangeForce => Force.Value;

    protected override void SetActivity(bool isActive)
    {
        if (_shouldUseOnlyChange && _isActive == isActive) return;
        _isActive = isActive;
        Apply(isActive, IsChangeForce.Value);
    }

    protected override void OnCreated()
    {
        _sequence.Create();
        _isActive ??= _defaultValue;
        Apply(_isActive.Value, true);
        this.Hear(IsChangeForce, OnForceChanged);
    }

    protected override void OnDisabled()
    {
        if (_isActive is { } isActive) Apply(isActive, true);
        // Nobody saw the end of the widget's last switch between on and off, so the next one plays its animation even if it
        // brings nothing new.
        _isActive = null;
        _sequence.Close();
    }

    protected override void OnDestroyed() => this.StopFollowing();

    private void OnForceChanged(bool isForce)
    {
        if (isForce && _isActive is { } isActive) Apply(isActive, true);
    }

    private void Apply(bool isActive, bool isForce)
    {
        if (isActive) _sequence.Show(isForce: isForce);
        else _sequence.Hide(isForce: isForce);
    }
}
