using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Gives each ordered item a place at its station and somebody who makes it there.</summary>
public sealed class CookZone : LevelControllerMB, IWorkplace
{
    /// <summary>The people who cook at these stations: staff, and guests who serve themselves.</summary>
    [Authored] private LevelCharactersContainer _workers = null!;

    /// <summary>The guests for whom the staff of this kitchen zone cook. They choose among the zone's stations.</summary>
    [Authored] private LevelCharactersContainer _customers = null!;

    /// <summary>The stations where the staff of this kitchen zone cook; the first one with a free place is used.</summary>
    [Authored] private List<StationContainer> _cookStations = [];

    private readonly List<CustomerImpl> _waiting = [];
    private readonly List<EmployeeImpl> _staff = [];
    private readonly List<SelfServeCustomerContainer> _workersSelf = [];
    private readonly List<EmployeeContainer> _workersEmployee = [];

    /// <summary>Whether a car waits behind another one. Elsewhere, only guests who come before all others take anything over.</summary>
    private bool _hasRow;

    /// <summary>Of all orders that lack only a free cook, the one whose turn comes first.</summary>
    private OrderData? _awaitsHands;

    public IReadOnlyList<StationContainer> CookStations => _cookStations;

    public LevelCharactersContainer Workers => _workers;

    public LevelCharactersContainer Customers => _customers;

    /// <summary>Whether the guests of this kitchen zone cook for themselves.</summary>
    public bool IsSelfService => _workers == _customers;

    /// <summary>The money that the zone's cooks bring in a second, without boosts that end.</summary>
    public ChangeableValue<double> IncomeInSecond { get; } = new();

    /// <summary>Whether a guest who comes before all others lacks only a free cook: the next cook does no other work.</summary>
    public bool IsAwaitingHands => _awaitsHands is { } order && CharactersContainerUtils.IsBeforeAll(order.Owner);

    public bool LacksHands { get; private set; }

    /// <summary>Completes everything that is being cooked at once.</summary>
    public void CompleteAllActiveCooking()
    {
        foreach (var character in _workers.CharactersEnumerable.ToArray())
        {
            var cook = character.Exts.GetExt<CookCharacterExtension>();
            if (cook is not { OrderData.OrderState: CookOrderState.Cooking }) continue;
            if (character.Exts.GetExt<ShowProgressCharacterExtension>() is not { } progress) continue;
            cook.ShowInstantCook();
            progress.ForceCompleteProgress();
        }
    }

    protected override void PreInitializeImpl()
    {
        _cookStations.RemoveAll(static station => !station.IsComplete || !station.Object.Active);
        this.Hear(_workers.OnPreInitCharacter, OnWorkerCame);
        this.Hear(_customers.OnPreInitCharacter, OnCustomerCame);
    }

    protected override void InitializeImpl() => FollowIncome();

    protected override void RefreshImpl(float deltaTime)
    {
        _waiting.Clear();
        _customers.GetImpls(_waiting);
        CharactersContainerUtils.SortByTurn(_waiting);
        (_awaitsHands, LacksHands) = (null, false);
        _hasRow = _waiting.Exists(IsLinedUp);
        foreach (var customer in _waiting)
            if (customer.OrderExt?.OrderData.Value is { State: OrderState.AwaitTakeCook } order) TryCook(order);
    }

    private void TryCook(OrderData order)
    {
        if (CharactersContainerUtils.GetFreeStation(_cookStations, order.OrderStationConfig) is not { } place)
        {
            TryTakeOver(order);
            return;
        }
        if (CharactersContainerUtils.GetFreeEmployee(_workers, _staff) is not { } employee || IsNeededSooner(employee, order))
        {
            if (TryTakeOver(order)) return;
            _awaitsHands ??= order;
            LacksHands = true;
            return;
        }
        if (IsLinedUp(order.Owner) && !HasHandsBeside(employee))
        {
            LacksHands = true;
            return;
        }
        order.StartCook();
        employee.CookExtension!.SetOrder(new CookOrderData(order, place));
        employee.SwitchWait(false);
    }

    /// <summary>Whether a guest of another kitchen in which the employee works has waited longer for a cook.</summary>
    private static bool IsNeededSooner(EmployeeImpl employee, OrderData order)
    {
        foreach (var zone in employee.CookExtension!.CookZones)
            if (zone._awaitsHands is { } other && CharactersContainerUtils.IsSooner(other.Owner, order.Owner)) return true;
        return false;
    }

