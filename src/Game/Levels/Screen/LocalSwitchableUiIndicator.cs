using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Lets the mark which tells that something waits be switched on and off like any other object of the screen.
/// </summary>
public sealed class LocalSwitchableUiIndicator : SwitchableUiElementBase
{
    /// <summary>
    /// The news mark that is switched on and off; without one, it is the mark on this component's own object.
    /// </summary>
    [Authored(Own = true)] private IndicatorComponent _indicatorComponent = null!;

    protected override void SetActivity(bool isActive) => _indicatorComponent.SetNotification(isActive);
}
