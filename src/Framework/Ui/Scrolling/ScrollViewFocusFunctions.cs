using System.Collections;
using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// Scrolls a list so that an item, or a point of the list's content, stands in the middle of the view, as near as the content's
/// ends allow. Points are measured from the content's lower left corner.
/// </summary>
public static class ScrollViewFocusFunctions
{
    /// <summary>The middle of an item, as a point of the list's content.</summary>
    public static Vector2 CalculateScrollPosition(CustomScrollRect scroll, Rectangle item)
    {
        var content = scroll.Content!;
        var middle = content.PointToLocal(item.PointToWorld(new Vector3(item.Area.Center, 0)));
        return new Vector2(middle.X, middle.Y) + content.Size * content.Pivot;
    }

    /// <summary>
    /// The scroll position that brings a point of a list's content to the middle of the view, from 0 to 1 on each axis. An axis
    /// with nothing to scroll keeps its position.
    /// </summary>
    public static Vector2 CalculateFocusedScrollPosition(CustomScrollRect scroll, Vector2 point)
    {
        var content = scroll.Content!;
        var view = content.Parent is Rectangle parent ? parent.Size : default;
        var position = scroll.NormalizedPosition;
        if (scroll.Horizontal) Center(CustomScrollRect.AxisX);
        if (scroll.Vertical) Center(CustomScrollRect.AxisY);
        return position;

        void Center(int axis)
        {
            var scale = content.LocalScale[axis];
            var hidden = content.Size[axis] * scale - view[axis];
            if (hidden > 0) position[axis] = Math.Clamp((point[axis] * scale - view[axis] / 2) / hidden, 0, 1);
        }
    }

    public static Vector2 CalculateFocusedScrollPosition(CustomScrollRect scroll, Rectangle item) =>
        CalculateFocusedScrollPosition(scroll, CalculateScrollPosition(scroll, item));

    public static void FocusOnItem(CustomScrollRect scroll, Rectangle item) =>
        scroll.ForceFocus(CalculateFocusedScrollPosition(scroll, item));

    public static void FocusAtPoint(CustomScrollRect scroll, Vector2 point) =>
        scroll.ForceFocus(CalculateFocusedScrollPosition(scroll, point));

    public static IEnumerator FocusOnItemCoroutine(CustomScrollRect scroll, Rectangle item, float speed, Action? callback = null)
    {
        yield return LerpToScrollPositionCoroutine(scroll, CalculateFocusedScrollPosition(scroll, item), speed, callback);
    }

    public static IEnumerator FocusAtPointCoroutine(CustomScrollRect scroll, Vector2 point, float speed, Action? callback = null)
    {
        yield return LerpToScrollPositionCoroutine(scroll, CalculateFocusedScrollPosition(scroll, point), speed, callback);
    }

    /// <summary>
    /// Lets a list slow down into a normalised position. It takes 1 / speed real seconds, however fast the game runs.
    /// </summary>
    public static IEnumerator LerpToScrollPositionCoroutine(
        CustomScrollRect scroll, Vector2 target, float speed, Action? callback = null)
    {
        var initial = scroll.NormalizedPosition;
        for (var time = 0f; time < 1; time += speed * Clock.UnscaledDelta)
        {
            scroll.NormalizedPosition = Vector2.Lerp(initial, target, 1 - (1 - time) * (1 - time));
            if (VectorUtills.IsEquals(scroll.NormalizedPosition, target)) break;
            yield return null;
        }
        scroll.NormalizedPosition = target;
        callback?.Invoke();
    }
}
