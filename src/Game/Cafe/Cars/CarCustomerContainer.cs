using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Guests who come by car. They order at one window, get everything at the next one, and drive on.</summary>
public sealed class CarCustomerContainer : CustomerContainer
{
    /// <summary>The group that the people in the cars belong to.</summary>
    [Authored] public CustomerContainer CustomerContainer { get; private set; } = null!;

    /// <summary>The way to the window where orders are taken.</summary>
    [Authored] private CarQueueInfo _takeQueue = null!;

    /// <summary>The row in which cars that have ordered drive on to the window where they get their goods.</summary>
    [Authored] private CarQueueInfo _awaitQueue = null!;

    /// <summary>The kinds of cars that drive up in turn; left out, all are of the same kind.</summary>
    [Authored] private List<CustomerSpawnData> _spawnDatas = [];

    /// <summary>How much faster cars drive than people walk: soon they no longer hide those behind the road.</summary>
    [Authored] private float _haste = 2.2f;

    private readonly Dictionary<Vector3, CarQueueInfo> _queues = [];
    private List<CarSaveData>? _saveData;
    private int _spawnIndex;

    public CustomerCounterPoint TakeOrderPoint => _takeQueue.CounterPoint;

    public CustomerCounterPoint AwaitOrderPoint => _awaitQueue.CounterPoint;

    /// <summary>A car whose guests have ordered can drive on; until then the others wait behind.</summary>
    public bool CanDriveOn(CarCharacterImpl car) => _awaitQueue.HasPointFor(car);

    public override IEnumerable<LevelCharactersContainer> AllContainers => [this, CustomerContainer];

    /// <summary>Whether the first cars drive up one after the other. Those that a save tells of stand there at once.</summary>
    public override bool IsSpawnWithDelay => !LevelSaveUtils.TryPeek(_saveData, out _);

    protected override float DefaultSpeed => base.DefaultSpeed * _haste;

    public override Character? CreateCharacter(ContainerCreateInfo info) => base.CreateCharacter(
        info.SpawnData is null && _spawnDatas.Count > 0
            ? info with { SpawnData = _spawnDatas[_spawnIndex++ % _spawnDatas.Count] }
            : info);

    public override IEnumerable<string> FindMistakes() => base.FindMistakes().Concat(
        from car in _spawnDatas.Append(DefaultSpawnData).Select(static kind => kind?.SpawnPrefab).OfType<Character>()
        where car.Impl is CarCharacterImpl { SeatsCount: 0 }
        select $"{car.Object.Name} needs \"seatPoints\": nobody could come in it.");

    /// <summary>Finds the place where a car has to be now on its way to the head of a row.</summary>
    public CarPointInfo GetCarPoint(CarPointInfo? current, Vector3 target) => _queues[target].GetFreePoint(current);

    /// <summary>Finds the place where a car stands on its way to the head of a row.</summary>
    public Vector3 GetStandingPlace(CarPointInfo info, CarCharacterImpl car, Vector3 target) =>
        _queues[target].PlaceOf(info, car);

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        AddQueue(_takeQueue);
        AddQueue(_awaitQueue, _takeQueue);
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
        {
            var count = LevelSaveUtils.TryPeek(_saveData, out var save) ? save.CharactersCount : Level.StationsController.BuiltCount;
            car.CharactersCount = Math.Clamp(count, 1, car.SeatsCount);
        }
        base.InitializeCharacterWithImpl(character, impl);
    }

    /// <summary>A car wants nothing itself: its order counts the people in it who still wait.</summary>
    protected override void PostInitializeCharacter(Character character, CustomerImpl? impl)
    {
        if (impl is not CarCharacterImpl car) return;
        if (LevelSaveUtils.TryPop(_saveData, out var save)) Restore(car, save);
        else Level.OrdersController.CreateEmptyOrder(car).SetCount(car.CharactersCount);
    }

    protected override void TryLoadSaveImpl(LevelStateSave save, string id) => _saveData = LevelSaveUtils.Load(save.Cars, id);

    protected override void FillSaveDataImpl(LevelStateSave save, string id)
    {
        var cars = ImplsEnumerable<CarCharacterImpl>().Where(static car => car.OrderExt is { HasOrder: true });
        save.Cars[id] = new ContainerSaveData<CarSaveData> { Saves = [.. cars.Select(static car => new CarSaveData(car))] };
    }

    /// <summary>Puts a car from the save back to where it was. Whoever had ordered in it wants the same.</summary>
    private void Restore(CarCharacterImpl car, CarSaveData save)
    {
        car.Character.MovingController.CurrentPosition = save.Position.ToVector3();
        var order = Level.OrdersController.CreateOrder(car, save.OrderSave);
        foreach (var (rider, wish) in car.SeatsCharacters.Zip(save.CharactersOrders))
        {
            Level.OrdersController.SetOrderStation(Level.OrdersController.CreateOrder(rider, wish), wish.StationId);
            car.LockCreateOrder();
        }
        if (order.State is not (OrderState.AwaitCook or OrderState.CarAwaitMoveToPickUp)) return;
        car.SetPoint(AwaitOrderPoint);
        car.FinishServe();
    }

    private void AddQueue(CarQueueInfo queue, CarQueueInfo? before = null)
    {
        queue.Initialize(before);
        _queues.TryAdd(queue.Key, queue);
    }
}

/// <summary>The group of guests who sit in one car. They come and go with it.</summary>
public sealed class CarSeatsCustomerContainer : CustomerContainer;
