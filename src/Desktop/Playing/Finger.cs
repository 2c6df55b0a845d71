namespace Farmstead.Desktop;

/// <summary>
/// Touches the screen as a person does: down in one frame, up in a later one. Nothing rests on the screen in between, so the
/// game need not ask in each frame what lies under a mouse.
/// </summary>
internal sealed class Finger
{
    /// <summary>Seconds between two presses of somebody who knows what to press.</summary>
    private const double Pause = 0.25;

    /// <summary>How far one pull moves a list, as a share of the screen's height.</summary>
    private const float Pull = 0.12f;

    /// <summary>Seconds for which a finger rests after a pull: else the list would fly on, and past what is looked for.</summary>
    private const double Rest = 0.5;

    private double _freeAt;
    private double _liftsAt;
    private bool _isDown;
    private Vector2 _point;

    /// <summary>Still to be pulled before it lifts.</summary>
    private Vector2 _pull;

    public bool IsBusy => _isDown || Clock.UnscaledTime < _freeAt;

    public void Press(Vector2 point)
    {
        _point = point;
        _isDown = true;
        Input.Touch(0, point, down: true);
    }

    /// <summary>Pulls the list in the middle of the screen, so that what lies there comes nearer.</summary>
    public void ScrollTo(Vector2 point)
    {
        _pull = new Vector2(0, Screen.Size.Y * (point.Y < Screen.Size.Y / 2 ? Pull : -Pull));
        Press(Screen.Size / 2);
    }

    /// <summary>Lifts after a press. Call it before each frame.</summary>
    public void Step()
    {
        if (!_isDown || !Input.IsHeld(PointerButton.Left) || Clock.UnscaledTime < _liftsAt) return;
        if (_pull != default)
        {
            _point += _pull;
            _pull = default;
            _liftsAt = Clock.UnscaledTime + Rest;
            Input.Touch(0, _point, down: true);
            return;
        }
        Input.Touch(0, _point, down: false);
        _isDown = false;
        _freeAt = Clock.UnscaledTime + Pause;
    }
}
