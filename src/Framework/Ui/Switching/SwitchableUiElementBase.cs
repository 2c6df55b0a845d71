namespace Farmstead.Ui;

/// <summary>An element with two looks, on and off. What they are is up to the class that the content chose.</summary>
public abstract class SwitchableUiElementBase : Component
{
    /// <summary>The element shows its look for off when told to be on.</summary>
    [Authored] private bool _isInverse;

    /// <summary>Applies the element's look for on or off at once, also before its screen is shown.</summary>
    public void SwitchActivity(bool isActive) => SetActivity(isActive != _isInverse);

    protected abstract void SetActivity(bool isActive);
}
