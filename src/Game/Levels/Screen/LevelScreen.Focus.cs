using System.Collections;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

// Brings a place of the level into the middle of the view, by scrolling as the player would.
public sealed partial class LevelScreen
{
    /// <summary>The share of the screen that the buttons take above and below the level.</summary>
    private const float ButtonsShare = 0.15f;

    private Routine? _focus;

    /// <summary>The player sees the place without any scrolling.</summary>
    public static bool IsInView(Vector3 position) =>
        ComponentUtils.GetScreenPosition(position).Y / Screen.Size.Y is > ButtonsShare and < 1 - ButtonsShare;

    /// <summary>Moves the view to a place and calls back there; never when the player takes over meanwhile.</summary>
    public void FocusAtGamePoint(Vector3 position, Action? callback = null) =>
        FocusAtGamePoint(position, _scrollFocusSpeed, callback);

    public void FocusAtGamePoint(Vector3 position, float speed, Action? callback = null)
    {
        Mark(position);
        _focus = StartRoutine(Focus(speed, callback));
    }

    /// <summary>Shows a place at once.</summary>
    public void FocusAtGamePointForce(Vector3 position)
    {
        Mark(position);
        ScrollViewFocusFunctions.FocusOnItem(_scrollRect, _scrollFocusPoint);
    }

    public void StopFocus()
    {
        _focus?.Stop();
        _focus = null;
    }

    private IEnumerator Focus(float speed, Action? callback)
    {
        yield return ScrollViewFocusFunctions.FocusOnItemCoroutine(_scrollRect, _scrollFocusPoint, speed);
        _focus = null;
        callback?.Invoke();
    }

    /// <summary>Puts the mark over the place and lets it go along with the content from there.</summary>
    private void Mark(Vector3 position)
    {
        StopFocus();
        _scrollFocusPoint.Object.SetParent(_scrollRect.Object, keepWorldPose: false);
        _scrollFocusPoint.AnchoredPosition = ComponentUtils.GetScreenPosition(position) - Screen.Size / 2;
        _scrollFocusPoint.Object.SetParent(_scrollRect.Content!.Object);
    }
}
