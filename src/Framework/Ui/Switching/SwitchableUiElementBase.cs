namespace Farmstead.Ui;

/// <summary>
/// A part of the interface with two looks, on and off. What they are is up to the class that the content chose.
/// </summary>
public abstract class SwitchableUiElementBase : Component
{
    /// <summary>Turns the two looks round: told to be on, the element shows its look for off.</summary>
    [Authored] private bool _isInverse;

    private bool? _isActive;

    /// <summary>Works also before the screen is shown.</summary>
    public void SwitchActivity(bool isActive)
    {
        _isActive = isActive;
        SetActivity(isActive != _isInverse);
    }

    /// <summary>The two looks may be others in a wide window.</summary>
    protected override void OnFormChanged()
    {
        if (Enabled && _isActive is { } isActive) SwitchActivity(isActive);
    }

    protected abstract void SetActivity(bool isActive);
}
