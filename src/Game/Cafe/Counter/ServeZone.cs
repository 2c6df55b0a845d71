using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Sends somebody to each guest who wants to order.</summary>
public sealed class ServeZone : LevelControllerMB, IWorkplace
{
    [Authored] private LevelCharactersContainer _customersToServe = null!;
    [Authored] private LevelCharactersContainer _serveEmployees = null!;

    private readonly List<CustomerImpl> _customers = [];
    private readonly List<EmployeeImpl> _staff = [];

    public LevelCharactersContainer Workers => _serveEmployees;

    public bool LacksHands { get; private set; }

    /// <summary>
    /// An employee who works alone brings the first guest everything before the next one is asked: the player soon sees a coin.
    /// </summary>
    private bool IsFirstGuestServed => !Level.OrdersController.HasSold && _serveEmployees.Count == 1
        && _customers.Exists(static customer =>
            customer.OrderExt is { OrderData.Value.State: > OrderState.AwaitToTake, CanBeCookedFor: true });

    /// <summary>
    /// Whether the player has still to learn to build a station: that begins with what a guest wants. Otherwise nobody is asked for
    /// goods that no station makes yet.
    /// </summary>
    private static bool IsLessonDue =>
        CommonTutorialManager.Instance.TryGetExt(typeof(BuildsStationTutorialLevelExt), out var lesson) && !lesson.IsCompleted;

    protected override void RefreshImpl(float deltaTime)
    {
        LacksHands = false;
        var isFirst = !Level.HasAnyStation.Value;
        if (isFirst && !IsLessonDue) return;
        _customers.Clear();
        _customersToServe.GetImpls(_customers);
        if (IsFirstGuestServed) return;
        CharactersContainerUtils.SortByTurn(_customers);
        foreach (var customer in _customers)
        {
            if (customer.OrderExt is not { OrderData.Value.State: OrderState.AwaitToTake } guest || !(isFirst || guest.CanBeCookedFor)) continue;
            if (CharactersContainerUtils.GetFreeEmployee(_serveEmployees, _staff) is not { } employee)
            {
                LacksHands = true;
                return;
            }
            // This employee is needed as the next cook, for a guest who comes before all others.
            if (employee.CookExtension?.CookZones.Exists(static zone => zone.IsAwaitingHands) == true) return;
            employee.ServeExtension!.StartServe(customer);
            employee.SwitchWait(false);
        }
    }
}
