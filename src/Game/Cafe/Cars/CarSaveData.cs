using Farmstead.Saving;

namespace Farmstead.Cafe;

/// <summary>What is saved of a car and of the people in it.</summary>
public record struct CarSaveData(
    Vector3Save Position, OrderSave OrderSave, int CharactersCount, List<OrderSave> CharactersOrders);
