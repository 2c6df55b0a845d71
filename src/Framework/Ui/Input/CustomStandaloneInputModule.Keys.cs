namespace Farmstead.Ui;

// Keys on their way to the selected object.
public sealed partial class CustomStandaloneInputModule
{
    /// <summary>How far an axis must be pushed to count.</summary>
    private const float DeadZone = 0.6f;

    /// <summary>Frame times add up with tiny errors; they must not cost a whole frame.</summary>
    private const float Tolerance = 1e-5f;

    private readonly KeyEvent _keys = new();
    private double _prevActionTime = double.NegativeInfinity;
    private Vector2 _lastMoveVector;
    private int _consecutiveMoveCount;

    private bool SendUpdateSelected()
    {
        _keys.Clear();
        EventDispatch.Send(EventSystem.Selected, _keys, static (IUpdateSelected handler, KeyEvent keys) => handler.OnUpdateSelected(keys));
        return _keys.IsUsed;
    }

    /// <summary>A held axis moves once, again after the repeat delay, and from then on at an even pace.</summary>
    private bool SendMove()
    {
        var movement = new Vector2(Input.Axis(_horizontalAxis), Input.Axis(_verticalAxis));
        if (movement == default)
        {
            _consecutiveMoveCount = 0;
            return false;
        }
        var isSimilar = Vector2.Dot(movement, _lastMoveVector) > 0;
        var pause = isSimilar && _consecutiveMoveCount == 1 ? _repeatDelay : 1 / _inputActionsPerSecond;
        if (Clock.UnscaledTime - _prevActionTime < pause - Tolerance) return false;

        _keys.Clear();
        _keys.Direction = FindDirection(movement, DeadZone);
        if (_keys.Direction == default)
        {
            _consecutiveMoveCount = 0;
            return false;
        }
        EventDispatch.Send(EventSystem.Selected, _keys, static (IMove handler, KeyEvent keys) => handler.OnMove(keys));
        _consecutiveMoveCount = isSimilar ? _consecutiveMoveCount + 1 : 1;
        _prevActionTime = Clock.UnscaledTime;
        _lastMoveVector = movement;
        return _keys.IsUsed;
    }

    private void SendSubmitAndCancel()
    {
        _keys.Clear();
        if (Input.WentDown(_submitButton))
            EventDispatch.Send(EventSystem.Selected, _keys, static (ISubmit handler, KeyEvent keys) => handler.OnSubmit(keys));
        if (Input.WentDown(_cancelButton))
            EventDispatch.Send(EventSystem.Selected, _keys, static (ICancel handler, KeyEvent keys) => handler.OnCancel(keys));
    }
}
