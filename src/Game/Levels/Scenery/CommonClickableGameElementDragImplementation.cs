using Farmstead.Effects;

namespace Farmstead.Levels;

/// <summary>
/// Lets the player drag an object of the level with a finger. Let go, it returns to its place. The view stands still meanwhile.
/// </summary>
public sealed class CommonClickableGameElementDragImplementation : Component
{
    /// <summary>The distance from its target at which a dragged object of the level counts as arrived.</summary>
    private const float Accuracy = 0.01f;

    [Authored(Own = true)] private CommonClickableGameElement _clickableGameElement = null!;

    /// <summary>The share of the way to the finger that the dragged object goes in a second.</summary>
    [Authored] private float _movingAcceleration = 12;

    /// <summary>How fast the dragged object speeds up on its way home.</summary>
    [Authored] private float _returnAcceleration = 1.5f;

    /// <summary>Where a dragged object of the level lies as seen from the finger, which would cover it.</summary>
    [Authored] private Vector3 _movingOffset;

    [Authored] private GameImpactInfo _startDragImpact = new();
    [Authored] private GameImpactInfo _stopDragImpact = new();

    private Vector3 _startPosition;
    private Vector3 _targetPosition;
    private bool _isMoving;

    private static Level? Level => LevelsManager.Instance.GetCurrentLevel<Level>();

    /// <summary>Lets an object of the scenery that can be dragged head for a place without a finger.</summary>
    public void MoveTo(Vector3 position) => (_targetPosition, _isMoving) = (position, true);

    protected override void OnStarted()
    {
        _startPosition = Transform.Position;
        _clickableGameElement.OnDownEvent += StartDragging;
        _clickableGameElement.OnUpEvent += StopDragging;
    }

    protected override void OnUpdate()
    {
        if (_clickableGameElement.IsDown && Level?.CameraController?.CurrentCamera is { } camera)
            MoveTo(new Vector3(camera.ScreenToWorld(Input.Position), _startPosition.Z) + _movingOffset);
        if (!_isMoving) return;
        var speed = _clickableGameElement.IsDown ? _movingAcceleration : _returnAcceleration;
        Transform.Position = Vector3.Lerp(Transform.Position, _targetPosition, Math.Clamp(speed * Clock.UnscaledDelta, 0, 1));
        _isMoving = Vector3.Distance(Transform.Position, _targetPosition) > Accuracy;
    }

    private void StartDragging()
    {
        Level?.LocalCameraController.CanDragCamera = false;
        _startDragImpact.Impact();
    }

    private void StopDragging()
    {
        Level?.LocalCameraController.CanDragCamera = true;
        _stopDragImpact.Impact();
        MoveTo(_startPosition);
    }
}
