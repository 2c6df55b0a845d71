using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.DailyRewards;

/// <summary>The button that opens the calendar, and shows when a day or a chest waits.</summary>
public sealed class DailyUiButton : IndicatorUiButton
{
    public override void Show()
    {
        base.Show();
        this.Follow(DailyRewardsManager.Instance.HasNotificator, SetIndicatorValue);
    }

    protected override void Click() => DailyRewardsManager.Instance.ShowPopup();
}
