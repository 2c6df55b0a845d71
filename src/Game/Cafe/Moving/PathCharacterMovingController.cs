using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Lets a figure walk along the ways of the level and take the corners in a curve.</summary>
public sealed class PathCharacterMovingController : CharacterMovingController
{
    /// <summary>The length of a way, in units of the level, below which nobody turns round for it.</summary>
    private const float Steps = 0.8f;

    /// <summary>How far a way must lead to the side, for each unit up or down, to make somebody turn.</summary>
    private const float Steepest = 0.3f;

    /// <summary>How many seconds of their way people look ahead to choose the side to which they turn.</summary>
    private const float Foresight = 0.35f;

    /// <summary>The share of a stretch of the way after which the figure turns to the next one.</summary>
    [Authored] private float _movingAccuracyPercent = 0.9f;

    /// <summary>How fast the figure turns, in radians a second.</summary>
    [Authored] private float _rotateSpeed = 12;

    /// <summary>How far beside the ways somebody may walk, so that people do not merge who go together.</summary>
    [Authored] private float _laneWidth = 0.3f;

    private readonly List<Vector3> _pathPoints = [];
    private Vector3 _lane;
    private Vector3 _currentDirection;
    private int _nextIndex;
    private int _maxIndex;

    public override Vector3 Aside => new(_lane.X, 0, 0);

    public override Vector3 Velocity => IsMoving.Value ? _currentDirection.Direction() * Speed : Vector3.Zero;

    /// <summary>The corner of the way that the figure has passed last.</summary>
    private int PathIndex
    {
        get;
        set
        {
            field = value;
            _maxIndex = Math.Max(_pathPoints.Count - 1, 0);
            _nextIndex = value < _maxIndex ? value + 1 : _maxIndex;
        }
    }

    public override void FinishMoving()
    {
        base.FinishMoving();
        PathIndex = int.MaxValue;
    }

    protected override void InitialCreateImpl()
    {
        base.InitialCreateImpl();
        _lane = new Vector3(Chance.InCircle() * _laneWidth, 0);
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        // The staff go the same ways all day long: with lanes left to chance, two of them would look like one.
        if (Character is { Impl: EmployeeImpl, Level: { } level }) _lane = level.PathController.NextLane() * _laneWidth;
    }

    protected override void MovingStart(Vector3 target)
    {
        _pathPoints.Clear();
        if (Character.Level?.PathController is { } paths)
        {
            _pathPoints.AddRange(paths.GetPath(CurrentPosition, target));
            SideRoom = paths.GraphForPoint(target)?.SideRoom ?? Vector2.Zero;
        }
        if (_pathPoints.Count == 0)
        {
            // In a level without ways nobody can get to a place on foot, so the figure is there at once.
            Arrive(target);
            return;
        }
        for (var i = 1; i < _pathPoints.Count - 1; i++) _pathPoints[i] = KeepLane(_pathPoints[i]);
        // Nobody who walks steps back or to the side first for a corner that is as good as reached.
        if (_pathPoints.Count > 2 && IsStep(_pathPoints[0], _pathPoints[1])) _pathPoints.RemoveAt(1);
        if (_pathPoints.Count > 2 && IsStep(_pathPoints[^2], _pathPoints[^1])) _pathPoints.RemoveAt(_pathPoints.Count - 2);
        PathIndex = 0;
        _currentDirection = GetTargetPosition() - _pathPoints[0];
        TurnToNext();
    }

    protected override Vector3 FindPlaceAhead(float distance)
    {
        var place = CurrentPosition;
        for (var next = _nextIndex; next < _pathPoints.Count; next++)
        {
            var way = _pathPoints[next] - place;
            var length = way.Length();
            if (length > distance) return place + way * (distance / length);
            (place, distance) = (_pathPoints[next], distance - length);
        }
        return place;
    }

    protected override void RefreshImpl(float deltaTime)
    {
        if (_pathPoints.Count == 0) return;
        var current = CurrentPosition;
        var target = GetTargetPosition();
        var progress = VectorUtills.GetProgress(GetPrevPosition(), target, current);
        var toTarget = (target - current).Direction();
        _currentDirection = RotateTowards(_currentDirection, toTarget, _rotateSpeed * deltaTime);

        // Far from the next corner the figure keeps its heading, near to it it aims.
        var direction = (MathF.Cos(progress * MathF.PI / 2) * _currentDirection + toTarget).Direction();
        var step = Speed * Pace * deltaTime;
        var next = step * step > Vector3.DistanceSquared(current, target) ? target : current + direction * step;
        CurrentPosition = next;

        var isThere = VectorUtills.IsEquals(next, target);
        if (PathIndex < _maxIndex && (isThere || progress > _movingAccuracyPercent))
        {
            PathIndex++;
            TurnToNext();
        }
        if (PathIndex < _maxIndex || !isThere) return;
        SetToFinishPoint();
    }

    private static bool IsStep(Vector3 from, Vector3 to) => Vector3.Distance(from, to) < 0.5f;

    /// <summary>Turns the heading of a walk by at most so much; one that points straight back turns to the left.</summary>
    private static Vector3 RotateTowards(Vector3 heading, Vector3 target, float maxAngle)
    {
        heading = heading.Direction();
        if (heading == Vector3.Zero || target == Vector3.Zero) return target;
        var angle = MathF.Acos(Math.Clamp(Vector3.Dot(heading, target), -1, 1));
        if (angle <= maxAngle) return target;
        var axis = Vector3.Cross(heading, target).Direction();
        return Vector3.Transform(heading, Quaternion.CreateFromAxisAngle(axis == Vector3.Zero ? Vector3.UnitZ : axis, maxAngle));
    }

    private Vector3 GetTargetPosition() => _pathPoints[_nextIndex];

    private Vector3 GetPrevPosition() => _pathPoints[Math.Min(PathIndex, _maxIndex)];

    private void SetToFinishPoint()
    {
        Rotate(_pathPoints[^1]);
        Arrive(_pathPoints[^1]);
    }

    /// <summary>Keeps people off the side on which something would hide them.</summary>
    private Vector3 KeepLane(Vector3 corner)
    {
        var crowd = Character.Level!.CrowdController;
        if (!crowd.IsHiddenAside(corner, corner + _lane)) return corner + _lane;
        return crowd.IsHiddenAside(corner, corner - _lane) ? corner : corner - _lane;
    }

    /// <summary>
    /// People who go almost straight up or down keep the side: on a winding way they would turn at each corner.
    /// </summary>
    private void TurnToNext()
    {
        if (Vector3.Distance(_pathPoints[0], _pathPoints[^1]) < Steps) return;
        var ahead = _nextIndex;
        while (ahead < _maxIndex && Vector3.Distance(CurrentPosition, _pathPoints[ahead]) < Speed * Foresight) ahead++;
        var way = _pathPoints[ahead] - CurrentPosition;
        if (MathF.Abs(way.X) > MathF.Abs(way.Y) * Steepest) Rotate(_pathPoints[ahead]);
    }
}
