using Farmstead.Cafe;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>Guests who come by car, in a place with a road.</summary>
[Collection(RunningGame.Name)]
public sealed class CarTests : IDisposable
{
    private readonly VisitedPlace _place = new(11);
    private readonly CarCustomerContainer _traffic = VisitedPlace.Level.MainContainer!.ContainersEnumerable<CarCustomerContainer>().First();

    private IEnumerable<CarCharacterImpl> Cars => _traffic.ImplsEnumerable<CarCharacterImpl>();

    public void Dispose() => _place.Dispose();

    [Fact]
    public void CarsComeAreServedAndLeaveWithWhoeverSitsInThem()
    {
        // Two stalls are open: more than two people never come in one car.
        _place.StepUntil(() => Cars.Any(static car => car.CharactersCount == 2), "No full car came.");
        var car = Cars.First(static car => car.CharactersCount == 2);
        Assert.Equal(2, car.SeatsCharacters.Count);

        var events = new List<string>();
        foreach (var rider in car.SeatsCharacters)
        {
            rider.OnFinishOrder += () => events.Add("served");
            rider.Character.OnKilled += _ => events.Add("gone");
        }
        _place.StepUntil(
            () =>
            {
                AssertNobodyStandsInAnother();
                return events.Contains("gone");
            },
            "The car did not leave.");
        Assert.Equal(["served", "served", "gone", "gone"], events);
        _place.StepUntil(() => Cars.Any(static car => car.IsOrderFinished), "No other car was served.");
    }

    /// <summary>Else all cooks would wait for the one car at the window.</summary>
    [Fact]
    public void TheKitchenAlsoWorksForCarsThatLineUp() => _place.StepUntil(
        () => Cars.Any(static car => car is { IsRolling: false, Character.MovingController.IsMoving.Value: true }
            && car.SeatsCharacters.Any(static rider => rider.OrderExt!.OrderData.Value is { State: OrderState.AwaitCook })),
        "Nobody cooked for the second car.");

    [Fact]
    public void CarsCloseUpTowardsTheWindow()
    {
        var root = new SceneObject("row");
        for (var i = 0; i < 2; i++) new SceneObject($"place{i}", root).Transform.LocalPosition = new Vector3(-3 * i, 0, 0);
        var row = new CarQueueInfo { QueueRoot = root.Transform };
        row.Initialize();

        var first = Enter(row, null);
        var second = Enter(row, null);
        Assert.Equal(-3, second.Point.Position.X);
        Assert.False(row.HasFreePoint);
        Assert.Same(second, Enter(row, null));

        first.IsFree = true;
        Assert.Same(first, row.GetFreePoint(second));
    }

    private static CarPointInfo Enter(CarQueueInfo row, CarPointInfo? current)
    {
        var point = row.GetFreePoint(current);
        point.IsFree = false;
        return point;
    }

    private void AssertNobodyStandsInAnother()
    {
        var places = Cars.Where(static car => !car.Character.MovingController.IsMoving.Value).Select(static car => car.Character.Transform.Position).ToList();
        Assert.Equal(places.Count, places.Distinct().Count());
    }
}
