using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>
/// Touches the screen as a person does: down in one frame, up in a later one. Nothing rests on the screen in between, so the
/// game need not ask in each frame what lies under a mouse.
/// </summary>
internal sealed class Finger
{
    /// <summary>Seconds between two presses of somebody who knows what to press.</summary>
    private const double Pause = 0.25;

    private double _freeAt;
    private bool _isDown;
    private Vector2 _point;

    public bool IsBusy => _isDown || Clock.UnscaledTime < _freeAt;

    public void Press(Vector2 point)
    {
        _point = point;
        _isDown = true;
        Input.Touch(0, point, down: true);
    }

    /// <summary>Turns the mouse wheel by a notch over the list in which a thing lies, so that the thing comes nearer.</summary>
    public void ScrollTo(SceneObject thing)
    {
        var list = thing.GetAbove<CustomScrollRect>();
        var middle = list is null ? Screen.Size / 2 : MiddleOf(list.ViewRect);
        var way = MiddleOf(thing.Transform) - middle;
        Input.MoveTo(middle);
        Input.Scroll(list is { Vertical: false } ? new Vector2(way.X < 0 ? -1 : 1, 0) : new Vector2(0, way.Y < 0 ? -1 : 1));
        _freeAt = Clock.UnscaledTime + Pause;
    }

    /// <summary>Lifts the automatic player's finger after a press. To be called before each frame.</summary>
    public void Step()
    {
        if (!_isDown || !Input.IsHeld(PointerButton.Left)) return;
        Input.Touch(0, _point, down: false);
        _isDown = false;
        _freeAt = Clock.UnscaledTime + Pause;
    }

    private static Vector2 MiddleOf(Transform place)
    {
        var middle = place is Rectangle rectangle ? rectangle.PointToWorld(new Vector3(rectangle.Area.Center, 0)) : place.Position;
        return new Vector2(middle.X, middle.Y);
    }
}
