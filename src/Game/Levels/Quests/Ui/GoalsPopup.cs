using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows all goals of the place, and which of them are done.</summary>
public sealed class GoalsPopup : PopupBase;

/// <summary>The picture of the current goal: it leads to all of them.</summary>
public sealed class GoalsButton : ButtonBase
{
    protected override void Click()
    {
        base.Click();
        ScreensManager.Instance.ShowPopup<GoalsPopup>();
    }
}
