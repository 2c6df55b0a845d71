using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>
/// The button that opens the passes with their steps of gifts, and bears a mark while a gift waits in one of them.
/// </summary>
public sealed class BattlePassButton : IndicatorUiButton
{
    public override void Show()
    {
        base.Show();
        this.Follow(LevelBattlePass.Instance.IsNotification, RefreshIndicator);
        this.Follow(RegularBattlePass.Instance.IsNotification, RefreshIndicator);
    }

    protected override void Click() => ScreensManager.Instance.ShowPopup<BattlePassPopup>();

    private void RefreshIndicator() =>
        SetIndicatorValue(LevelBattlePass.Instance.IsNotification.Value || RegularBattlePass.Instance.IsNotification.Value);
}
