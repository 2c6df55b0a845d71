using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Stands where a feature will open later, and says kindly that it has not.</summary>
public sealed class ClosedButton : ButtonBase
{
    /// <summary>The answer to a press.</summary>
    [Authored] private GameImpactInfo _refusal = new();

    protected override void Click()
    {
        base.Click();
        _refusal.Impact();
    }
}
