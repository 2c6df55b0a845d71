using Farmstead.Outside;

namespace Farmstead.Ui;

/// <summary>Tells the statistics which windows players open and what they press there.</summary>
public static class CanvasVisualUtils
{
    private const string EventName = "open_window";

    /// <summary>
    /// The name in the statistics of the window where the player does something; empty in windows that do not say.
    /// </summary>
    public static string FindPlacement(this ICanvasVisual? visual) => (visual as IPlacement)?.Placement ?? "";

    public static void SendOpen(ICanvasVisual visual) => SendAction(visual, "open");

    public static void SendClose(ICanvasVisual visual) => SendAction(visual, "close");

    public static void SendAction(ICanvasVisual visual, string action)
    {
        if (!AnalyticsManager.IsCreated) return;
        var window = visual.CanvasAnalyticsData;
        AnalyticsManager.Instance.SendEvent(EventName, new Dictionary<string, object>
        {
            ["window_id"] = window.Id,
            ["reason"] = window.OpenReason,
            ["action"] = action,
        });
    }
}
