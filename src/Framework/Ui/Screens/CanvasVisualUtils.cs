using Farmstead.Outside;
using Keys = Farmstead.Outside.AnalyticsKeys.Ui;

namespace Farmstead.Ui;

/// <summary>Tells the statistics which windows players open and what they press there.</summary>
public static class CanvasVisualUtils
{
    /// <summary>
    /// The name in the statistics of the window where the player does something; empty in windows that do not say.
    /// </summary>
    public static string FindPlacement(this ICanvasVisual? visual) => (visual as IPlacement)?.Placement ?? "";

    public static void SendOpen(ICanvasVisual visual) => SendAction(visual, Keys.OpenAction);

    public static void SendClose(ICanvasVisual visual) => SendAction(visual, Keys.CloseAction);

    public static void SendAction(ICanvasVisual visual, string action)
    {
        if (!AnalyticsManager.IsCreated) return;
        var window = visual.CanvasAnalyticsData;
        AnalyticsManager.Instance.SendEvent(Keys.EventName, new Dictionary<string, object>
        {
            [Keys.IdParam] = window.Id,
            [Keys.OpenReasonParam] = window.OpenReason,
            [Keys.ActionParam] = action,
        });
    }
}
