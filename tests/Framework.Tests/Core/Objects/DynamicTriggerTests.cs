/*
 * Tests that a trigger tells its listeners of each arrival and departure in pairs, even when it is
 * switched off or destroyed with someone inside. Guests start outside the gate, are walked in and
 * out, and write what they hear to one shared trace.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

[Collection(RunningGame.Name)]
public sealed class DynamicTriggerTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly List<string> _trace = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EveryComingHasItsGoingHoweverTheTriggerIsSwitched()
    {
        var gate = new SceneObject("gate");
        var area = gate.Add<BoxCollider>().With("isTrigger", true);
        area.Enabled = false;
        var trigger = gate.Add<DynamicTrigger>().With("collider", area);
        area.Enabled = true;
        var (hen, cow) = (MakeGuest("hen"), MakeGuest("cow"));

        Walk(hen, 0);
        // Switching off counts as leaving for the hen inside. While it is off, the cow enters and
        // the hen walks away unheard; switching on again reports only the cow.
        trigger.Enabled = false;
        Walk(cow, 0);
        Walk(hen, 5);
        trigger.Enabled = true;
        // Turning activity off and on gives the cow another departure and arrival, and destroying
        // the trigger brings the last departure.
        trigger.SetActivity(false);
        trigger.SetActivity(true);
        _game.Step();
        trigger.DestroySelfAndCollider();
        _game.Step();
        Assert.Equal(["hen in", "hen out", "cow in", "cow out", "cow in", "cow out"], _trace);
    }

    private SceneObject MakeGuest(string name)
    {
        var guest = new SceneObject(name);
        guest.Transform.Position = new Vector3(5, 0, 0);
        guest.Add<BoxCollider>();
        guest.Add<Guest>().Trace = _trace;
        return guest;
    }

    /// <summary>
    /// The step after each move gives the game the chance to notice the new place.
    /// </summary>
    private void Walk(SceneObject guest, float x)
    {
        guest.Transform.Position = new Vector3(x, 0, 0);
        _game.Step();
    }

    private sealed class Guest : Component, IDynamicTriggerListener
    {
        public List<string> Trace { get; set; } = [];

        public void OnDynamicTriggerEnter(BoxCollider other) => Trace.Add($"{Name} in");

        public void OnDynamicTriggerExit(BoxCollider other) => Trace.Add($"{Name} out");
    }
}
