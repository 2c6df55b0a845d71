using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>The button that opens the passes, and shows when something waits there.</summary>
public sealed class BattlePassButton : IndicatorUiButton
{
    public override void Show()
    {
        base.Show();
        this.Follow(LevelBattlePass.Instance.IsNotification, RefreshIndicator);
        this.Follow(RegularBattlePass.Instance.IsNotification, RefreshIndicator);
    }

    protected override void Click()
    {
        base.Click();
        AnalyticsManager.Instance.SendEvent("missions_click_button", []);
        ScreensManager.Instance.ShowPopup<BattlePassPopup>();
    }

    private void RefreshIndicator() =>
        SetIndicatorValue(LevelBattlePass.Instance.IsNotification.Value || RegularBattlePass.Instance.IsNotification.Value);
}
