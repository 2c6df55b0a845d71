using Farmstead.Outside;

namespace Farmstead.Ui;

/// <summary>A button that lets the device vibrate.</summary>
public class TapticButton : ButtonBase
{
    [Authored] private ImpactFeedback _impactFeedbackType = ImpactFeedback.Medium;

    protected override void Click() => TapticManager.Instance.Impact(_impactFeedbackType);
}
