using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>The ability of a figure to make the goods of the stations, and carry them.</summary>
public sealed class CookCharacterExtension : CharacterExtension
{
    /// <summary>Whether the cook needs no time to make a piece of a station's goods.</summary>
    [Authored] public bool IsInstantCook { get; private set; }

    /// <summary>Rises with every item that the cook has done.</summary>
    [Authored] private OnLevelAnimatedNumberInfoUiElement? _finishCookInfoPrefab;

    /// <summary>Rises when an item brings more than usual.</summary>
    [Authored] private OnLevelAnimatedNumberInfoUiElement? _perfectDishInfoPrefab;

    /// <summary>Rises when an item is done at once.</summary>
    [Authored] private OnLevelAnimatedNumberInfoUiElement? _instantCookInfoPrefab;

    /// <summary>Raised when the cook has nothing left to make, with the work that the cook had until then.</summary>
    public event Action<CookCharacterExtension, CookOrderData?>? OnOrderEmptied;

    public CookOrderData? OrderData { get; private set; }

    /// <summary>The kitchens in which the figure works.</summary>
    public List<CookZone> CookZones { get; } = [];

    public void SetOrder(CookOrderData? order)
    {
        var old = OrderData;
        OrderData = order;
        if (order is null) OnOrderEmptied?.Invoke(this, old);
    }

    public void FinishCook()
    {
        Character.Show(_finishCookInfoPrefab);
        Character.Level!.CompleteAllCookingExt?.TryCompleteAllCooking();
        OrderData!.FinishCook(this);
    }

    public void ShowPerfectDish() => Character.Show(_perfectDishInfoPrefab);

    public void ShowInstantCook() => Character.Show(_instantCookInfoPrefab);

    protected override void DisposeImpl()
    {
        SetOrder(null);
        CookZones.Clear();
    }
}

/// <summary>Lets a figure fetch items from the kitchen counter.</summary>
public sealed class KitchenCharacterExt : CharacterExtension
{
    /// <summary>The item that the figure is to fetch.</summary>
    public KitchenOrderData? OrderData { get; private set; }

    public KitchenCounterPoint? KitchenPoint { get; private set; }

    public KitchenCounter? KitchenCounter { get; set; }

    /// <summary>Sends the cook off in the moment of the order, so that nobody else gets the same work.</summary>
    public void TargetToOrder(KitchenOrderData order, KitchenCounterPoint point)
    {
        (OrderData, KitchenPoint) = (order, point);
        order.Order.OrderState = CookOrderState.AwaitToTransition;
        Character.StateController.TryChangeState();
    }

    public void Clear() => (OrderData, KitchenPoint) = (null, null);
}
