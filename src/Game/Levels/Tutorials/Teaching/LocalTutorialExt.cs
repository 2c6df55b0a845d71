using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>The level in which tutorials teach.</summary>
public sealed class LocalTutorialExtData(Level level) : TutorialExtData
{
    public Level Level => level;
}

/// <summary>A tutorial that teaches something in the farm's levels.</summary>
public class LocalTutorialExt : TutorialExt
{
    /// <summary>
    /// Whether the tutorial needs the whole screen: it then waits until the player has done with the popups of stations.
    /// </summary>
    [Authored] private bool _shouldAwaitStationPopups;

    /// <summary>The last step of the tutorial whose place in the level was shown.</summary>
    private int _shownStep = -1;

    /// <summary>The level of the tutorial; none between two levels.</summary>
    public Level? Level { get; private set; }

    protected override bool CanActivate => base.CanActivate
        && !(_shouldAwaitStationPopups && Level is { LevelPopupController.IsInUse: true });

    protected static LevelScreen? MainScreen => LocalGameManager.Instance.CurrentScreen;

    /// <summary>Whether a screen or popup is open, by the name of its template.</summary>
    protected static bool IsOpen(string window) => ScreensManager.Instance.GetExistedScreen(window) is { IsActive: true };

    protected override void ApplyData(TutorialExtData data)
    {
        if (data is LocalTutorialExtData local) Level = local.Level;
    }

    protected override void ClearData() => Level = null;

    protected override void ShowTutorialFinish()
    {
        _shownStep = -1;
        base.ShowTutorialFinish();
    }

    /// <summary>
    /// Finds a window by its class. Until the tutorial's hint goes, the step is worked out anew whenever this window comes or
    /// goes.
    /// </summary>
    protected T Watch<[FoundByName("Popups", "Screens")] T>() where T : CanvasVisualBase => Watch(ScreensManager.Instance.GetScreen<T>()!);

    /// <summary>
    /// Works out the tutorial's step anew whenever a window comes or goes, for tutorials with several windows.
    /// </summary>
    protected T Watch<T>(T window) where T : CanvasVisualBase
    {
        window.OnShownGlobal += CalculateStep;
        window.OnHideGlobal += CalculateStep;
        this.AtEnd(() =>
        {
            window.OnShownGlobal -= CalculateStep;
            window.OnHideGlobal -= CalculateStep;
        });
        return window;
    }

    /// <summary>
    /// Lets the tutorial point at the middle of a widget on a screen or popup, also where the widget would be folded.
    /// </summary>
    protected void PointAtWidget(int step, Component widget)
    {
        var window = widget.Object.ActiveInHierarchy ? widget.Object.GetAbove<CanvasVisualBase>() : null;
        if (IsWithinReach(window)) widget.Object.GetAbove<FoldedButtons>()?.Unfold();
        PointAt(step, widget.Rectangle, window);
    }

    /// <summary>Lets the tutorial point at a place in the level, and takes the view there when the step begins.</summary>
    protected void PointAtLevel(int step, Vector3 place)
    {
        if (step != _shownStep)
        {
            _shownStep = step;
            if (!LevelScreen.IsInView(place)) MainScreen?.FocusAtGamePoint(place);
        }
        PointAt(step, ComponentUtils.GetUiPositionFromWorld(place), MainScreen);
    }
}
