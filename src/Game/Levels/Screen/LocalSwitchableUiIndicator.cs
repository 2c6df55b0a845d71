using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Lets the mark which tells that something waits be switched on and off like any other object of the screen.
/// </summary>
public sealed class LocalSwitchableUiIndicator : SwitchableUiElementBase
{
    /// <summary>The mark that is switched; left out, the one on this same object.</summary>
    [Authored(Own = true)] private IndicatorComponent _indicatorComponent = null!;

    protected override void SetActivity(bool isActive) => _indicatorComponent.SetNotification(isActive);
}
