/*
 * ScreensManager calls Refresh as windows come and go; it picks an owner window and writes to
 * UniversalScreenOrder, whose change event passes the order on to the counters.
 */
namespace Farmstead.Ui;

/// <summary>
/// Keeps the counters that all screens share above the topmost window that wants them, and away while none does.
/// </summary>
internal sealed class SharedCounters
{
    private readonly CommonUniversalScreenShowData _showInfo = new();
    private readonly ScreensManager _manager;

    public SharedCounters(ScreensManager manager, CommonUniversalScreen template)
    {
        _manager = manager;
        Screen = manager.SetupPrefab(template);
        manager.UniversalScreenOrder.OnValueChangedEvent += order => Screen.SortingOrder = order;
    }

    public CommonUniversalScreen Screen { get; }

    public void Refresh()
    {
        // Popups are listed oldest first, so the newest match wins; one that lacks either flag is
        // passed over, and the current screen is the fallback.
        var popup = _manager.ShowedPopups.FindLast(static p => p is { ShouldChangeNesting: true, HasUniversalScreen: true });
        var owner = popup as CanvasVisualBase ?? _manager.CurrentScreen.Value;
        if (owner is not { HasUniversalScreen: true })
        {
            Screen.HideScreen(ScreenBaseHideInfo.Force);
            return;
        }
        if (!Screen.IsActive) Screen.Show(_showInfo);
        // With the default steps, a first popup of group 1 at 1010 and an offset of 5 give 1015,
        // still below that group's next popup at 1020.
        _manager.UniversalScreenOrder.Value = owner.SortingOrder + owner.UniversalScreenOffset;
    }
}
