/*
 * Lets a guest come only while a station is free, then gives the newcomer a place, an order and
 * the job of cooking it. Saved guests are used up one by one, each by the next newcomer with an
 * order extension; once none is left, guests get fresh orders and come with a delay again.
 */
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Guests who go to a station and cook for themselves.</summary>
public sealed class SelfServeCustomerContainer : CustomerContainer
{
    /// <summary>The zone whose stations these guests use.</summary>
    [Authored] private CookZone _cookZone = null!;

    private List<CustomerSaveData>? _saveData;

    public override bool CanSpawn =>
        base.CanSpawn && CharactersContainerUtils.GetFreeStation(_cookZone.CookStations, null) is not null;

    public override bool IsSpawnWithDelay => !LevelSaveUtils.TryPeek(_saveData, out _);

    protected override void PostInitializeCharacter(Character character, CustomerImpl? impl)
    {
        // Leaves before the save is popped, so a guest who cannot order uses up nobody's saved
        // order.
        if (impl?.OrderExt is null) return;
        var isRestored = LevelSaveUtils.TryPop(_saveData, out var save);
        var station = isRestored ? Level.StationsController.GetStation(save.OrderSave.StationId) : null;
        // The saved station is tried first; if it is gone or full, any free one among the guest's
        // own stations serves.
        var place = station?.GetFreeStation() ?? CharactersContainerUtils.GetFreeStation(impl.OrderExt.AvailableStations, null);
        if (place is null) return;

        impl.SetPoint(place.CounterPoint);
        OrderData order;
        if (isRestored)
        {
            order = Level.OrdersController.CreateOrderForCustomer(impl, save.OrderSave);
            // An order already under way puts the guest straight at the counter instead of at the
            // spawn point.
            if (order.State != OrderState.None)
                character.MovingController.CurrentPosition = place.CounterPoint!.CustomerPoint.Position;
        }
        else
        {
            order = Level.OrdersController.CreateEmptyOrder(impl);
            order.SetOrderData(place.Config, place.Container.GenerateOrderAmount());
        }
        character.Exts.GetExt<CookCharacterExtension>()!.SetOrder(new CookOrderData(order, place));
    }

    protected override void TryLoadSaveImpl(LevelStateSave save, string id) =>
        _saveData = LevelSaveUtils.Load(save.Customers, id);

    protected override void FillSaveDataImpl(LevelStateSave save, string id) => CustomerSaves.Fill(this, save, id);
}
