using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows all goals of the place, and which of them are done.</summary>
public sealed class GoalsPopup : PopupBase;

/// <summary>The picture of the current goal: it leads to the list of all goals.</summary>
public sealed class GoalsButton : ButtonBase
{
    protected override void Click() => ScreensManager.Instance.ShowPopup<GoalsPopup>();
}
