namespace Farmstead.Levels;

/// <summary>Takes a walk between a few places of the level, and looks about in each.</summary>
public sealed class Stroller : Component
{
    private static readonly int IsMoving = Animator.IdOf("IsMoving");

    /// <summary>The ways that the walk keeps to.</summary>
    [Authored] private WalkGraph? _ways;

    /// <summary>Where the walk leads, in any order.</summary>
    [Authored] private List<Vector2> _places = [];

    /// <summary>Units of the level in a second.</summary>
    [Authored] private float _speed = 1.3f;

    /// <summary>The shortest and the longest stay, in seconds.</summary>
    [Authored] private Vector2 _stay = new(1, 4);

    private readonly List<Vector3> _way = [];
    private int _next;
    private float _rest;

    protected override void OnStarted() => _rest = Chance.Range(0, _stay.Y);

    protected override void OnUpdate()
    {
        if (_next < _way.Count) Walk(_speed * Clock.Delta);
        else if ((_rest -= Clock.Delta) <= 0) Leave();
    }

    private void Leave()
    {
        if (_places.Count == 0 || _ways is null) return;
        _rest = Chance.Range(_stay.X, _stay.Y);
        _ways.FindWay(Transform.Position, new Vector3(_places[Chance.Range(0, _places.Count)], 0), _way);
        _next = 1;
        Get<Animator>()?.SetBool(IsMoving, true);
    }

    private void Walk(float distance)
    {
        var position = Transform.Position;
        var left = _way[_next] - position;
        if (Get<Skeleton>() is { } figure && MathF.Abs(left.X) > 0.05f) figure.ScaleX = MathF.Sign(left.X);
        if (left.Length() > distance)
        {
            Transform.Position = position + Vector3.Normalize(left) * distance;
            return;
        }
        Transform.Position = _way[_next++];
        if (_next == _way.Count) Get<Animator>()?.SetBool(IsMoving, false);
    }
}
