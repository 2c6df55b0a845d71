using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Gives each ordered item a place at its station and somebody who makes it there.</summary>
public sealed partial class CookZone : LevelControllerMB
{
    /// <summary>Who cooks: staff, and guests who serve themselves.</summary>
    [Authored] private LevelCharactersContainer _workers = null!;

    /// <summary>Whom it cooks for. They choose among its stations.</summary>
    [Authored] private LevelCharactersContainer _customers = null!;

    /// <summary>The first with a free place is used.</summary>
    [Authored] private List<StationContainer> _cookStations = [];

    private readonly List<CustomerImpl> _waiting = [];

    public IReadOnlyList<StationContainer> CookStations => _cookStations;

    /// <summary>Everything that is being made is done at once.</summary>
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
        base.PreInitializeImpl();
        _cookStations.RemoveAll(static station => !station.IsComplete);
        _workers.OnPreInitCharacter += OnWorkerCame;
        _customers.OnPreInitCharacter += OnCustomerCame;
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        FollowIncome();
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _workers.OnPreInitCharacter -= OnWorkerCame;
        _customers.OnPreInitCharacter -= OnCustomerCame;
        LeaveIncome();
    }

    protected override void RefreshImpl(float deltaTime)
    {
        base.RefreshImpl(deltaTime);
        _waiting.Clear();
        _customers.GetImpls(_waiting);
        foreach (var customer in _waiting)
            if (customer.OrderExt?.OrderData.Value is { State: OrderState.AwaitTakeCook } order) TryCook(order);
    }

    private void TryCook(OrderData order)
    {
        if (CharactersContainerUtils.GetFreeStation(_cookStations, order.OrderStationConfig) is not { } place) return;
        if (CharactersContainerUtils.GetFreeEmployee(_workers) is not { } employee) return;
        order.StartCook();
        employee.CookExtension!.SetOrder(new CookOrderData(order, place));
        employee.SwitchWait(false);
    }

    private void OnWorkerCame(Character character)
    {
        if (character.Exts.GetExt<CookCharacterExtension>() is { } cook) cook.CookZone = this;
    }

    private void OnCustomerCame(Character character) =>
        character.Exts.GetExt<OrderCharacterExtension>()?.AvailableStations.AddRange(_cookStations);
}
