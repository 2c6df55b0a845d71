using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>Marks a button of the bar that leads from one window straight to the next.</summary>
public sealed class BarButton : Component;

/// <summary>
/// A button of the bar that lies beside a window which leaves the bar in sight. A press there closes the window; if it meets a
/// button of the bar, that one is pressed as well.
/// </summary>
public sealed class BesideWindow : Component, IPointerClick
{
    private readonly List<PointerHit> _hits = [];

    public void OnPointerClick(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left) return;
        PointerHits.FindAll(pointer.Position, _hits);
        var met = _hits.Select(static hit => hit.Object?.GetAbove<BarButton>()).FirstOrDefault(static button => button is not null);
        _hits.Clear();
        // The open window has to be closed before the button beside it is clicked. One frame later, the next window would not
        // know that the player has asked for it.
        if (met?.Get<Button>() is { } button) DelayManager.Instance.ExecuteInEndOnFrame(button.Click);
    }
}
