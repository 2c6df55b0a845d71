using Farmstead.Economy;

namespace Farmstead.Cafe;

/// <summary>How far one ordered item is: whether it waits for a cook, is being cooked, or is done, for example.</summary>
public enum CookOrderState
{
    None = 0,

    /// <summary>A cook is on the way to make the item.</summary>
    AwaitCook = 1,
    Cooking = 2,

    /// <summary>The item lies on the kitchen counter, and somebody is on the way to it.</summary>
    AwaitToTransition = 3,

    /// <summary>The item is done and can be brought to the guest, or fetched.</summary>
    TransitionToCollect = 4,
}

/// <summary>One item of an order, from the moment when somebody is to make it. It keeps a place of a station meanwhile.</summary>
public sealed class CookOrderData
{
    public CookOrderData(OrderData order, StationEntity? station)
    {
        SourceOrder = order;
        OrderState = CookOrderState.AwaitCook;
        ApplyStation(station);
        order.OnOrderCompleted += OnOrderCompleted;
    }

    public OrderData SourceOrder { get; private set; }

    /// <summary>The station where the item is made; none once it is done.</summary>
    public StationEntity? TargetStation { get; private set; }

    public CookOrderState OrderState { get; set; }

    /// <summary>What the guest will pay for the item.</summary>
    public string IncomeText => SourceOrder.CurrentReward.ValueText;

    /// <summary>Gives an ordered item a place at a station to be made at, or none, and frees the place that it had.</summary>
    public void ApplyStation(StationEntity? station)
    {
        TargetStation?.FreeStation();
        TargetStation = station;
        TargetStation?.LockStation();
    }

    /// <summary>
    /// Gives the ordered item to another guest, whose own item is then for the first one. Only before it is on its way.
    /// </summary>
    public void GiveTo(OrderData order)
    {
        if (OrderState == CookOrderState.TransitionToCollect && order.CurrentReward.Value < 0)
            (order.CurrentReward.Value, order.CookLuck) = (SourceOrder.CurrentReward.Value, SourceOrder.CookLuck);
        SourceOrder.OnOrderCompleted -= OnOrderCompleted;
        SourceOrder.CancelCook();
        SourceOrder = order;
        order.OnOrderCompleted += OnOrderCompleted;
        order.StartCook();
    }

    /// <summary>One of the ordered goods is done. The first one of an order fixes what each of them costs.</summary>
    public void FinishCook(CookCharacterExtension cook)
    {
        var (reward, profits) = (SourceOrder.CurrentReward, ProfitService.Instance);
        if (reward.Value < 0)
        {
            // Guests pay whole coins, whatever Robin wears.
            reward.Value = Math.Round(TargetStation!.Container.ResultReward.Value * profits.CookerIncomeMultiplier(cook));
            SourceOrder.CookLuck = profits.UsualCookerLuck(cook);
        }
        OrderState = CookOrderState.TransitionToCollect;
    }

    /// <summary>The guest has the item and pays.</summary>
    public void Collect() => SourceOrder.Collect();

    private void OnOrderCompleted(OrderData order)
    {
        order.OnOrderCompleted -= OnOrderCompleted;
        ApplyStation(null);
    }
}
