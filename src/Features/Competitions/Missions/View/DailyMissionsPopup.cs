using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>The window with the missions of today and nothing else. Its list is a <see cref="DailyMissionsView"/>.</summary>
public sealed class DailyMissionsPopup : PopupBase
{
    [Authored] private Button _infoButton = null!;

    protected override void ShowImpl()
    {
        this.Hear(_infoButton, static () => ScreensManager.Instance.ShowPopup<DailyMissionsInfoPopup>());
    }
}

/// <summary>The window that tells how missions and seasons work.</summary>
public sealed class DailyMissionsInfoPopup : PopupBase;

/// <summary>The button that opens the missions, and tells how long they stay.</summary>
public sealed class DailyMissionsUiButton : IndicatorUiButton
{
    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    public override void Show()
    {
        base.Show();
        this.Follow(DailyMissionsManager.Instance.IsNotification, SetIndicatorValue);
        this.Follow(DailyMissionsManager.Timer, left => _timerText.SetTime(left, _timerInfo));
    }

    protected override void Click()
    {
        AnalyticsManager.Instance.SendEvent(AnalyticsKeys.DMClick, []);
        ScreensManager.Instance.ShowPopup<DailyMissionsPopup>();
    }
}
