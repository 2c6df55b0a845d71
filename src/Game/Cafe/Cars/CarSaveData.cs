using Farmstead.Saving;

namespace Farmstead.Cafe;

/// <summary>What is saved of a car and of the people in it.</summary>
public record struct CarSaveData(
    Vector3Save Position, OrderSave OrderSave, int CharactersCount, List<OrderSave> CharactersOrders)
{
    /// <param name="car">A car with an order.</param>
    public CarSaveData(CarCharacterImpl car) : this(
        new Vector3Save(car.Character.CenterPoint.Position), new OrderSave(car.OrderExt!.OrderData.Value!), car.CharactersCount,
        [.. car.SeatsCharacters.Select(static rider => rider.OrderExt?.OrderData.Value).OfType<OrderData>()
            .Select(static order => new OrderSave(order))]) { }
}
