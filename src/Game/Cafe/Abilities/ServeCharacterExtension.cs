using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>The ability of a figure to write down orders.</summary>
public sealed class ServeCharacterExtension : CharacterExtension
{
    /// <summary>The words that rise when taking an order needs no time.</summary>
    [Authored] private OnLevelAnimatedNumberInfoUiElement? _instantServe;

    /// <summary>Whether this figure takes the orders of guests without needing any time for it.</summary>
    [Authored] public bool IsInstantServe { get; private set; }

    public event Action<ServeCharacterExtension>? OnServeEmptied;

    /// <summary>The guest whose order the waiter takes.</summary>
    public CustomerImpl? ServeCustomer { get; private set; }

    /// <summary>Seconds that taking an order needs; each reading may bring the luck of an instant one.</summary>
    public float TakeOrderDuration => ProfitService.Instance.ServeDuration(this);

    public void StartServe(CustomerImpl customer)
    {
        ServeCustomer = customer;
        if (customer.OrderExt?.OrderData.Value is { } order) order.State = OrderState.TakingOrder;
    }

    public void FinishServeCustomer()
    {
        ServeCustomer = null;
        OnServeEmptied?.Invoke(this);
    }

    public void ShowInstantServe() => Character.Show(_instantServe);

    protected override void DisposeImpl() => ServeCustomer = null;
}