    /// <summary>Whether the guest sits in a car that still waits for the one before it to drive on.</summary>
    private static bool IsLinedUp(CustomerImpl guest) =>
        guest is { Point: null, Character.Container: CarSeatsCustomerContainer };

    /// <summary>
    /// Whether somebody else of the staff is left for the guests at the counter. When everybody stood there with goods for the next
    /// car, the one before it would never get its own, and all would wait for ever.
    /// </summary>
    private bool HasHandsBeside(EmployeeImpl employee)
    {
        // Who puts goods down on a kitchen counter never stands there with them.
        if (employee.Character.Exts.GetExt<KitchenCharacterExt>() is { KitchenCounter: not null }) return true;
        _staff.Clear();
        _workers.GetImpls(_staff);
        // The star does not count: it leaves as soon as its time is over and its hands are free.
        var star = Level.SuperEmployeeDirector?.CharacterImpl;
        foreach (var other in _staff)
            if (other != employee && other != star
                && (other.OrderData is null || !IsLinedUp(other.OrderData.SourceOrder.Owner))) return true;
        return false;
    }

    /// <summary>Gives the guest the next item of a kind that was meant for somebody who can wait longer.</summary>
    private bool TryTakeOver(OrderData order)
    {
        if (!_hasRow && !CharactersContainerUtils.IsBeforeAll(order.Owner)) return false;
        _staff.Clear();
        _workers.GetImpls(_staff);
        CookOrderData? next = null;
        foreach (var employee in _staff)
            if (employee.OrderData is { } item && item.SourceOrder.OrderStationConfig == order.OrderStationConfig
                && IsBefore(order, item) && (next is null || item.OrderState > next.OrderState)) next = item;
        next?.GiveTo(order);
        return next is not null;
    }

    /// <summary>
    /// Whoever stands at the window gets what was made for the car behind: else its cook would keep the stall's place until that
    /// car comes, which it never does. The critic and guests of honour get what is still being made for anybody else.
    /// </summary>
    private static bool IsBefore(OrderData order, CookOrderData item) =>
        (IsLinedUp(item.SourceOrder.Owner) && !IsLinedUp(order.Owner))
        || (CharactersContainerUtils.IsBeforeAll(order.Owner) && item.OrderState is CookOrderState.AwaitCook or CookOrderState.Cooking
            && item.SourceOrder.Owner.Character.Container is DefaultCustomerContainer);

    private void OnWorkerCame(Character character)
    {
        if (character.Exts.GetExt<CookCharacterExtension>() is { } cook) cook.CookZones.Add(this);
    }

    private void OnCustomerCame(Character character) =>
        character.Exts.GetExt<OrderCharacterExtension>()?.AvailableStations.AddRange(_cookStations);

    private void FollowIncome()
    {
        _workersSelf.AddRange(_workers.ContainersEnumerable<SelfServeCustomerContainer>());
        _workersEmployee.AddRange(_workers.ContainersEnumerable<EmployeeContainer>());
        foreach (var employees in _workersEmployee)
        {
            employees.OnCountChanged += RefreshIncome;
            this.AtEnd(() => employees.OnCountChanged -= RefreshIncome);
            this.Hear(employees.BoxController, RefreshIncome);
        }
        foreach (var station in _cookStations)
        {
            station.OnStationBuilt += OnStationBuilt;
            this.AtEnd(() => station.OnStationBuilt -= OnStationBuilt);
            station.OnCreateEntity += OnEntityCreated;
            this.AtEnd(() => station.OnCreateEntity -= OnEntityCreated);
            this.Hear(station.BoxController, RefreshIncome);
            this.Hear(station.Reward, RefreshIncome);
            this.Hear(station.Duration, RefreshIncome);
        }
        RefreshIncome();
    }

    private void OnStationBuilt(StationContainer station) => RefreshIncome();

    private void OnEntityCreated(StationEntity entity) => RefreshIncome();

    /// <summary>Sums up the income of all workplaces, as far as there is somebody to work at them.</summary>
    private void RefreshIncome()
    {
        double full = 0;
        var places = 0;
        foreach (var station in _cookStations)
        {
            if (station.State is StationState.Default or StationState.MaxLevel)
                full += station.Reward.Value / station.LastingDuration * station.EntitiesCount;
            places += station.Spots.Count;
        }
        var hands = 0;
        foreach (var guests in _workersSelf) hands += guests.TargetCount == 0 ? places : guests.TargetCount;
        foreach (var employees in _workersEmployee) hands += employees.Count + employees.BoxController.Count;
        IncomeInSecond.Value = places == 0 ? 0 : full * Math.Min((double)hands / places, 1);
    }
}
