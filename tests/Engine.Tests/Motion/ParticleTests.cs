/*
 * Counts the particles of two systems, one on an object below the other, frame by frame. Sparks
 * play once, smoke loops, and both are started, stopped and cleared through the upper one. Lives,
 * speeds and angles have equal ends, so nothing depends on chance, and a step lasts 0.1 seconds.
 */
namespace Farmstead.Engine.Tests.Motion;

[Collection(RunningGame.Name)]
public sealed class ParticleTests : IDisposable
{
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ParticlesComeFallAndGoAndObeyWithAllSystemsBelow()
    {
        var parent = new SceneObject("effect");
        var sparks = Add(parent, Make(burst: 3, rate: 20, duration: 0.2f, loop: false));
        var smoke = Add(new SceneObject("smoke", parent), Make(burst: 1, rate: 0, duration: 0.2f, loop: true));
        parent.Active = false;
        Assert.Equal(0, sparks.Count);
        // Waking starts both anew with their bursts.
        parent.Active = true;
        Assert.Equal((3, 1), (sparks.Count, smoke.Count));

        _game.Step();
        Assert.Equal(10, sparks.Living[0].Position.Y, 0.001f);            // 200 up in a second, less what pulls it down
        Assert.Equal((5, 1), (sparks.Count, smoke.Count));
        _game.Step();
        // A rate of 20 adds 2 in a step: 3, 5, then 7, held at 6. Smoke bursts again as its 0.2
        // seconds start over.
        Assert.Equal((false, 6, 2), (sparks.IsPlaying, sparks.Count, smoke.Count));     // never more than 6
        _game.Step(3);
        // At 0.5 seconds the first burst has passed its life of 0.45. Three later sparks remain,
        // and the smoke of 0.2 and 0.4.
        Assert.Equal((3, 2), (sparks.Count, smoke.Count));
        sparks.Stop();
        _game.Step(5);
        Assert.Equal((0, 0), (sparks.Count, smoke.Count));
        sparks.Play();
        Assert.Equal((3, 1), (sparks.Count, smoke.Count));
        sparks.Clear();
        // Clearing takes the particles away but does not stop the systems.
        Assert.Equal((true, 0, 0), (smoke.IsPlaying, sparks.Count, smoke.Count));
    }

    private static ParticleSystem Add(SceneObject to, Particles particles)
    {
        var system = to.Add<ParticleSystem>();
        system.Particles = particles;
        return system;
    }

    private static Particles Make(int burst, float rate, float duration, bool loop)
    {
        // Gravity of -10 takes 100 from the speed of 200 in a step of 0.1. The reduced speed moves
        // the particle, which gives the 10 that the test expects.
        var particles = new Particles().With("burst", burst).With("rate", rate).With("duration", duration).With("loop", loop)
            .With("life", new Spread(0.45f, 0.45f)).With("speed", new Spread(2, 2)).With("angle", new Spread(90, 90)).With("gravity", -10f).With("max", 6);
        particles.OnLoaded();
        return particles;
    }
}
