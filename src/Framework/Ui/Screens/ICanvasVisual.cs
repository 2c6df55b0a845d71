namespace Farmstead.Ui;

/// <summary>A screen or popup, as the widgets on it see it.</summary>
public interface ICanvasVisual
{
    /// <summary>How the last showing of the window is reported to the statistics.</summary>
    CanvasVisualAnalyticsData CanvasAnalyticsData { get; }

    /// <summary>The screen or popup itself, as a component.</summary>
    Component CanvasBehaviour { get; }

    /// <summary>Shows and hides the widgets of the screen or popup together with it.</summary>
    ScreenComponentCaller? ComponentCaller => null;

    /// <summary>The request by which the screen or popup is shown; none while it is hidden.</summary>
    CanvasVisualShowInfo? ShowData => null;
}

/// <summary>Names the place in the interface where the player got or spent something.</summary>
public interface IPlacement
{
    string Placement { get; set; }
}

/// <summary>Tells the statistics which window was opened, and why.</summary>
public readonly record struct CanvasVisualAnalyticsData(string Id, string OpenReason);
