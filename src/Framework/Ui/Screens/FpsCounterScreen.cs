namespace Farmstead.Ui;

/// <summary>Shows how fast the game runs, above whatever screen is the current one.</summary>
public sealed class FpsCounterScreen : ScreenBase
{
    [Authored] private SwitchableUiElementBase _switchableUiElement = null!;

    public void SwitchActivity(bool isActive) => _switchableUiElement.SwitchActivity(isActive);
}
