namespace Farmstead.Desktop;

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

    /// <summary>
    /// Turns the mouse wheel by a notch over the middle of the screen, so that a point of the level comes nearer.
    /// </summary>
    public void ScrollTo(Vector2 point)
    {
        Input.MoveTo(Screen.Size / 2);
        Input.Scroll(new Vector2(0, point.Y < Screen.Size.Y / 2 ? -1 : 1));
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
}
