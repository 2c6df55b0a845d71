/*
 * Spawns a particle effect for each reward flight and turns what its particles do into the signals
 * and feedback of the flight. PlayImpl aims the effect's ParticleHoming at the counter, subscribes
 * to it and keeps it in _flying. Each decrease in particles then bounces the counter with sound
 * and haptics, the first one also reports the first collision, and running empty ends the flight.
 * Disposal unsubscribes from flights still in _flying without reporting their end.
 */
using Farmstead.Audio;
using Farmstead.Effects;
using Farmstead.Outside;
using Farmstead.Services;

namespace Farmstead.Rewards;

/// <summary>Lets the particles of an effect fly to the counter. How many they are is the effect's own affair.</summary>
public sealed class ResourceParticleAnimationController : ResourceAnimationControllerBase
{
    [Authored] private EffectSpawner _particleSpawner = null!;

    private readonly List<ParticleHoming> _flying = [];

    protected override void PlayImpl(CurrencyAnimationSpawnInfo spawnInfo)
    {
        if (Spawn(spawnInfo) is not { } homing)
        {
            // Both signals are still raised, so whoever waits for this flight is not left waiting.
            Log.Error($"{Object.Path} has no particles that fly to it.");
            InvokeFirstCollide();
            InvokeAnimation();
            return;
        }
        homing.Target = TargetCurrencyPoint;
        // Subscribed ahead of Land, so the first collision is reported before the counter bounces.
        homing.OnParticlesDecrease += LandFirst;
        homing.OnParticlesDecrease += Land;
        homing.OnParticlesEmpty += Finish;
        _flying.Add(homing);
    }

    protected override void DisposeImpl()
    {
        foreach (var homing in _flying) Leave(homing);
        _flying.Clear();
    }

    /// <summary>
    /// Null if the settings have no Particle, the spawner yields nothing, or the spawned effect
    /// lacks a CurrencyParticle.
    /// </summary>
    private ParticleHoming? Spawn(CurrencyAnimationSpawnInfo request)
    {
        if (AnimationInfo is not ResourceParticleAnimationSettings { Particle: { } template }) return null;
        // Flights share one spawner, so its source is set before each Spawn.
        _particleSpawner.Info.SourceEffect = template.MainParticle;
        if (_particleSpawner.Spawn() is not { } spawned) return null;
        request.Place(spawned.Effect.Transform);
        spawned.Effect.Transform.LocalScale = template.Transform.LocalScale;
        return spawned.Effect.Object.Get<CurrencyParticle>()?.ParticleHoming;
    }

    private void Leave(ParticleHoming homing)
    {
        // Does nothing if LandFirst has already removed itself.
        homing.OnParticlesDecrease -= LandFirst;
        homing.OnParticlesDecrease -= Land;
        homing.OnParticlesEmpty -= Finish;
    }

    private void LandFirst(ParticleHoming homing)
    {
        // Once per flight: with three decreases, this runs once and Land three times.
        homing.OnParticlesDecrease -= LandFirst;
        InvokeFirstCollide();
    }

    private void Land(ParticleHoming homing)
    {
        BounceTargetPoint(null);
        // The cast relies on Spawn, which yields a homing only after matching this type.
        var settings = (ResourceParticleAnimationSettings)AnimationInfo;
        ConfigCacheManager.Instance.AudioSystemManager.Play(settings.CollideSound);
        ConfigCacheManager.Instance.TapticManager.Impact(settings.CollideImpactFeedback);
    }

    private void Finish(ParticleHoming homing)
    {
        Leave(homing);
        _flying.Remove(homing);
        InvokeAnimation();
    }
}

/// <summary>An effect whose particles fly to the counter.</summary>
public sealed class ResourceParticleAnimationSettings : ResourceAnimationSettingsBase
{
    [Authored] public CurrencyParticle? Particle { get; private set; }

    /// <summary>The sound of all flying particles that land in one frame.</summary>
    [Authored] public AudioSystemUnit? CollideSound { get; private set; }

    [Authored] public ImpactFeedback CollideImpactFeedback { get; private set; } = ImpactFeedback.None;
}

/// <summary>Marks an effect that can fly to a counter.</summary>
public sealed class CurrencyParticle : Component
{
    [Authored(Own = true)] public ParticleHoming ParticleHoming { get; private set; } = null!;
    [Authored(Own = true)] public ParticleSystem MainParticle { get; private set; } = null!;
}
