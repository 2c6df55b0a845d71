using Farmstead.Cafe;
using Farmstead.Tasks;

namespace Farmstead.Economy;

/// <summary>A workplace of a station, where one cook works on one piece at a time.</summary>
public sealed class StationEntity : Component
{
    /// <summary>The animator's flag while somebody works at the station's spot.</summary>
    public static readonly int GatheringParameter = Animator.IdOf("IsGathering");

    /// <summary>The area around a station's workplace that can be tapped.</summary>
    [Authored] private Vector3 _size;

    [Authored(Own = true)] private Animator? _animator;

    [Authored(Own = true)] public Skeleton? Skeleton { get; private set; }

    private ClickTween? _clickTween;

    /// <summary>Whether no cook works here or is on the way.</summary>
    public bool IsFree { get; private set; }

    public StationConfig Config { get; private set; } = null!;

    public StationContainer Container { get; private set; } = null!;

    /// <summary>The part of the level in which a tap hits the workplace.</summary>
    public Area Bounds { get; private set; }

    /// <summary>The point where the cook stands at the station's spot.</summary>
    public Vector3 CookPoint { get; private set; }

    /// <summary>The place where guests cook for themselves at this workplace; none where it takes a cook.</summary>
    public CustomerCounterPoint? CounterPoint { get; private set; }

    public void Initialize(StationContainer station, StationConfig config, StationPoint point)
    {
        (Container, Config, CounterPoint) = (station, config, point.SelfServePoint?.CounterPoint);
        CookPoint = point.CookPoint.Position;
        IsFree = true;
        var (middle, size) = (Transform.Position, new Vector2(_size.X, _size.Y));
        Bounds = new Area(new Vector2(middle.X, middle.Y) - size / 2, size);
        _clickTween = new ClickTween(Transform, station.Look.ClickTweenInfo);
        if (Skeleton is not null) Skeleton.ScaleX = point.IsSkeletonInitialFlipX ? -1 : 1;
    }

    public void Dispose() => _clickTween?.Kill();

    /// <summary>Lets a workplace of the station move as an answer to a tap.</summary>
    public void Click() => _clickTween?.Play();

    public void StartCook() => _animator?.SetBool(GatheringParameter, true);

    public void FinishCook()
    {
        TasksManager.Instance.AddProgress<StationCookTaskImpl>(1, Config.Id);
        _animator?.SetBool(GatheringParameter, false);
    }

    /// <summary>Keeps the workplace for somebody who cooks there.</summary>
    public void LockStation() => IsFree = false;

    public void FreeStation() => IsFree = true;
}
