using System.Collections;
using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Lets an animal wander from place to place, to each once before it begins anew.</summary>
public sealed class MovementByPointsAnimalExt : AnimalExtension
{
    public static readonly int SpeedName = Animator.IdOf("Speed");

    /// <summary>The transform that moves; left out, the animal itself.</summary>
    [Authored(Own = true)] private Transform _movingPoint = null!;

    /// <summary>The object whose children are the places to which the animal walks.</summary>
    [Authored] private Transform _pointsRoot = null!;

    /// <summary>The shortest and the longest stay of the animal at a place, in seconds.</summary>
    [Authored] private MinMaxFloat _delayBetweenPoints = new(3, 9);

    /// <summary>How fast the animal walks, in units of the level a second.</summary>
    [Authored] private float _speed = 0.8f;

    /// <summary>Seconds in which the animal changes from standing to walking.</summary>
    [Authored] private float _changeSpeedDuration = 0.2f;

    /// <summary>How the animal speeds up and slows down on each walk; left out, it does not.</summary>
    [Authored] private Curve? _movementCurve;

    /// <summary>Whether the animal stays a while before its first walk.</summary>
    [Authored] private bool _useStartDelay = true;

    private readonly List<Vector3> _pointsPositions = [];
    private readonly List<Vector3> _positionsLeft = [];
    private Vector3 _lastPosition;
    private Routine? _moveCoroutine;
    private Tween? _movementTween;
    private Tween? _speedChangeTween;

    public bool IsWalking => _movementTween is { IsAlive: true };

    public void ContinueMove(float delay) => StartMove(delay);

    public void StopAll()
    {
        SetAnimationSpeed(0);
        _movementTween?.Kill();
        _movementTween = null;
        _moveCoroutine?.Stop();
        _moveCoroutine = null;
    }

    protected override void InitializeImpl()
    {
        if (_pointsPositions.Count == 0)
            _pointsPositions.AddRange(_pointsRoot.Object.Children.Select(static point => point.Transform.Position));
        StartMove(_useStartDelay ? _delayBetweenPoints.RandomValue : 0);
    }

    protected override void DisposeImpl()
    {
        StopAll();
        _speedChangeTween?.Kill();
        _speedChangeTween = null;
    }

    private void StartMove(float delay)
    {
        // The way of an animal that was taken out of the level has ended there.
        if (_moveCoroutine is not { IsDone: false }) _moveCoroutine = Main.StartRoutine(MoveRoutine(delay));
    }

    private IEnumerator MoveRoutine(float delay)
    {
        yield return Wait.Seconds(delay);
        while (_pointsPositions.Count > 0)
        {
            _lastPosition = TakeNext();
            SetAnimationSpeed(1);
            Turn(_lastPosition);
            yield return MoveTo(_lastPosition);
            SetAnimationSpeed(0);
            yield return Wait.Seconds(_delayBetweenPoints.RandomValue);
        }
    }

    private Vector3 TakeNext()
    {
        if (_positionsLeft.Count == 0)
        {
            _positionsLeft.AddRange(_pointsPositions);
            ListUtills.Shuffle(_positionsLeft);
            // The next point must not be the one where the animal stands already.
            if (VectorUtills.IsEquals(_positionsLeft[^1], _lastPosition))
                _positionsLeft.SetElementToIndex(0, _positionsLeft.Count - 1);
        }
        return _positionsLeft.ExtractLastItem();
    }

    private Tween MoveTo(Vector3 target)
    {
        _movementTween?.Kill();
        var duration = Vector3.Distance(_movingPoint.Position, target) / _speed;
        _movementTween = Tween.To(() => _movingPoint.Position, position => _movingPoint.Position = position, target, duration);
        return _movementCurve is null ? _movementTween.WithEase(Ease.Linear) : _movementTween.WithEase(_movementCurve);
    }

    private void Turn(Vector3 target)
    {
        if (Main.Skeleton is not { } figure) return;
        var way = target.X - _movingPoint.Position.X;
        figure.ScaleX = MathF.Abs(way) < 0.001f ? -figure.ScaleX : MathF.Sign(way);
    }

    private void SetAnimationSpeed(float speed)
    {
        _speedChangeTween?.Kill();
        if (Main.Animator is not { } animator) return;
        _speedChangeTween = Tween.To(
            () => animator.GetFloat(SpeedName), value => animator.SetFloat(SpeedName, value), speed, _changeSpeedDuration);
    }
}
