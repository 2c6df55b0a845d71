using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>What is saved of a guest.</summary>
public record struct CustomerSaveData(OrderSave OrderSave);

/// <summary>Guests who walk up to the counter.</summary>
public sealed class DefaultCustomerContainer : CustomerContainer
{
    /// <summary>
    /// A guest who is nearer than this to its place at the counter keeps it, and need not leave it to the next one.
    /// </summary>
    private const float ShortWay = 1;

    [Authored] public CustomerCounter Counter { get; private set; } = null!;

    /// <summary>These guests come only once this kitchen zone has a stall to cook at. Left out, they always do.</summary>
    [Authored] private CookZone? _comesFor;

    /// <summary>
    /// How many stand at the counter from the first moment and wait for the opening: of a stall of theirs, or of the first one.
    /// </summary>
    [Authored] private int _firstGuests;

    private List<CustomerSaveData>? _saveData;
    private int _firstGuestsLeft;

    /// <summary>Whether a stall is there for which these guests come. Until then nobody asks them what they want.</summary>
    public bool IsServed => _comesFor is null || _comesFor.CookStations.Any(static station => station.EntitiesCount > 0);

    public override bool CanSpawn => base.CanSpawn && Counter.HasAnyFreePont && (IsServed || _firstGuestsLeft > 0);

    /// <summary>
    /// Whether the next guest comes after a pause. Those who wait for the opening are there at once, as are guests who are
    /// brought back from a save after they had ordered.
    /// </summary>
    public override bool IsSpawnWithDelay => _firstGuestsLeft == 0
        && (!LevelSaveUtils.TryPeek(_saveData, out var next) || next.OrderSave.State == OrderState.None);

    /// <summary>
    /// The guest with the longest way to their place at the counter leaves it to who is next in turn, and gets the one after
    /// that.
    /// </summary>
    public void GiveWay()
    {
        var last = ImplsEnumerable<CustomerImpl>()
            .Where(static guest => guest is { Point: not null, OrderExt.OrderData.Value.State: OrderState.None })
            .MaxBy(FindWayLeft);
        if (last is null || FindWayLeft(last) < ShortWay) return;
        last.SetPoint(null);
        Counter.RequestFreePoint(last.SetPoint, 0);
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        _firstGuestsLeft = IsServed && Level.StationsController.BuiltCount > 0 ? 0 : _firstGuests;
    }

    protected override void PostInitializeCharacter(Character character, CustomerImpl? impl)
    {
        if (impl is null) return;
        Counter.RequestFreePoint(impl.SetPoint, -1);
        if (!LevelSaveUtils.TryPop(_saveData, out var save))
        {
            Level.OrdersController.CreateOrder(impl);
            if (_firstGuestsLeft == 0) return;
            _firstGuestsLeft--;
            if (impl.Point is { } place) character.MovingController.CurrentPosition = place.CustomerPoint.Position;
            return;
        }
        Level.OrdersController.CreateOrderForCustomer(impl, save.OrderSave);
        if (save.OrderSave.State != OrderState.None && impl.Point is { } point)
            character.MovingController.CurrentPosition = point.CustomerPoint.Position;
    }

    protected override void TryLoadSaveImpl(LevelStateSave save, string id) =>
        _saveData = LevelSaveUtils.Load(save.Customers, id);

    protected override void FillSaveDataImpl(LevelStateSave save, string id) => CustomerSaves.Fill(this, save, id);

    private static float FindWayLeft(CustomerImpl guest) =>
        Vector3.Distance(guest.Character.MovingController.CurrentPosition, guest.Point!.CustomerPoint.Position);
}

internal static class CustomerSaves
{
    public static void Fill(CustomerContainer container, LevelStateSave save, string id)
    {
        var orders = container.ImplsEnumerable<CustomerImpl>().Select(static customer => customer.OrderExt?.OrderData.Value);
        save.Customers[id] = new ContainerSaveData<CustomerSaveData>
        {
            Saves = [.. orders.OfType<OrderData>().Select(static order => new CustomerSaveData(new OrderSave(order)))],
        };
    }
}
