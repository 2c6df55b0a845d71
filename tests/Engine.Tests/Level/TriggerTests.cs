/*
 * Moves a guest into and out of a gate's trigger and compares what a disabled listener on the gate
 * has noted. Overlaps are looked at after a step, so each move is followed by one.
 */
namespace Farmstead.Engine.Tests.Level;

[Collection(RunningGame.Name)]
public sealed class TriggerTests : IDisposable
{
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ATriggerReportsWhoCameAndWentAlsoWhenTheListenerIsOff()
    {
        // Kept inactive until the collider is a trigger and the guard is disabled, so neither is
        // ever active in another condition.
        var gate = new SceneObject("gate") { Active = false };
        var trigger = gate.Add<BoxCollider>();
        AuthoredType.Of(typeof(BoxCollider)).Find("isTrigger")!.Set(trigger, true);
        var guard = gate.Add<Guard>();
        guard.Enabled = false;
        gate.Active = true;
        var guest = new SceneObject("guest");
        guest.Transform.Position = new Vector3(5, 0, 0);
        var body = guest.Add<BoxCollider>();

        // The guest is still 5 away, so this step must report nothing.
        _game.Step();
        guest.Transform.Position = new Vector3(0.5f, 0, 0);
        _game.Step();
        guest.Transform.Position = new Vector3(5, 0, 0);
        _game.Step();
        guest.Transform.Position = default;
        _game.Step();
        // Switching off a collider that is inside counts as leaving, and is reported without
        // another step.
        body.Enabled = false;
        Assert.Equal(["guest came", "guest went", "guest came", "guest went"], guard.Seen);
    }

    private sealed class Guard : Component, ITriggerListener
    {
        public List<string> Seen { get; } = [];

        public void OnTriggerEntered(BoxCollider other) => Seen.Add($"{other.Name} came");

        public void OnTriggerLeft(BoxCollider other) => Seen.Add($"{other.Name} went");
    }
}
