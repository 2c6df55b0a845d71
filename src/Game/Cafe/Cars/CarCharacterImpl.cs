using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>A car full of guests. It is served when everybody in it has got everything.</summary>
public sealed class CarCharacterImpl : CustomerImpl
{
    /// <summary>The points where people sit in the car.</summary>
    [Authored] private List<Transform> _seatPoints = [];

    /// <summary>How far the car reaches from its middle, to the back and to the front.</summary>
    [Authored] private MinMaxFloat _reach;

    /// <summary>The bubble that shows what everybody in the car wants.</summary>
    [Authored] private CarOrderView _orderView = null!;

    /// <summary>The guests of this vehicle walk beside it.</summary>
    [Authored] private bool _isAfoot;

    private readonly List<CustomerImpl> _seatsCharacters = [];
    private bool _canCreateOrder = true;

    public int SeatsCount => _seatPoints.Count;

    /// <summary>How many people are in the car.</summary>
    public int CharactersCount { get; set; }

    public CarCustomerContainer? CarContainer { get; private set; }

    public float BackReach => _reach.Min * Scale;

    public float FrontReach => _reach.Max * Scale;

    /// <summary>The place of the car's back.</summary>
    public float Back => Character.Transform.Position.X - BackReach;

    public bool IsRolling => Moving.IsRolling.Value;

    /// <summary>The guests who sit in the car, in the order of the seats.</summary>
    public IReadOnlyList<CustomerImpl> SeatsCharacters => _seatsCharacters;

    private float Scale => Math.Abs(Character.Transform.PointToWorld(Vector3.UnitX).X - Character.Transform.Position.X);

    private bool IsBesideScreen =>
        Math.Abs(Character.Transform.Position.X) > Screen.Size.X / 2 / ScreenMetrics.UnitsPerLevelUnit;

    private CarCharacterMoving Moving => (CarCharacterMoving)Character.MovingController;

    /// <summary>Nobody in the car will choose anything more.</summary>
    public void LockCreateOrder() => _canCreateOrder = false;

    /// <summary>
    /// The car stands in the row for the window that hands out goods: now what its guests ordered can be made.
    /// </summary>
    public void FinishMoveToPickUp()
    {
        if (OrderExt?.OrderData.Value is { } own) own.State = OrderState.AwaitCook;
        foreach (var customer in _seatsCharacters)
            if (customer.OrderExt?.OrderData.Value is { AwaitCount: > 0 } order) order.State = OrderState.AwaitTakeCook;
    }

    /// <summary>The car stands at the window. Before, nobody in it could reach what is handed out there.</summary>
    public void ReachGoods()
    {
        foreach (var customer in _seatsCharacters) customer.SetPoint(CarContainer!.AwaitOrderPoint);
        FinishMoveToPickUp();
    }

    public override void PlayFinish()
    {
        foreach (var customer in _seatsCharacters) customer.PlayFinish();
        ShowWishes();
    }

    public override void Kill()
    {
        foreach (var customer in _seatsCharacters) customer.Character.Kill();
    }

    protected override void InitializeImpl()
    {
        _canCreateOrder = true;
        CarContainer = Character.Container as CarCustomerContainer;
        if (CarContainer is null) return;
        for (var i = 0; i < CharactersCount; i++) Seat(_seatPoints[i], CarContainer);
        this.Follow(Moving.IsRolling, OnRollingChanged);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        foreach (var customer in _seatsCharacters) customer.OnFinishOrder -= OnCustomerFinished;
        _seatsCharacters.Clear();
        CarContainer = null;
    }

    protected override void FinishServeImpl()
    {
        OrderExt!.OrderData.Value!.State = OrderState.CarAwaitMoveToPickUp;
        foreach (var customer in _seatsCharacters)
        {
            if (_canCreateOrder && customer.OrderExt is { HasOrder: false })
                Character.Level!.OrdersController.CreateOrder(customer, _seatsCharacters);
            customer.FinishServe();
            if (customer.OrderExt?.OrderData.Value is { } order) this.Hear(order.Count, ShowWishes);
        }
        ShowWishes();
    }

    private void Seat(Transform seat, CarCustomerContainer container)
    {
        var character = container.CustomerContainer.CreateCharacter(new ContainerCreateInfo(seat.Position, Root: seat.Object));
        if (character?.Impl is not CustomerImpl customer) return;
        customer.OnFinishOrder += OnCustomerFinished;
        _seatsCharacters.Add(customer);
    }

    private void OnRollingChanged(bool isRolling)
    {
        Character.AnimatorController.IsMoving = isRolling;
        if (_isAfoot)
            foreach (var customer in _seatsCharacters) customer.Character.AnimatorController.IsMoving = isRolling;
        ShowWishes();
    }

    /// <summary>
    /// Shows what the people in the car want. On the way the bubbles would cover faces, and beside the screen nobody could
    /// press them.
    /// </summary>
    private void ShowWishes()
    {
        var info = Character.InfoController;
        if (IsRolling || IsBesideScreen) info.HideCurrentForce();
        else if (info.CurrentInfo is null) info.ShowInfo(_orderView).Setup(this);
        else _orderView.Setup(this);
    }

    private void OnCustomerFinished()
    {
        if (OrderExt?.OrderData.Value is { } order) order.Count.Value--;
    }
}
