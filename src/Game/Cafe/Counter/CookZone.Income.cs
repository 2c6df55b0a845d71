/*
 * Estimates what the stations earn in a second and keeps IncomeInSecond current. FollowIncome
 * gathers the worker groups and subscribes to staff numbers, boxes, new stations and entities,
 * rewards and durations. Every signal works the sum out afresh, so neither their order nor a
 * repeated one matters.
 */
using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Cafe;

// What the zone would earn with enough to do. Investors and the time away are paid by it.
public sealed partial class CookZone
{
    private readonly List<SelfServeCustomerContainer> _workersSelf = [];
    private readonly List<EmployeeContainer> _workersEmployee = [];

    public ChangeableValue<double> IncomeInSecond { get; } = new();

    private void FollowIncome()
    {
        // Adds to the lists without clearing them: a second call would count every group twice.
        _workersSelf.AddRange(_workers.ContainersEnumerable<SelfServeCustomerContainer>());
        _workersEmployee.AddRange(_workers.ContainersEnumerable<EmployeeContainer>());
        foreach (var employees in _workersEmployee)
        {
            employees.OnCountChanged += RefreshIncome;
            employees.BoxController.OnBoxCountChanged += RefreshIncome;
        }
        foreach (var station in _cookStations)
        {
            station.OnStationBuilt += OnStationBuilt;
            station.OnCreateEntity += OnEntityCreated;
            station.BoxController.OnBoxCountChanged += RefreshIncome;
            this.Hear(station.Reward, RefreshIncome);
            this.Hear(station.Duration, RefreshIncome);
        }
        RefreshIncome();
    }

    private void LeaveIncome()
    {
        foreach (var employees in _workersEmployee)
        {
            employees.OnCountChanged -= RefreshIncome;
            employees.BoxController.OnBoxCountChanged -= RefreshIncome;
        }
        foreach (var station in _cookStations)
        {
            station.OnStationBuilt -= OnStationBuilt;
            station.OnCreateEntity -= OnEntityCreated;
            station.BoxController.OnBoxCountChanged -= RefreshIncome;
        }
    }

    /// <summary>
    /// A named method, because LeaveIncome can only remove the same handler that was added.
    /// </summary>
    private void OnStationBuilt(StationContainer station) => RefreshIncome();

    private void OnEntityCreated(StationEntity entity) => RefreshIncome();

    /// <summary>All places together, as far as there is somebody to work at them.</summary>
    private void RefreshIncome()
    {
        double full = 0;
        var places = 0;
        foreach (var station in _cookStations)
        {
            if (station.State is StationState.Default or StationState.MaxLevel)
                full += station.Reward.Value / station.Duration.Value * station.EntitiesCount;
            // Counts stations in every state, and boxes as well, though only entities of the two
            // states above earn.
            places += station.EntitiesCount + station.BoxController.Count;
        }
        var hands = 0;
        // A target of 0 counts as enough guests for all places.
        foreach (var guests in _workersSelf) hands += guests.TargetCount == 0 ? places : guests.TargetCount;
        foreach (var employees in _workersEmployee) hands += employees.Count + employees.BoxController.Count;
        // With reward 6, duration 3, two entities and two boxes, full is 4 and places 4; two hands
        // make it 2. Without places the division would give NaN.
        IncomeInSecond.Value = places == 0 ? 0 : full * Math.Min((double)hands / places, 1);
    }
}
