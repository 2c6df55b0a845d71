namespace Farmstead.Ui;

/// <summary>A screen or popup, as the widgets on it see it.</summary>
public interface ICanvasVisual
{
    /// <summary>How the last showing is reported.</summary>
    CanvasVisualAnalyticsData CanvasAnalyticsData { get; }

    /// <summary>The component behind the visual.</summary>
    Component CanvasBehaviour { get; }

    /// <summary>Drives the visual's widgets.</summary>
    ScreenComponentCaller? ComponentCaller => null;

    /// <summary>The request it is shown by; none while it is hidden.</summary>
    CanvasVisualShowInfo? ShowData => null;
}

/// <summary>Names the place in the interface where the player got or spent something.</summary>
public interface IPlacement
{
    string Placement { get; set; }
}

/// <summary>Tells the statistics which window was opened, and why.</summary>
public readonly record struct CanvasVisualAnalyticsData(string Id, string OpenReason);
