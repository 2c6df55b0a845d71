namespace Farmstead.Cafe;

/// <summary>Guests who come by car. They order at one window, get everything at the next one, and drive on.</summary>
public sealed class CarCustomerContainer : CustomerContainer
{
    /// <summary>Holds whoever sits in the cars.</summary>
    [Authored] private CustomerContainer _customerContainer = null!;

    /// <summary>The way to where orders are taken.</summary>
    [Authored] private CarQueueInfo _takeQueue = null!;

    /// <summary>The way from there to where cars get what was ordered.</summary>
    [Authored] private CarQueueInfo _awaitQueue = null!;

    /// <summary>Cars that come in turn; left out, always the same.</summary>
    [Authored] private List<CustomerSpawnData> _spawnDatas = [];

    /// <summary>How much faster cars drive than people walk: soon they no longer hide those behind the road.</summary>
    [Authored] private float _haste = 2.2f;

    private readonly Dictionary<Vector3, CarQueueInfo> _queues = [];
    private int _spawnIndex;

    public CustomerContainer CustomerContainer => _customerContainer;

    public CustomerCounterPoint TakeOrderPoint => _takeQueue.CounterPoint;

    public CustomerCounterPoint AwaitOrderPoint => _awaitQueue.CounterPoint;

    /// <summary>Whoever has ordered can drive on; until then the others wait behind.</summary>
    public bool CanDriveOn => _awaitQueue.HasFreePoint;

    public override IEnumerable<LevelCharactersContainer> AllContainers => [this, _customerContainer];

    protected override float DefaultSpeed => base.DefaultSpeed * _haste;

    public override Character? CreateCharacter(ContainerCreateInfo info) => base.CreateCharacter(
        info.SpawnData is null && _spawnDatas.Count > 0
            ? info with { SpawnData = _spawnDatas[_spawnIndex++ % _spawnDatas.Count] }
            : info);

    /// <summary>Where a car has to be now on its way to the head of a row.</summary>
    public CarPointInfo GetCarPoint(CarPointInfo? current, Vector3 target) => _queues[target].GetFreePoint(current);

    /// <summary>Where a car stands that has a place on its way to the head of a row.</summary>
    public Vector3 GetStandingPlace(CarPointInfo info, CarCharacterImpl car, Vector3 target) => _queues[target].PlaceOf(info, car);

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        AddQueue(_takeQueue);
        AddQueue(_awaitQueue);
        foreach (var exit in DespawnPoints) AddQueue(new CarQueueInfo { QueueRoot = exit });
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _queues.Clear();
    }

    protected override void InitializeCharacterWithImpl(Character character, CustomerImpl? impl)
    {
        if (impl is CarCharacterImpl car)
            car.CharactersCount = Math.Clamp(Level.StationsController.BuiltCount, 1, car.SeatsCount);
        base.InitializeCharacterWithImpl(character, impl);
    }

    /// <summary>A car wants nothing itself: its order counts the people in it who still wait.</summary>
    protected override void PostInitializeCharacter(Character character, CustomerImpl? impl)
    {
        base.PostInitializeCharacter(character, impl);
        if (impl is CarCharacterImpl car) Level.OrdersController.CreateEmptyOrder(car).SetCount(car.CharactersCount);
    }

    private void AddQueue(CarQueueInfo queue)
    {
        queue.Initialize();
        _queues.TryAdd(queue.Key, queue);
    }
}

/// <summary>Holds whoever sits in a car. They come and go with it.</summary>
public sealed class CarSeatsCustomerContainer : CustomerContainer;
