using Farmstead.Economy;

namespace Farmstead.Cafe;

/// <summary>The rules by which guests, staff and stations find each other: who and what comes next.</summary>
public static class CharactersContainerUtils
{
    /// <summary>
    /// Somebody of the staff who has nothing to do: of the first container that has such people the one who has rested longest,
    /// so that everybody has work.
    /// </summary>
    /// <param name="staff">A list that the caller keeps for this.</param>
    public static EmployeeImpl? GetFreeEmployee(LevelCharactersContainer container, List<EmployeeImpl> staff)
    {
        var free = container.FindImpl<EmployeeImpl>(static employee => employee.IsFree);
        if (free?.Character.Container is not LevelCharactersContainer colleagues) return free;
        staff.Clear();
        colleagues.GetImpls(staff);
        foreach (var employee in staff)
            if (employee.IsFree && employee.FreeSince < free.FreeSince) free = employee;
        return free;
    }

    /// <summary>Sorts guests by their turn: the critic and guests of honour first, then whoever ordered first.</summary>
    public static void SortByTurn(List<CustomerImpl> customers) =>
        customers.Sort(static (one, other) => GetTurn(one).CompareTo(GetTurn(other)));

    public static bool IsSooner(CustomerImpl one, CustomerImpl other) => GetTurn(one).CompareTo(GetTurn(other)) < 0;

    /// <summary>The critic and guests of honour do not wait for others.</summary>
    public static bool IsBeforeAll(CustomerImpl customer) => customer.Character.Container is VipContainer;

    /// <summary>
    /// Finds a group of guests in the level that needs another guest or has some who are there at once; when there is none, any
    /// group that can take one.
    /// </summary>
    public static CustomerContainer? GetFreeCustomerContainer(LevelCharactersContainer mainContainer)
    {
        foreach (var container in mainContainer.ContainersEnumerable<CustomerContainer>())
            if ((container.Count < container.TargetCount || !container.IsSpawnWithDelay) && container.CanSpawn) return container;
        return mainContainer.TryGetFreeContainer<CustomerContainer>(out var free) ? free : null;
    }

    /// <summary>
    /// Adds all stations at which somebody can cook; when there is none, the cheapest one, so that guests want what comes first.
    /// </summary>
    public static void GetOrderStation(IReadOnlyList<StationContainer> stations, List<StationContainer> result)
    {
        var count = result.Count;
        for (var i = 0; i < stations.Count; i++)
            if (stations[i].EntitiesCount > 0) result.Add(stations[i]);
        if (result.Count == count && GetMinBuildCostStation(stations) is { } cheapest) result.Add(cheapest);
    }

    public static StationContainer? GetMinBuildCostStation(IReadOnlyList<StationContainer> stations)
    {
        StationContainer? cheapest = null;
        for (var i = 0; i < stations.Count; i++)
            if (cheapest is null || stations[i].BuildPrice < cheapest.BuildPrice) cheapest = stations[i];
        return cheapest;
    }

    /// <summary>The first free place to cook, at a station of one kind or of any.</summary>
    public static StationEntity? GetFreeStation(IReadOnlyList<StationContainer> stations, StationConfig? config)
    {
        for (var i = 0; i < stations.Count; i++)
        {
            var station = stations[i];
            var isKind = config is null || station.StationConfig.Id == config.Id;
            if (isKind && station.State != StationState.Foundation && station.GetFreeStation() is { } free) return free;
        }
        return null;
    }

    private static (bool, int) GetTurn(CustomerImpl customer) =>
        (!IsBeforeAll(customer), customer.OrderExt?.OrderData.Value?.Number ?? int.MaxValue);
}
