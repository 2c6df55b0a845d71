namespace Farmstead.Ui;

/// <summary>
/// A part of the interface with two looks, on and off. What they are is up to the class that the content chose.
/// </summary>
public abstract class SwitchableUiElementBase : Component
{
    /// <summary>Whether an element with two looks turns them round: told to be on, it shows its look for off.</summary>
    [Authored] private bool _isInverse;

    /// <summary>Applies the element's look for on or off at once, also before its screen is shown.</summary>
    public void SwitchActivity(bool isActive) => SetActivity(isActive != _isInverse);

    protected abstract void SetActivity(bool isActive);
}
