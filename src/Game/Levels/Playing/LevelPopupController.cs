using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Opens the popups of stations over the level: one at a time, until the player turns to something else.</summary>
public sealed class LevelPopupController : CommonPopupController, IFollower
{
    private Level? _level;

    /// <summary>Whether a station's window is open and lays all around it in the shade; the small offer to build one does not.</summary>
    public bool IsShading => CurrentPopup is not (null or LevelStationBuildPopup);

    public void Initialize(Level level)
    {
        _level = level;
        level.ClickListener.InputPointerHoldStart += OnHoldStart;
        this.AtEnd(() => level.ClickListener.InputPointerHoldStart -= OnHoldStart);
        this.Hear(ScreensManager.Instance.NestingIndex, OnNestingChanged);
        Initialize();
    }

    public override void Dispose()
    {
        this.StopFollowing();
        base.Dispose();
    }

    /// <summary>Shows a station's popup, or closes it if it is already open.</summary>
    public void ShowStationPopup<[FoundByName("Popups")] T>(StationContainer station) where T : StationPopupBase
    {
        // A window may have come up between a press on the station and its release. A lesson lets the right presses through.
        if (IsClosing || ScreensManager.Instance.AllVisualsIEnumeratorFromTop()
            .Any(static window => window is PopupBase { ShouldChangeNesting: true } and not CommonTutorialMaskPopup)) return;
        if (CurrentPopup is StationPopupBase { Info: { } info } && info.Station == station)
        {
            CloseCurrent(null, true);
            return;
        }
        ShowPopup<T>(new StationPopupInfoBase
        {
            Station = station, Camera = _level!.CameraController!.CurrentCamera!,
        });
    }

    private void OnHoldStart(Vector2 point)
    {
        if (CurrentPopup is null) return;
        // The press that closes a popup must not open the station under the finger.
        _level!.ClickListener.DropClick();
        CloseCurrent(null, true);
    }

    private void OnNestingChanged(int nesting)
    {
        if (nesting > 0) CloseCurrent(null, true);
    }
}
