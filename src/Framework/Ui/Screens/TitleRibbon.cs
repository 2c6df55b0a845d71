using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// The title of a window. It is away while another window with a title lies above, so that one never meets the other.
/// </summary>
public sealed class TitleRibbon : Component, IScreenComponent
{
    /// <summary>The group that fades the title's ribbon.</summary>
    [Authored] private CanvasGroup _look = null!;

    /// <summary>Seconds in which the ribbon with a window's title fades out or in.</summary>
    [Authored] private float _duration = 0.12f;

    private Tween? _fade;
    private bool _isCovered;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        (_isCovered, _look.Alpha) = (false, 1);
        // Windows that stand on their own, such as those for consent, lie above all others.
        if (!ScreensManager.Instance.AllVisualsIEnumeratorFromTop().Contains(VisualRoot.CanvasBehaviour)) return;
        this.HearWindows(Refresh);
        this.AtEnd(() => _fade?.Kill());
    }

    private static bool HasTitle(CanvasVisualBase visual) =>
        visual.ComponentCaller?.ChildComponents.Any(static component => component is TitleRibbon) == true;

    private void Refresh()
    {
        var isCovered = ScreensManager.Instance.AllVisualsIEnumeratorFromTop()
            .TakeWhile(visual => visual != VisualRoot.CanvasBehaviour).Any(HasTitle);
        if (isCovered == _isCovered) return;
        _isCovered = isCovered;
        _fade?.Kill();
        _fade = Tween.To(() => _look.Alpha, alpha => _look.Alpha = alpha, isCovered ? 0 : 1, _duration).InRealTime();
    }
}
