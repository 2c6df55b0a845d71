namespace Farmstead.Cafe;

/// <summary>The part of a car that stands exactly at the first place of a queue.</summary>
public enum CarPart
{
    Middle = 0,
    Front = 1,
    Back = 2,
}

/// <summary>A row of places for cars, one behind the other. The first one is where the row leads.</summary>
[Authored]
public sealed class CarQueueInfo
{
    /// <summary>The room between cars that have closed up.</summary>
    private const float Gap = 0.3f;

    private readonly List<CarPointInfo> _pointInfos = [];

    /// <summary>The row whose first place is the last one here.</summary>
    private CarQueueInfo? _rowBefore;

    /// <summary>
    /// The object that bears the places for cars, the first one first. Without any it is itself the only place.
    /// </summary>
    public Transform QueueRoot { get; set; } = null!;

    /// <summary>Where the staff stand for the car at the first place.</summary>
    public Transform? ServePoint { get; set; }

    /// <summary>Where the tips of the car's guests lie.</summary>
    public TipsPoint? TipsPoint { get; set; }

    /// <summary>
    /// The part of the car that stops at the place. Unless it is the middle, the cars behind close up, however long they are.
    /// </summary>
    public CarPart PartAtPlace { get; set; }

    /// <summary>
    /// A car that finds no place in this row waits at the foremost place of the row before it, so that nobody stands between
    /// the two windows.
    /// </summary>
    public bool BeginsInRowBefore { get; set; }

    /// <summary>The first place, as the staff see it.</summary>
    internal CustomerCounterPoint CounterPoint { get; } = new();

    /// <summary>Where the first place is: a car that goes there takes this row.</summary>
    internal Vector3 Key => _pointInfos[0].Point.Position;

    /// <summary>Whether the car can join without standing in another one.</summary>
    internal bool HasPointFor(CarCharacterImpl car) => _pointInfos.Exists(info => info.Car is null || info.Car == car);

    internal void Initialize(CarQueueInfo? before = null)
    {
        _pointInfos.Clear();
        foreach (var child in QueueRoot.Object.Children) _pointInfos.Add(new CarPointInfo(child.Transform));
        if (_pointInfos.Count == 0) _pointInfos.Add(new CarPointInfo(QueueRoot));
        CounterPoint.CustomerPoint = _pointInfos[0].Point;
        CounterPoint.ServePoint = ServePoint ?? _pointInfos[0].Point;
        CounterPoint.TipsPoint = TipsPoint;
        // Staff find room on both sides of the window, on the car's side first: other guests may stand on the other one.
        var place = CounterPoint.ServePoint.Position;
        var side = Vector3.UnitX * MathF.CopySign(1, CounterPoint.CustomerPoint.Position.X - place.X);
        CounterPoint.AddRoomTowards(place + side);
        CounterPoint.AddRoomTowards(place - side);
        _rowBefore = BeginsInRowBefore ? before : null;
        if (_rowBefore is not null) _pointInfos.Add(_rowBefore._pointInfos[0]);
    }

    /// <summary>Where the car stands that has one of the places.</summary>
    internal Vector3 PlaceOf(CarPointInfo info, CarCharacterImpl car)
    {
        if (info == _rowBefore?._pointInfos[0]) return _rowBefore.PlaceOf(info, car);
        var place = info.Point.Position;
        if (PartAtPlace == CarPart.Middle) return place;
        if (_pointInfos.IndexOf(info) is > 0 and var index && _pointInfos[index - 1].Car is { } before)
            return place with { X = before.Back - Gap - car.FrontReach };
        return place with { X = place.X + (PartAtPlace == CarPart.Front ? -car.FrontReach : car.BackReach) };
    }

    /// <summary>The foremost waiting place that is free or this car's own; a car that finds none shares the last one.</summary>
    internal CarPointInfo GetFreePoint(CarPointInfo? current)
    {
        foreach (var info in _pointInfos)
            if (info == current || info.Car is null) return info;
        return _pointInfos[^1];
    }
}

/// <summary>A place for one car.</summary>
public sealed class CarPointInfo(Transform point)
{
    public Transform Point { get; } = point;

    public CarCharacterImpl? Car { get; private set; }

    /// <summary>A car that shares the place with another one gets it when that one has driven on.</summary>
    public void Take(CarCharacterImpl car) => Car ??= car;

    public void Leave(CarCharacterImpl car)
    {
        if (Car == car) Car = null;
    }
}
