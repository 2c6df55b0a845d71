namespace Farmstead.Ui;

/// <summary>
/// Takes a popup out of sight while another one lies over most of it: of several frames behind each other, the player would have
/// to find the one that counts. A small one leaves the one below it in sight, to which it belongs.
/// </summary>
internal static class CoveredPopups
{
    /// <summary>The part of a panel that another one has to cover.</summary>
    private const float Most = 0.5f;

    /// <summary>Seconds in which a popup disappears, about as long as the next one takes to appear.</summary>
    private const float Duration = 0.12f;

    public static void Refresh(List<PopupBase> popups)
    {
        if (popups.Count == 0) return;
        var change = Clock.UnscaledDelta / Duration;
        foreach (var popup in popups) popup.Fade(IsCovered(popup, popups) ? -change : change);
    }

    private static bool IsCovered(PopupBase popup, List<PopupBase> popups)
    {
        if (popup.PanelArea is not { } panel) return false;
        foreach (var other in popups)
            if (other.SortingOrder > popup.SortingOrder && other.PanelArea is { } above && panel.Overlaps(above)
                && Measure(panel.Intersect(above)) > Most * Measure(panel)) return true;
        return false;
    }

    private static float Measure(Area area) => area.Width * area.Height;
}
