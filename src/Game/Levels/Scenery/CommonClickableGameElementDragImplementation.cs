using Farmstead.Effects;

namespace Farmstead.Levels;

/// <summary>How an object of the scenery goes somewhere by itself.</summary>
/// <param name="Acceleration">The share of the way that it goes in a second.</param>
/// <param name="ShouldTrackClick">Whether the player can catch it on its way.</param>
/// <param name="Accuracy">The distance from its target at which it counts as arrived.</param>
public readonly record struct ClickableGameElementMoveInfo(
    Vector3 Position, float Acceleration, bool ShouldTrackClick = true, float Accuracy = 0.01f);

/// <summary>
/// Lets the player drag an object of the level with a finger. Let go, it returns to its place. The view stands still meanwhile.
/// </summary>
public sealed class CommonClickableGameElementDragImplementation : Component
{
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
    private ClickableGameElementMoveInfo? _move;

    /// <summary>Raised in each frame in which the object of the level goes along with the finger.</summary>
    public event Action? OnDragging;

    /// <summary>Lets an object of the scenery that can be dragged head for a place without a finger.</summary>
    public void MoveTo(ClickableGameElementMoveInfo move)
    {
        _move = move;
        _clickableGameElement.ShouldTrackClick = move.ShouldTrackClick;
    }

    protected override void OnStarted()
    {
        _startPosition = Transform.Position;
        _clickableGameElement.OnDownEvent += StartDragging;
        _clickableGameElement.OnUpEvent += StopDragging;
    }

    protected override void OnUpdate()
    {
        if (_clickableGameElement.IsDown && Level.Current?.CameraController?.CurrentCamera is { } camera)
        {
            var finger = new Vector3(camera.ScreenToWorld(Input.Position), _startPosition.Z);
            MoveTo(new ClickableGameElementMoveInfo(finger + _movingOffset, _movingAcceleration));
            OnDragging?.Invoke();
        }
        if (_move is not { } move) return;
        Transform.Position = Vector3.Lerp(Transform.Position, move.Position, Math.Clamp(move.Acceleration * Clock.UnscaledDelta, 0, 1));
        if (Vector3.Distance(Transform.Position, move.Position) > move.Accuracy) return;
        _move = null;
        _clickableGameElement.ShouldTrackClick = true;
    }

    private void StartDragging()
    {
        Level.Current?.LocalCameraController.CanDragCamera = false;
        _startDragImpact.Impact();
    }

    private void StopDragging()
    {
        Level.Current?.LocalCameraController.CanDragCamera = true;
        _stopDragImpact.Impact();
        MoveTo(new ClickableGameElementMoveInfo(_startPosition, _returnAcceleration));
    }
}
