/*
 * Checks in which order a counter with three places hands them out. A request brings a callback,
 * which gets a place and marks it as taken; once all are taken, later requests wait until
 * SetGetFree(true) opens one again.
 */
using Farmstead.Cafe;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>A counter with a good place and two others.</summary>
[Collection(RunningGame.Name)]
public sealed class CounterTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly CustomerCounter _counter;
    private readonly List<string> _served = [];
    private readonly Dictionary<string, CustomerCounterPoint> _places = [];

    public CounterTests()
    {
        // The place in the first group is the only one marked Left, which lets the test see that
        // the first guest gets it.
        _counter = new SceneObject("counter").Add<CustomerCounter>().With("datas", new List<CustomerCounter.PointsGroup>
        {
            new() { Datas = [new CustomerCounter.Point { RotationType = CounterRotationType.Left }] },
            new() { Datas = [new CustomerCounter.Point(), new CustomerCounter.Point()] },
        });
        _counter.Create(null!);
        _counter.PreInitialize();
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void PlacesGoToWhoeverAskedFirst()
    {
        Ask("Ada");
        Assert.Equal(CounterRotationType.Left, _places["Ada"].RotationType);
        Ask("Ben");
        Ask("Cleo");
        Assert.False(_counter.HasAnyFreePont);

        Ask("Dario");
        Ask("Emma");
        Ask("Madame Truffle", priority: 0);
        _counter.Refresh(1);
        // All three places are taken, so even a refresh serves none of those who wait.
        Assert.Equal(["Ada", "Ben", "Cleo"], _served);

        // A place that becomes free has a new guest before the call returns.
        _places["Ben"].SetGetFree(true);
        // Ben's place went to Madame Truffle, whose priority 0 beats the -1 of those who asked
        // before her. Ada's now goes to Dario, and Emma still waits.
        _places["Ada"].SetGetFree(true);
        Assert.Equal(["Ada", "Ben", "Cleo", "Madame Truffle", "Dario"], _served);
        Assert.Same(_places["Ada"], _places["Dario"]);
    }

    private void Ask(string name, int priority = -1) => _counter.RequestFreePoint(
        place =>
        {
            _served.Add(name);
            _places[name] = place;
            place.SetGetFree(false);
        },
        priority);
}
